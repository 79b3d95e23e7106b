#include "app/InheritingManager.h"

#include "core/Wordings.h"
#include "core/wordings/app.h"
#include "platform/DnmAuthService.h"
#include "ui/framework/UIUtil.h"

template <class Choice>
template <class Window>
TaskOf<std::optional<Choice>> ChoiceWindow<Choice>::Ask() {
  auto chosen = std::make_shared<std::optional<Choice>>();
  auto* window = UIUtil::CreatePanelUI<Window>(Window::UI_PATH, CanvasManager::Layer::SceneUI);
  window->resultAction = [chosen](Choice choice) { *chosen = choice; };
  window->SetBackgroundType(DialogBase::BackgroundType::BlurButton);
  co_await Gone(Ref(window));
  co_return *chosen;
}

TaskOf<bool> InheritingManager::ExecuteSms() {
  for (;;) {
    auto action = co_await SelectAccountActionWindow::ShowWindow();
    if (!action) co_return false;
    auto type = co_await SelectAuthTypeWindow::ShowWindow();
    if (!type) continue;
    if (*action == SelectAccountActionWindow::Register) co_return co_await DnmAuthService::RegisterAccount(*type);
    co_return co_await DnmAuthService::CallingAccount(*type);
  }
}

TaskOf<bool> InheritingManager::Execute() {
  for (;;) {
    auto inherit = co_await InheritingMainWindow::ShowWindow();
    if (!inherit.value_or(false)) co_return false;
    auto type = co_await SelectAuthTypeWindow::ShowWindow();
    if (type && co_await DnmAuthService::CallingAccount(*type)) co_return true;
  }
}

void SelectAccountActionWindow::Widgets(Template& t) {
  ChoiceWindow::Widgets(t);
  t(faqButton, "faqButton"), t(callingButton, "callingButton"), t(registerButton, "registerButton");
}

void SelectAccountActionWindow::RegistEvent() {
  SetTitle(Say(Text::AuthUI1));
  SetMessage(Say(Text::AuthUI2));
  Choose(callingButton, "AuthUI5", Calling);
  Choose(registerButton, "AuthUI4", Register);
  faqButton->SetText(Say(Text::AuthUI3));
  Clicked(faqButton, [this] {
    DnmAuthService::OpenFaqWebPage();
    Close();
  });
  Clicked(backgroundButton(), [this] { Close(); });
}

void SelectAuthTypeWindow::Widgets(Template& t) {
  ChoiceWindow::Widgets(t);
  t(appleButton, "appleButton"), t(googleButton, "googleButton");
}

void SelectAuthTypeWindow::RegistEvent() {
  SetTitle(Say(Text::AuthUI6));
  SetMessage(Say(Text::AuthUI7));
  Choose(appleButton, "AuthUI8", AuthManager::AuthType::Apple);
  Choose(googleButton, "AuthUI9", AuthManager::AuthType::Google);
  Clicked(backgroundButton(), [this] { Close(); });
}

void InheritingMainWindow::Widgets(Template& t) {
  ChoiceWindow::Widgets(t);
  t(firstButton, "firstButton"), t(inheritButton, "inheritButton");
}

void InheritingMainWindow::RegistEvent() {
  SetTitle(Say(Text::LoginUI1));
  SetMessage(Say(Text::LoginUI2));
  Choose(firstButton, "LoginUI3", false);
  Choose(inheritButton, "LoginUI4", true);
  Clicked(backgroundButton(), [this] { Close(); });
}
