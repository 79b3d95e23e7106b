#pragma once
#include "data/tables/ItemData.h"
#include "data/tables/ShopItemData.h"

/// A shop for gold: what it sells to this player, and the basket that is filled before anything is bought.
class ItemBuyData {
 public:
  /// A category: a kind of item, or a part of it where they are many.
  struct Kinds {
    ItemElement::NewItemKind mainKind{};
    uint8_t subKind = 0;
    explicit Kinds(const ItemElement& item);
    bool operator==(const Kinds&) const = default;
    std::string name() const;
  };
  struct Category {
    Kinds kinds;
    std::vector<const ItemElement*> items;
  };
  struct BasketItemInfo {
    const ItemElement* itemElement = nullptr;
    int32_t stack = 0;
  };
  enum class AddBasketResult : int32_t { Success, NotEnoughMoney, NotEnoughFrameCount, DataMistake };

  explicit ItemBuyData(int32_t shopNo);
  /// Asks how much gold there is.
  Task InitTask();
  /// As many as can be paid and find a place.
  AddBasketResult AddBasket(const ItemElement& item, int32_t stack);
  void SubBasket(const ItemElement& item, int32_t stack);
  /// Some goods are sold only to who has achieved something.
  static bool CheckOpenByAchieveShopItem(const ShopItemElement& row);

  std::vector<Category> contents;
  std::vector<BasketItemInfo> basketItemInfoList;
  int32_t maxFrameCount = 999;  ///< rows of the basket
  int64_t amount = 0;           ///< what the basket costs
  int64_t haveMoney = 0;
  int32_t currentFrameCount() const { return static_cast<int32_t>(basketItemInfoList.size()); }
};
