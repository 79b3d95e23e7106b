#pragma once
#include "data/tables/ItemGroups.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/widgets/items/ItemAmountIcon.h"

/// An item of the match's pouch that one tap uses: how many there are, and when it can be used again.
class PotionShortcutButton : public ButtonControlBase<PotionShortcutButton> {
 public:
  using Type = TacticalItemElement::Type;
  const ItemElement* element = nullptr;
  const TacticalItemElement* tacticalItemElement = nullptr;
  const char* emptyIcon = "item_none2";  ///< what a slot shows that holds nothing
  double coolEndTime = 0;                ///< in real time
  /// Another reason to grey it.
  Function<bool()> exGrayoutFunc;

  Type tacticalType() const { return tacticalItemElement ? tacticalItemElement->type : Type::None; }
  bool inCoolTime() const { return coolEndTime > frameClock.realTime; }
  int32_t itemCount() const { return count; }
  void itemCount(int32_t value);
  /// Null empties it. The cool time stays.
  void SetItem(const ItemElement* item, int32_t emptyFrame = 0);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(icon, "icon"), t(coolText, "coolText"); }

  /// Casting, using or unable to: why nothing can be used now.
  static bool IsBusy();
  /// Casts the item, if it can be used now.
  void Use();

 private:
  Ref<ItemAmountIcon> icon;
  Ref<Label> coolText;
  bool isGrayImage = false;
  int32_t count = 0;
};
