#pragma once
#include "data/tables/ItemData.h"
#include "net/messages/Inventory.h"
#include "types/ItemFilteringType.h"

/// A kind of items with a sub-kind; 0 stands for any.
struct ItemKindData {
  using Kind = ItemElement::NewItemKind;
  using SubKind = ItemElement::NewItemSubKind;

  Kind itemKind{};
  SubKind itemSubKind{};

  ItemKindData() = default;
  ItemKindData(Kind itemKind, SubKind itemSubKind) : itemKind(itemKind), itemSubKind(itemSubKind) {}
  explicit ItemKindData(int32_t kindId)
      : ItemKindData(static_cast<Kind>(kindId / 1000), static_cast<SubKind>(kindId % 1000)) {}

  /// Both in one number.
  int32_t itemKindId() const {
    return ItemElement::CalcItemKindId(static_cast<uint8_t>(itemKind), static_cast<uint8_t>(itemSubKind));
  }
  bool IsMatch(const ItemElement& element) const { return element.IsMatch(itemKindId()); }
  std::string GetKindString() const;
};

/// Which items each tab shows.
class ItemKindFilter {
 public:
  using FilteringType = ItemFilteringType;
  using SubFilteringType = ItemSubFilteringType;
  using CombiFilteringType = ItemCombiFilteringType;
  static const std::map<FilteringType, std::vector<ItemElement::NewItemKind>> filterDatas;
  static const std::map<SubFilteringType, std::vector<ItemKindData>> subFilterDatas;
};

/// Choices in an item screen's label, with the kinds that each stands for.
using ItemTypeChoices = std::vector<std::pair<std::string, std::vector<ItemKindData>>>;

/// What the player has chosen to see. At first that is everything.
struct ItemFilterInfo {
  int32_t tierBit = 0, rarityBit = 0;                 ///< bit n for number n
  std::vector<RandomStatusType> randomStatusFilters;  ///< an item must have them all
  std::set<int32_t> itemKindFilters;                  ///< kinds as numbers
  std::vector<int32_t> attributeGroupFilters;         ///< an item must have one of each; 0 is an empty slot
  std::optional<std::pair<int32_t, int32_t>> buildStatusRateRange;

  bool enableRandomStatusFilter() const;
  bool enableAttributeFilter() const;
  bool isItemKindFilter() const { return !itemKindFilters.empty(); }
  bool isEnableFilter() const;
  bool IsDisp(const InventoryListResponsePacket::Bag& item) const;
};
