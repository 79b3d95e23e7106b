#pragma once
#include "data/tables/ItemData.h"

struct TacticalItemElement;

/// What a tactical item does; null for other items.
const TacticalItemElement* TacticalOf(const ItemElement* item);

/// A usable item on a shortcut, and how long it still rests.
class ItemInstance {
 public:
  ItemInstance(const ItemElement* element, int64_t uid, int32_t amount);
  const ItemElement* element;
  const TacticalItemElement* tacticalItemElement = nullptr;  ///< null for other items
  int64_t uid;
  int32_t amount;
  double coolStartTime = 0, coolTime = 0;  ///< real seconds

  double RemainCoolTime() const { return CoolEndTime() - frameClock.realTime; }
  double CoolStartTime() const { return coolStartTime; }
  double CoolEndTime() const { return coolStartTime + coolTime; }
  bool IsReadyInput() const { return RemainCoolTime() <= 0; }
  void StartCoolTimeCount(double val) { coolStartTime = frameClock.realTime, coolTime = val; }
};
