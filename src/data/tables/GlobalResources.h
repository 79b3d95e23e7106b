#pragma once
#include "types/ServerMapping.h"

class ICreate;
class ConstData;
class ItemBuildStatusRateData;
class ItemBuildUpMaterialData;
class ItemData;
class ItemGarbageConvertData;
class ItemLevelData;
class ItemRarityData;
class ItemTierData;

/// The master data: one object of each table for the whole run, which the loader fills in this order.
class GlobalResources {
  std::vector<std::unique_ptr<ICreate>> tables;
  template <class Table>
  Table& Add();

 public:
  static GlobalResources& instance();
  const std::vector<std::unique_ptr<ICreate>>& all() const { return tables; }

  ServerMappingInfoList serverMappingInfoList;  ///< where the game servers are

  ConstData& constData;
  ItemGarbageConvertData& itemGarbageConvertData;
  ItemData& itemData;
  ItemLevelData& itemLevelData;
  ItemBuildStatusRateData& itemBuildStatusRateData;
  ItemTierData& itemTierData;
  ItemRarityData& itemRarityData;
  ItemBuildUpMaterialData& itemBuildUpMaterialData;

 private:
  GlobalResources();
};

/// `gr().itemData.Find(itemNo)`
inline GlobalResources& gr() { return GlobalResources::instance(); }
