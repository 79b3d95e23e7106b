#pragma once
#include "data/DataAbstract.h"

struct ItemLevelElement {
  int16_t level = 0;
  int64_t exp = 0;  ///< from this level to the next
  int32_t tableId = 0;
  float successRate = 0;
  int32_t maxAccumulationValue = 0;
  int32_t buildUpATK = 0, buildUpMATK = 0, buildUpHP = 0, buildUpAddDEF = 0, buildUpAddMDEF = 0;
  int32_t buildUpCri = 0, buildUpResistCri = 0, buildUpBlock = 0, buildUpHit = 0;
  int32_t unlockedSubSlotNum = 0;
  void Columns(TableRow& row);
};

/// How items grow. Each item names the table of its levels.
class ItemLevelData : public DataAbstract<ItemLevelElement> {
 public:
  ItemLevelData();
  using Levels = std::map<int32_t, const ItemLevelElement*>;

  const Levels* Find(int32_t tableId);
  const ItemLevelElement* Find(int32_t tableId, int32_t level);
  int32_t GetMaxLv(int32_t tableId);
  int32_t allItemMaxLevel();
  /// What it takes from one level to another; -1 is the highest.
  int64_t CalcTotalExp(int32_t tableId, int32_t fromLv, int32_t toLv);
  /// The level that an item reaches with more experience, and what is left over then.
  std::pair<const ItemLevelElement*, int64_t> FindByAddExp(int32_t tableId, int32_t currentLevel, int64_t currentExp,
                                                           int64_t addExp);
  /// The level that opens a slot, counted from 0, or -1.
  int32_t GetRandomStatusUnlockLevel(int32_t tableId, int32_t subSlotIndex);
  std::optional<int32_t> CalcUnlockedSubSlotNum(int32_t tableId, int32_t lv);

 private:
  TableIndex<std::unordered_map<int32_t, Levels>> dictionary;
};

struct ItemRarityElement {
  int32_t id = 0;
  std::string name;
  Color effectColor = colors::clear;
  int32_t pickUpEffectEmitCount = 0;
  std::string dropEffect;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ItemRarityData : public DataParseImmediateDicAbstract<int32_t, ItemRarityElement> {
 public:
  ItemRarityData();
  std::string GetName(int32_t rarity) { return FieldOf(Find(rarity), &ItemRarityElement::name); }
  Color GetEffectColor(int32_t rarity) { return FieldOf(Find(rarity), &ItemRarityElement::effectColor, colors::clear); }
  int32_t MaxRarity();
};

struct ItemTierElement {
  int32_t id = 0;
  std::string name;
  Color effectColor = colors::clear;
  std::string equipNameHeader, relicNameHeader;  ///< stand before an item's name, with a blank
  int64_t buildStatusRateInheritCost = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
  void Finish();
};

class ItemTierData : public DataParseImmediateDicAbstract<int32_t, ItemTierElement> {
 public:
  ItemTierData();
  std::string GetName(int32_t tier) { return FieldOf(Find(tier), &ItemTierElement::name); }
  std::string GetEquipNameHeader(int32_t tier) { return FieldOf(Find(tier), &ItemTierElement::equipNameHeader); }
  std::string GetRelicNameHeader(int32_t tier) { return FieldOf(Find(tier), &ItemTierElement::relicNameHeader); }
  Color GetEffectColor(int32_t tier) { return FieldOf(Find(tier), &ItemTierElement::effectColor, colors::clear); }
  /// What a build-status rate of 1 costs to pass on.
  int64_t GetBuildStatusRateCost(int32_t tier) {
    return FieldOf(Find(tier), &ItemTierElement::buildStatusRateInheritCost);
  }
  int32_t MaxTier();
};

struct ItemBuildStatusRateElement {
  int32_t id = 0;
  int32_t value = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ItemBuildStatusRateData : public DataParseAllListAbstract<int32_t, ItemBuildStatusRateElement> {
 public:
  ItemBuildStatusRateData();
};

struct ItemBuildUpMaterialElement {
  int32_t tableId = 0;
  int32_t itemId = 0;
  void Columns(TableRow& row);
};

/// The items that may serve as material for others.
class ItemBuildUpMaterialData : public DataAbstract<ItemBuildUpMaterialElement> {
 public:
  ItemBuildUpMaterialData();
  /// Null when no item uses this table.
  const List* Find(int32_t tableId);
  const std::unordered_set<int32_t>& FindHashSet(int32_t tableId);

 private:
  struct Materials {
    List elements;
    std::unordered_set<int32_t> items;
  };
  const Materials* Of(int32_t tableId);
  TableIndex<std::unordered_map<int32_t, Materials>> materialData;
};
