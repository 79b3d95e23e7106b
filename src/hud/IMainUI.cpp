#include "hud/IMainUI.h"

#include "api/OwnCharacter.h"
#include "field/SceneManager.h"
#include "ui/framework/UIExtension.h"

bool IMainUI::visible() const { return UIExtension::CanvasGroup(object()).alpha() > 0; }
void IMainUI::visible(bool value) { UIExtension::CanvasGroup(object()).alpha(value ? 1 : 0); }

bool IMainUI::SetFocus(bool isOn) {
  if (active()) UIExtension::CanvasGroup(object()).interactable(isOn);
  return active();
}

bool IMainUI::TakesBackKey() const { return active() && IsSettled(); }

void IMainUI::Init() {
  std::erase(mainUIParts, nullptr);
  for (auto& part : mainUIParts) part->Init();
  std::ranges::sort(mainUIParts, std::greater(), [](auto& part) { return part->onBackKeyOrder(); });
}

bool IMainUI::OnBackKey() {
  // All parts of the order that uses the key get it.
  std::optional<int> handled;
  for (auto& part : std::vector(mainUIParts)) {
    if (!part) continue;
    if (handled && part->onBackKeyOrder() != *handled) break;
    int order = part->onBackKeyOrder();
    if (part->OnBackKey()) handled = order;
  }
  return handled.has_value();
}

void IMainUI::RegistEvent() {
  for (auto& part : mainUIParts) part->RegistEvent();
}

void IMainUI::UnregistEvent() {
  for (auto& part : mainUIParts) part->UnregistEvent();
}

void IMainUI::CheckMenuButtonEnable() {
  for (auto& part : mainUIParts) part->CheckMenuButtonEnable();
}

void IMainUI::UpdateSetting(const MainUIConfig& setting) {
  for (auto& part : mainUIParts) part->UpdateSetting(setting);
}
