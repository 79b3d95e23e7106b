#include "hud/MenuUnlock.h"

#include "api/WebPages.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "hud/MainMenuElement.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"

namespace {

bool IsNewlyUnlocked(IMenuButton& button) {
  button.CheckEnable();
  return button.buttonDisp() && !button.buttonEnable() && MainMenuExec::GetUnlock(button.element()->id);
}

}  // namespace

Task CheckMenuButtonsUnlock(MenuButtons buttons) {
  for (auto& button : buttons) {
    if (!button || !IsNewlyUnlocked(*button)) continue;
    const MainMenuElement element = *button->element();
    co_await button->PlayUnlockAnimation();
    MainMenuExec::SaveUnlocked(element.id);
    Ref dialog =
        ContentliberationDiaog::CreateContentliberationDiaog({}, {.title = Say(Text::DContentUnlockUI4),
                                                                  .message = Say(Text::DContentUnlockUI5, element.name),
                                                                  .bgType = DialogBase::BackgroundType::BlurButton});
    co_await Until([&] { return !dialog; });
    std::string help = gr().contentsData.GetUnlockedHelpURL(static_cast<int32_t>(element.id));
    if (!help.empty()) co_await CommonUtil::LoginWebShop(help);
    if (button) button->CheckEnable();
  }
}

void CheckMenuButtonsUnlockImmediate(const MenuButtons& buttons) {
  for (auto& button : buttons) {
    if (!IsNewlyUnlocked(*button)) continue;
    MainMenuExec::SaveUnlocked(button->element()->id);
    button->CheckEnable();
  }
}
