#pragma once
#include "data/tables/PictorialBookData.h"
#include "net/messages/Progress.h"

class ItemAmountIconButton;
struct ItemElement;
using PictorialBookObjectCategory = PictorialBookObjectElement::PictorialBookObjectCategory;

/// An object of the collection book, with how far the player is. An analysis makes a new one.
struct PictorialBookElementDisplayData {
  using Level = PictorialBookObjectLevelElement;
  /// As the server has it, or as it is for those who have never opened it.
  explicit PictorialBookElementDisplayData(const PictorialBookObjectElement& element,
                                           std::optional<PictorialBookObjectData> known = {});

  const PictorialBookObjectElement* pictorialBookObjectElement;
  int32_t pictorial_book_object_id, object_lv = 1;
  int32_t object_exp = 0;  ///< since this level
  bool viewed;
  bool unlocked;  ///< the player's level is high enough
  bool badge;     ///< it is new, until it is opened
  int32_t maxLevel = 0;
  int32_t flavorTextLevel = 1;                          ///< how many of its texts can be read
  const Level *currentLevelElement, *nextLevelElement;  ///< null after the last one
  const ItemElement* memoryItem;                        ///< what its analysis needs
  int32_t memoryItemExp;

  bool isMaxLevel() const { return !nextLevelElement; }
  /// The way to the next level, 0 to 1.
  float expRate() const;
};

class PictorialBookUtil {
 public:
  static constexpr PictorialBookObjectCategory categories[] = {
      PictorialBookObjectCategory::MONSTER, PictorialBookObjectCategory::TREASURE, PictorialBookObjectCategory::RUINUS};
  static constexpr Color normalLevelColor{0.5f, 0.89f, 0.63f, 1}, maxLevelColor{1, 0.83f, 0.42f, 1};

  // --- the items with which objects are analysed
  static const char* GetMemoryItemKey(PictorialBookObjectCategory category);
  /// With the experience that one gives.
  static std::pair<const ItemElement*, int32_t> GetMemoryItemInfo(PictorialBookObjectCategory category);
  static std::vector<int32_t> GetMemoryItemNos();
  /// How many it takes to the last level.
  static int32_t CalcMaximumUseableCount(int32_t objectId, int32_t currentLv, int32_t currentExp, int32_t perExp);

  // --- how much is new, as the gallery's menu shows it
  static int32_t NeedBadge() { return _needBadge; }
  static void NeedBadge(int32_t value);
  static void UpdateBadge();

  // --- rewards
  struct TotalRewardData {
    int32_t totalGold = 0, totalShopCoin = 0;
    std::vector<PictorialBookObjectLevelElement::RewardItemData> rewardItemData;
    int32_t flavorTextCount = 0;  ///< texts that can be read from then on
  };
  /// Of all levels after `beforeLv`, up to `afterLv`.
  static TotalRewardData CalcTotalRewardItem(int32_t objectId, int32_t beforeLv, int32_t afterLv);
  static std::vector<Ref<ItemAmountIconButton>> CreateRewardItemListUI(const TotalRewardData& rewards,
                                                                       SceneObject* rewardItemRoot,
                                                                       Function<void(int32_t itemNo)> onClick);
  static std::string CategoryName(PictorialBookObjectCategory category);

 private:
  static inline int32_t _needBadge = 0;
};
