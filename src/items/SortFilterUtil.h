#pragma once
#include "data/tables/ItemGroups.h"
#include "net/messages/Inventory.h"
#include "types/ItemFilteringType.h"

class ConsumableEquipChecker;

/// The orders in which items are shown, and the icons of their kinds.
class SortFilterUtil {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;

  enum class SortKind : int32_t {
    OLDER,
    CATEGORY,
    ALPHABET,
    ALPHABETCharmUpgradable,
    ItemAvgAtk,
    ItemAvgMatk,
    ItemAddDef,
    ItemAddMdef,
    HP,
    Rank,
    Level,
    LevelUpgradable,
    RepairCost,
    Tier,
    Rarity,
    GetDate,
    FilterGroup,
    MaxPrice,
    Durability,
    RelotteryRemain,
    RelotteriableAndRemain,
    AuctionPrice,
    LIMIT_TIME,
    RelicItemValue,
    BuildStatusRate,
    BuildStatusRateUpgradable,
    Attribute
  };

  /// Items of the current season come first, and before them, with a checker, those that are in use.
  static void ExecSortItem(Bags& itemList, SortKind sortType, bool isDesc,
                           const ConsumableEquipChecker* equipChecker = nullptr);
  /// The items that match go to the front, or to the end.
  static void MoveToFirstOrLast(Bags& itemList, const Function<bool(const Bag&)>& checkFunc, bool toLast);
  static void MoveToFirstOrLast(Bags& itemList, const ConsumableEquipChecker& equipChecker, bool checkEquip,
                                bool checkEquipSet, bool checkAvatarSet, bool checkLock, bool toLast);

  static std::string ConvertSortKindToString(SortKind kind);
  static std::vector<std::string> ConvertSortKindToStrings(const std::vector<SortKind>& kinds);

  static void SetFilterIcon(ItemFilteringType filteringType, Image* image);
  static void SetFilterIcon(ItemSubFilteringType filteringType, Image* image);
  static void SetFilterIcon(ItemCombiFilteringType filteringType, Image* image);
  static void SetFilterIcon(ItemFilterGroupElement::GroupType filteringType, Image* image);
};
