#pragma once
#include "hud/MainMenuElement.h"
#include "net/messages/Inventory.h"
#include "skills/ControlPadIcon.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/IMenuButton.h"
#include "ui/framework/MainUIPart.h"

/// Opens a screen of the menu. It shows what is new there, and whether it is locked.
class MenuButton : public ButtonControlBase<MenuButton>, public IMenuButton {
 public:
  const MainMenuElement* element() const override { return menu; }
  virtual void SetElement(const MainMenuElement& element);
  bool buttonEnable() const override { return isEnabled; }
  void buttonEnable(bool value);
  bool buttonDisp() const override { return object().activeSelf(); }
  void noticeCount(int32_t value);
  /// "×12", in thousands "×3k".
  void ApplyAmount(int32_t value);
  /// Grows for a moment.
  void SetScale(float scale, float seconds);
  void CheckEnable() override;
  /// The lock falls off while everything else is dark.
  Task PlayUnlockAnimation() override;
  void OnCreated() override;
  void OnUpdate() override;
  void OnEnabled() override { CheckEnable(); }
  void Widgets(Template& t) override;

 protected:
  Ref<Image> buttonImage, frameImage;

 private:
  Ref<Label> nameText, noticeCountText;
  Ref<SceneObject> noticeObject, lockIcon, unlockAnimationObject;
  Ref<ControlPadIcon> padIcon;
  const MainMenuElement* menu = nullptr;
  bool isEnabled = true, isScale = false;
  int32_t notices = 0;
  float currentScale = 1, targetScale = 1;
  double scaleTime = 0;
};

/// The button of a bag, with how full it is.
class InventoryMenuButton : public MenuButton {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  void SetNone();
  void ApplyFillAmount(int32_t amount, int32_t frame);
  void CalcTotalGold(const Items& items);
  void SetEnable(bool enable);
  void Widgets(Template& t) override;

 private:
  Ref<Image> fillImage;
  Ref<Label> fillText;
  Ref<SceneObject> enableObject;
};

/// The buttons of one menu.
class MenuPanel : public MainUIPart {
 public:
  using Menu = std::vector<MainMenuElement>;
  Event<UIManagerKind> onMenuSelect;
  const std::vector<Ref<MenuButton>>& menuButtonList() const { return buttons; }
  /// The elements have to live as long.
  void SetElements(const Menu& elements);
  /// Null when there is none of this kind.
  MenuButton* Find(UIManagerKind kind) const;
  void RegistEvent() override;
  void UnregistEvent() override;
  void CheckMenuButtonEnable() override;

 private:
  void OnNoticeChanged(UIManagerKind id, int32_t count);
  std::vector<Ref<MenuButton>> buttons;
};
