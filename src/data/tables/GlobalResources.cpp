#include "data/tables/GlobalResources.h"

#include "data/tables/ConstData.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"

template <class Table>
Table& GlobalResources::Add() {
  return static_cast<Table&>(*tables.emplace_back(std::make_unique<Table>()));
}

GlobalResources& GlobalResources::instance() {
  static GlobalResources resources;
  return resources;
}

GlobalResources::GlobalResources()
    : constData(Add<ConstData>()),
      itemGarbageConvertData(Add<ItemGarbageConvertData>()),
      itemData(Add<ItemData>()),
      itemLevelData(Add<ItemLevelData>()),
      itemBuildStatusRateData(Add<ItemBuildStatusRateData>()),
      itemTierData(Add<ItemTierData>()),
      itemRarityData(Add<ItemRarityData>()),
      itemBuildUpMaterialData(Add<ItemBuildUpMaterialData>()) {}
