#include "app/TitleControl.h"

#include "api/CommonApi.h"
#include "api/Containers.h"
#include "app/AccountInfo.h"
#include "app/SceneStart.h"
#include "engine/Application.h"
#include "ui/framework/Dialogs.h"

TitleControl* TitleControl::Create() { return SceneObject::Create("TitleControl")->Add<TitleControl>(); }

Task TitleControl::OnStarted() {
  GameLogoScene::ShowLogoPanel();
  co_await NetManager::inst->StartAuth();
  auto time = co_await CommonApi::GetServerTime();
  auto version = co_await CommonApi::GetServerVersionInfo();
  auto items = co_await CommonApi::GetInventoryItemListStart();
  if (!time || !version || !items) {
    co_await ShowOk({.message = StringTable::GetSystemString("SystemUI3")});
    co_return Scenes::Load("SceneTitle");
  }
  OkDialog::Create({}, {.title = StringTable::GetStringTable("TitleGreeting1"),
                        .message = Format(StringTable::GetStringTable("TitleGreeting2"), AccountInfo::inst().unique_id,
                                          std::chrono::floor<std::chrono::seconds>(*time), version->serverVersion,
                                          items->inBag.size())});
  co_await Seconds(0.3);  // it fades in
  Application::SceneReady("SceneTitle");
}
