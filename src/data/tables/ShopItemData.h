#pragma once
#include "data/DataAbstract.h"

struct AchievementElement;

/// What a shop sells.
struct ShopItemElement {
  int32_t shopNo = 0;
  int32_t itemNo = 0;
  std::vector<int32_t> triggerAchieveIds;
  bool isORtriggerAchieve = false;  ///< one of them is enough
  void Columns(TableRow& row);

  std::vector<const AchievementElement*> triggerAchieveElements() const;
  bool needCheckTrigerAchieves() const { return !triggerAchieveIds.empty(); }
};

class ShopItemData : public DataParseRecordListAbstract<int32_t, ShopItemElement> {
 public:
  ShopItemData();
};

/// What a random box may hold.
struct RandomBoxElement {
  int32_t boxId = 0;  ///< the box is an item
  int32_t itemNo = 0;
  int32_t KeyGet() const { return boxId; }
  void Columns(TableRow& row);
};

class RandomBoxData : public DataParseImmediateListAbstract<int32_t, RandomBoxElement> {
 public:
  RandomBoxData();
};
