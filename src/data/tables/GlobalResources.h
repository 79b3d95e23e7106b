#pragma once
#include "types/ServerMapping.h"

class ICreate;
#define TABLE(Table, name) class Table;
#include "data/tables/Tables.inc"
#undef TABLE

/// The master data: one object of each table for the whole run, which the loader fills in this order.
class GlobalResources {
  std::vector<std::unique_ptr<ICreate>> tables;
  template <class Table>
  Table& Add();

 public:
  static GlobalResources& instance();
  const std::vector<std::unique_ptr<ICreate>>& all() const { return tables; }

  ServerMappingInfoList serverMappingInfoList;  ///< where the game servers are

#define TABLE(Table, name) Table& name = Add<Table>();
#include "data/tables/Tables.inc"
#undef TABLE

 private:
  GlobalResources();
};

/// `gr().itemData.Find(itemNo)`
inline GlobalResources& gr() { return GlobalResources::instance(); }
