#include "shop/UserMarketWindow.h"

#include "api/Account.h"
#include "core/Connecting.h"
#include "core/wordings/market.h"
#include "hud/MainMenuSetting.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/UiParticles.h"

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

  auto color = Color::Bytes;
  UiParticles::Gradient sparks{
      {0, color(0xfffde7ff)}, {0.4f, color(0xffdd85ff)}, {0.75f, color(0x412f40ff)}, {1, color(0x2e2f3cff)}};
  std::vector<Ref<CategoryFrameCategoryView>> buttons;
  for (auto& element : MainMenuSetting::inst().homeStallMenu) {
    buttons.push_back(AddButton(element, [this, kind = element.id] {
      MainMenuExec::CreateUIManager(kind, MainMenuExec::Arguments(userMarketData));
    }));
    if (buttons.back()->particles) buttons.back()->particles->colors = sparks;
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
