#include "hud/MenuButton.h"

#include "app/GameConstants.h"
#include "core/Collections.h"
#include "items/ItemUtil.h"
#include "ui/framework/FocusOverlay.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/SelectBar.h"

void MenuButton::Widgets(Template& t) {
  t(buttonImage, "buttonImage"), t.optional(frameImage, "frameImage"), t.optional(nameText, "nameText");
  t.optional(noticeObject, "noticeObject"), t.optional(noticeCountText, "noticeCountText");
  t.optional(lockIcon, "lockIcon"), t.optional(unlockAnimationObject, "unlockAnimationObject");
  t.optional(padIcon, "padIcon");
}

void MenuButton::OnCreated() {
  ButtonControlBase::OnCreated();
  buttonEnable(true);
}

void MenuButton::SetElement(const MainMenuElement& element) {
  menu = &element;
  if (nameText) nameText->text(element.name);
  auto request = [&](const Ref<Image>& image, const std::string& name) {
    if (!image || name.empty()) return;
    auto show = [image](SpritePackManager::SpritePtr sprite) {
      if (!image) return;
      image->sprite(sprite);
      image->enabled(sprite != nullptr);
    };
    SpritePackManager::instance()->RequestSprite(image.get(), show, *element.atlasType, name);
  };
  buttonImage->enabled(!element.iconName.empty());
  if (unlockAnimationObject) unlockAnimationObject->active(false);
  if (!element.atlasType) return buttonImage->look(element.iconName);
  request(buttonImage, element.iconName);
  request(frameImage, element.frameName);
}

// --- locked or new

void MenuButton::buttonEnable(bool value) {
  isEnabled = value;
  if (lockIcon) lockIcon->active(!value);
  Color color = value ? UIUtil::DefaultAvailableColor : UIUtil::DefaultUnavailableColor;
  for (auto& graphic : {buttonImage, frameImage}) {
    if (graphic) graphic->color(color);
  }
  if (nameText) nameText->SetAlpha(value ? 1 : 0.6f);
}

void MenuButton::noticeCount(int32_t value) {
  notices = value;
  if (noticeObject) noticeObject->active(value >= 1 && isEnabled);
  if (noticeCountText) noticeCountText->text(value < 1 ? "" : std::to_string(std::min(value, 99)));
}

void MenuButton::CheckEnable() {
  if (!menu) return;
  bool shown = MainMenuExec::GetDisp(menu->id), enabled = shown && MainMenuExec::GetEnable(menu->id);
  object().active(shown);
  if (enabled == isEnabled) return;
  buttonEnable(enabled);
  noticeCount(notices);
}

Task MenuButton::PlayUnlockAnimation() {
  FocusOverlay others(object());
  if (lockIcon) lockIcon->active(false);
  if (unlockAnimationObject) unlockAnimationObject->active(true);
  co_await GameSeconds(2.5);
  if (unlockAnimationObject) unlockAnimationObject->active(false);
}

// --- size

void MenuButton::ApplyAmount(int32_t value) {
  if (nameText) nameText->text(value < 1000 ? fmt::format("×{}", value) : fmt::format("×{}k", value / 1000));
}

void MenuButton::SetScale(float scale, float seconds) {
  isScale = true;
  targetScale = scale;
  scaleTime = frameClock.gameTime + seconds;
}

void MenuButton::OnUpdate() {
  if (!isScale) return;
  bool timeIsUp = frameClock.gameTime >= scaleTime;
  if (timeIsUp) targetScale = 1;
  currentScale = Lerp(currentScale, targetScale, frameClock.gameDelta * 5);
  if (timeIsUp && std::abs(targetScale - currentScale) < 0.01f) {
    currentScale = targetScale;
    isScale = false;
  }
  object().localScale({currentScale, currentScale, 1});
}

// --- bags

void InventoryMenuButton::Widgets(Template& t) {
  MenuButton::Widgets(t);
  t(fillImage, "fillImage"), t(fillText, "fillText"), t.optional(enableObject, "enableObject");
}

void InventoryMenuButton::SetNone() {
  fillText->text("");
  fillImage->fillAmount(0);
}

void InventoryMenuButton::ApplyFillAmount(int32_t amount, int32_t frame) {
  float rate = frame >= 1 ? static_cast<float>(amount) / static_cast<float>(frame) : 0;
  fillImage->fillAmount(rate);
  fillText->text(rate >= 1 ? "MAX" : fmt::format("{}/{}", amount, frame));
}

void InventoryMenuButton::CalcTotalGold(const Items& items) {
  int64_t total = std::clamp<int64_t>(ItemUtil::PriceOfWhatIsSold(items), 0, 999'999'999);
  std::string amount = total < 1000 ? std::to_string(total) : fmt::format("{}k", total / 1000);
  fillText->text(amount + " " + GameConstants::goldPrefix());
}

void InventoryMenuButton::SetEnable(bool enable) {
  if (enableObject) return enableObject->active(enable);
  SelectBar::Select(frameImage.get(), enable);
}

// --- a menu

void MenuPanel::SetElements(const Menu& elements) {
  for (auto& button : std::exchange(buttons, {})) {
    if (button) Destroy(&button->object());
  }
  for (auto& element : elements) {
    bool isBag = element.buttonPath.ends_with("InventoryMenuButton2") || element.buttonPath.ends_with("RelicBagButton");
    MenuButton* button = isBag ? UIUtil::CreateUI<InventoryMenuButton>(element.buttonPath, &object())
                               : UIUtil::CreateUI<MenuButton>(element.buttonPath, &object());
    button->SetElement(element);
    button->onClick.Add(this, [this](MenuButton* clicked) { onMenuSelect(clicked->element()->id); });
    button->noticeCount(MainMenuExec::GetNoticeCount(element.id));
    buttons.push_back(button);
  }
}

MenuButton* MenuPanel::Find(UIManagerKind kind) const {
  return FindIn(buttons, kind, [](auto& button) { return button->element()->id; });
}

void MenuPanel::RegistEvent() {
  onMenuSelect.Add(this, [](UIManagerKind kind) { MainMenuExec::CreateUIManager(kind); });
  MainMenuExec::onNoticeChanged.Add(this, &MenuPanel::OnNoticeChanged);
}

void MenuPanel::UnregistEvent() {
  onMenuSelect.Remove(this);
  MainMenuExec::onNoticeChanged.Remove(this);
}

void MenuPanel::OnNoticeChanged(UIManagerKind id, int32_t count) {
  if (MenuButton* button = Find(id)) button->noticeCount(count);
}

void MenuPanel::CheckMenuButtonEnable() {
  for (auto& button : buttons) button->CheckEnable();
}
