#pragma once
#include "data/DataAbstract.h"

/// An object of the collection book.
struct PictorialBookObjectElement {
  enum class PictorialBookObjectCategory : int32_t { NONE, MONSTER, TREASURE, RUINUS };
  int32_t id = 0;
  int32_t category = 0;
  std::string elementName;
  int32_t rare = 0;
  int32_t needPlayerLevel = 0;
  std::array<std::string, 3> informationText;
  std::string icon, picture;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  PictorialBookObjectCategory categoryType() const { return static_cast<PictorialBookObjectCategory>(category); }
};

class PictorialBookData : public DataParseImmediateDicAbstract<int32_t, PictorialBookObjectElement> {
 public:
  PictorialBookData();
  /// How many objects players of this level may collect.
  int32_t GetUnlockCount(int32_t level);
};

struct PictorialBookObjectLevelElement {
  struct RewardItemData {
    int32_t itemNo = 0, itemCount = 0;
  };
  int32_t id = 0;
  int32_t level = 0;
  int32_t exp = 0;  ///< from the level before
  int32_t rewardGold = 0, rewardShopCoin = 0;
  std::array<RewardItemData, 5> rewardItems;
  int32_t flavorTextLevel = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PictorialBookObjectLevelData : public DataParseAllListAbstract<int32_t, PictorialBookObjectLevelElement> {
 public:
  PictorialBookObjectLevelData();
  using DataParseAllListAbstract::Find;
  const PictorialBookObjectLevelElement* Find(int32_t id, int32_t level);
  /// The level that an object reaches with more experience, and what is left over then.
  std::pair<const PictorialBookObjectLevelElement*, int32_t> FindAddExp(int32_t id, int32_t currentLv,
                                                                        int32_t currentExp, int32_t addExp);
};
