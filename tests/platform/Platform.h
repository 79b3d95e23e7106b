#pragma once
#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/Services.h"
#include "engine/Configuration.h"
#include "engine/KeyValueStore.h"
#include "localworld/GameServer.h"
#include "localworld/WebServer.h"
#include "platform/DnmAuthService.h"
#include "ui/framework/CanvasManager.h"

/// The client's services with the local world's web server, in one program.
struct PlatformTest : testing::Test {
  TestLoop loop;
  localworld::GameServer game;
  localworld::WebServer web{game};

  PlatformTest() {
    web.Use();
    AccountInfo::inst() = {};
  }
  /// What an awaited thing gives, after as many frames as it needs.
  template <class F>
  auto Result(F make) {
    using Value = decltype(Awaited(make()));
    auto task = Services::instance()->StartTask([make]() -> TaskOf<Value> { co_return co_await make(); });
    EXPECT_TRUE(loop.RunUntil([&] { return task.ended(); }, 1e3));
    return task.result();
  }
  template <class T>
  static auto Awaited(const TaskHandle<T>&) -> T;
  static auto Awaited(auto&& wait) -> decltype(wait.await_resume());
  void SignIn() {
    auto result = Result([] { return DnmAuthService::Login(LanguageType::English, false); });
    EXPECT_TRUE(result.success);
    AccountInfo::inst().unique_id = DnmAuthService::dunmereID();
    AccountInfo::inst().token = DnmAuthService::dunmereToken();
  }
  /// Presses the button that a dialog offers first, if one is open.
  static void Agree() {
    auto* dialog = CanvasManager::instance().focusedUIPanel();
    if (!dialog) return;
    dialog->SelectFirstObject();
    if (SceneObject* chosen = EventSystem::current().selected()) chosen->Get<Button>()->Click();
  }
  std::vector<std::string> Asked(std::string_view start) const {
    std::vector<std::string> paths;
    for (auto& path : web.log) {
      if (path.starts_with(start)) paths.push_back(path.substr(start.size()));
    }
    return paths;
  }
  localworld::Account& account() { return game.accounts.SignIn(AccountInfo::inst().unique_id); }
};
