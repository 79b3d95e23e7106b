/*
 * Pairs an item icon with an amount, once as a plain component and once as a button.
 * ItemAmountView holds the two parts and the setters but is no component itself, so both classes
 * inherit it beside their own component base and hand it their object and template. The parts have
 * to be bound, by the template or in OnCreated, before a setter runs, because the setters use them
 * unchecked.
 */
#pragma once
#include "ui/framework/ButtonWidgets.h"
#include "ui/widgets/items/ItemIconImage.h"

/// An icon with a number below: rewards, prices, results.
class ItemAmountView {
 public:
  Ref<ItemIconImage> itemIcon;
  Ref<Label> amountText;

  void SetMoney(int64_t amount) { Set(&ItemIconImage::SetMoney, amount); }
  void SetMagicStone(int64_t amount) { Set(&ItemIconImage::SetMagicStone, amount); }
  void SetExp(int64_t amount) { Set(&ItemIconImage::SetExp, amount); }
  void SetShard(int64_t amount) { Set(&ItemIconImage::SetShard, amount); }
  void SetArenaCoin(int64_t amount) { Set(&ItemIconImage::SetArenaCoin, amount); }
  void SetPictorialBookFlavorText(int64_t amount) { Set(&ItemIconImage::SetPictorialBookFlavorText, amount); }
  void SetBattlePassExp(int64_t amount) { Set(&ItemIconImage::SetBattlePassExp, amount); }
  void SetNormalColor();
  void SetDarkColor();
  // This switches to the halved tint of SetDarkColor and drains no colour from the picture.
  void SetGrayScale(bool enable) { enable ? SetDarkColor() : SetNormalColor(); }

 protected:
  void Set(void (ItemIconImage::*icon)(), int64_t amount);
  void Parts(Template& t);
  static void Resize(SceneObject& object, float size);
};

class ItemAmountIcon : public Component, public ItemAmountView {
 public:
  static ItemAmountIcon* Create(SceneObject* parent);
  void SetSize(float size) { Resize(object(), size); }
  void OnCreated() override;
  void Widgets(Template& t) override { Parts(t); }
};

/// The same, to be clicked.
class ItemAmountIconButton : public ButtonControlBase<ItemAmountIconButton>, public ItemAmountView {
 public:
  int32_t id = 0;  ///< the owner's
  static ItemAmountIconButton* Create(SceneObject* parent);
  void SetSize(float size) { Resize(object(), size); }
  void OnCreated() override;
  void Widgets(Template& t) override { Parts(t); }
};
