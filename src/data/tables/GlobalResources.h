#pragma once
#include "types/ServerMapping.h"

class ICreate;
class ConstData;

/// The master data: one object of each table for the whole run, which the loader fills in this order.
class GlobalResources {
  std::vector<std::unique_ptr<ICreate>> tables;
  template <class Table>
  Table& Add();

 public:
  static GlobalResources& instance();
  const std::vector<std::unique_ptr<ICreate>>& all() const { return tables; }

  ConstData& constData;
  ServerMappingInfoList serverMappingInfoList;

 private:
  GlobalResources();
};

/// `gr().itemData.Find(itemNo)`
inline GlobalResources& gr() { return GlobalResources::instance(); }
