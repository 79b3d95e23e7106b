#include "hud/IMainUI.h"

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
