#include "shop/UserMarketWindow.h"

#include "api/Account.h"
#include "core/Connecting.h"
#include "core/wordings/market.h"
#include "hud/MainMenuSetting.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"

Task UserMarketWindow::OnStarted() {
  auto busy = taskBlockGroup.Block("Init");
  userMarketData = object().Add<UserMarketData>();
  std::string report;
  {
    Connecting shown;
    report = co_await userMarketData->SalesCollectionTask();
    co_await CommonApi::GetCharaMoneyStart();
  }
  if (!report.empty()) {
    co_await ShowOk({.title = Say(Text::StreetStallSelectUI5), .message = report});
  }
  SetHelpBook(UIManagerKind::STREET_STALL_MENU);

  std::vector<Ref<CategoryFrameCategoryView>> buttons;
  for (auto& element : MainMenuSetting::inst().homeStallMenu) {
    buttons.push_back(AddButton(element, [this, kind = element.id] {
      MainMenuExec::CreateUIManager(kind, MainMenuExec::Arguments(userMarketData));
    }));
  }
  std::vector<TaskHandle<void>> arriving;
  for (auto& button : buttons) {
    float delay = static_cast<float>(arriving.size()) * 0.075f;
    if (button) arriving.push_back(StartTask(button->PlayAnimation(0, delay)));
  }
  for (auto& arrived : arriving) co_await arrived;
  for (auto& button : buttons) {
    if (button) StartTask(button->PlayAnimation(1, 0));
  }
  co_await CheckMenuButtonUnlock();
}
