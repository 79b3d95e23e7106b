/*
 * Holds the player back while an emergency stop, maintenance or an outdated version forbids
 * playing, brings in new master data, and ends the program. CheckKestroSettingTask chains the
 * emergency stop, the version check, the revision check and, if wanted, the reload; the
 * maintenance check is called separately. The chain reports its progress to NetManager::inst,
 * which has to exist throughout. Paths that end the client go through Quit, so nothing after a
 * wait for Quit is reached.
 */
#include "api/CommonUtil.h"
#include "api/CommonApi.h"
#include "api/WebPages.h"
#include "app/GameSystemBase.h"
#include "app/GlobalResourceLoader.h"
#include "app/ServerInfo.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "core/CommonUtilBase.h"
#include "core/Wordings.h"
#include "core/wordings/api.h"
#include "core/wordings/app.h"
#include "data/tables/GlobalResources.h"
#include "engine/Application.h"
#include "engine/KeyValueStore.h"
#include "field/FieldPlayerManager.h"
#include "net/NetManager.h"
#include "platform/NativeWebview.h"
#include "platform/ShopWebApiService.h"
#include "platform/WWWUtil.h"
#include "platform/XMLSettingService.h"
#include "resources/BundleCache.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/SpritePackManager.h"

namespace {

/// Never goes on: the program ends.
Task Quit() {
  Services::ApplicationQuit(true);
  // If the call above returns before the program has ended, this wait keeps the callers from going
  // on as if the client were allowed to run.
  co_await Until([] { return false; });
}

/// Until the player closes the message. On the way there are pages to read.
Task ShowMaintenance(std::string text, std::string infoUrl, std::string snsUrl) {
  using Result = MaintenanceDialog::Result;
  for (;;) {
    // Close is the preset, so a dialog that disappears without an answer ends the loop too. The
    // value is shared because the callback holds on to it as well.
    auto answer = std::make_shared<Result>(Result::Close);
    Ref dialog = MaintenanceDialog::Create([answer](Result result) { *answer = result; }, text, !infoUrl.empty(),
                                           !snsUrl.empty());
    // The Ref turns empty once the dialog is destroyed; only then is the answer read.
    co_await Until([dialog] { return !dialog; });
    if (*answer == Result::Close) co_return;
    if (*answer == Result::SNS) NativeWebview::OpenBrowser(snsUrl);
    if (*answer == Result::Info) {
      // The page is awaited, so the message comes back only after it. The browser above isn't
      // awaited, and there the message returns at once.
      co_await CommonUtil::CreateAndOpenWebViewTask(infoUrl, "", CommonUtil::PageLayer::Alert);
    }
  }
}

}  // namespace

// --- may the client run?

Task CommonUtil::CheckEmergencyStop(Function<Task()> preStopAction) {
  auto& service = Services::mentenansSettingService();
  co_await service.Refresh(true);
  // This is a copy, so text and links stay the same while the player reads, even if the setting
  // changes meanwhile.
  MaintenanceInfoItem stop = service.setting().emergencyInfo.currentValue();
  if (!stop.enable) co_return;
  // Runs only when the client really stops, and before the message appears.
  if (preStopAction) co_await preStopAction();
  co_await ShowMaintenance(stop.text, stop.infoUrl, stop.snsUrl);
  co_await Quit();
}

TaskOf<bool> CommonUtil::CheckMentenans() {
  auto answer = co_await Services::shopWebApiService().GameMaintenance();
  if (!answer.is_game_maintenance) co_return false;
  // Only the text comes from the web API. The links are those of the emergency settings as they
  // stand, without a refresh here.
  MaintenanceInfoItem pages = Services::mentenansSettingService().setting().emergencyInfo.currentValue();
  co_await ShowMaintenance(answer.content, pages.infoUrl, pages.snsUrl);
  co_return true;
}

Task CommonUtil::CheckMentenansLoop() {
  // The player sets the pace: the server is asked again only after the message was closed.
  while (co_await CheckMentenans()) {
  }
}

Task CommonUtil::CheckForceVersionUp() {
  auto answer = co_await Services::shopWebApiService().UpadteInfomation();
  // Without an update_version, or with one equal to the client's, the client doesn't count as old.
  // Being old alone isn't enough either: the server must also demand the update.
  bool isOld = answer.update_version && Version::Parse(Application::version) < *answer.update_version;
  if (!answer.is_force_update || !isOld) co_return;
  co_await CommonApiBase::MessageBoxTask("", Say(Text::SystemUI58));
  NativeWebview::OpenBrowser(Services::envConfigServerSettingService().setting().appUpdateUrl.currentValue());
  co_await Quit();
}

bool CommonUtil::isFirstLogin() {
  // The first call writes the mark, so a second look into the store would say false. The static
  // keeps the first result for the whole run.
  static const bool first = [] {
    bool isFirst = KeyValueStore::Local().GetInt("FirstBoot") != 1;
    if (isFirst) isFirstLogin(true);
    return isFirst;
  }();
  return first;
}
// Storing false makes the next start count as the first again; it doesn't change what the getter
// has already remembered in this run.
void CommonUtil::isFirstLogin(bool value) { KeyValueStore::Local().SetInt("FirstBoot", value); }

// --- new master data

namespace {

using Loader = GlobalResourceLoader;

/// The revision of the server's master data. Without a network the player waits here, and goes on when it is back.
TaskOf<std::string> ReadRevision() {
  constexpr int32_t timeOut = 5, tryCount = 2;
  for (;;) {
    auto file = co_await WWWUtil::LoadWWW(ServerInfo::currentServerInfo->DataServerDataUrl() + "XlsDatRevisionInfo.txt",
                                          timeOut, tryCount);
    std::string revision = Loader::ReadRevision(file.text());
    // A file that arrives without a revision counts as a failure too. Otherwise an empty revision
    // could pass for a new one and start a reload.
    if (file.succeeded && !revision.empty()) co_return revision;
    co_await CommonApiBase::MessageBoxTask("", Say(Text::SystemUI1), Say(Text::RetryUI1));
  }
}

void Advance(int32_t steps = 1) { NetManager::inst->progress_current += steps; }

Task ReloadData() {
  // Both downloads are awaited before the data in use is touched. The five calls of Advance here
  // have to match reloadSteps in CheckKestroSettingTask.
  auto texts = co_await Loader::Download(StringTable::GetLanguageZipName(), "multilingual.zip");
  auto tables = co_await Loader::Download(ServerInfo::currentServerInfo->datFileName);
  co_await Loader::LoadMultilingualData(texts, {});
  Advance();
  co_await Loader::LoadSystemData(gr(), tables, {}, true);
  Advance();
  // Has to follow LoadSystemData, since it picks the servers from the tables loaded there.
  CommonApi::UpdateServerMappingTask();
  if (FieldPlayerManager::inst) FieldPlayerManager::inst->ClearConstCache();
  Advance();
  co_await ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl());
  Advance();
  using Atlas = SpritePackManager::AtlasType;
  co_await SpritePackManager::instance()->LoadSpritePack({Atlas::ItemIcon, Atlas::SkillIcon});
  Advance();
}

}  // namespace

TaskOf<bool> CommonUtil::CheckKestroSettingTask(bool notUpdateOnChanged) {
  // The 9 steps are the 4 calls of Advance in this method and the 5 of a reload. They are added to
  // progress_max, so steps announced by a caller remain. Whoever adds or removes a step must
  // adjust these numbers.
  constexpr int32_t steps = 9, reloadSteps = 5;
  NetManager::inst->progress_max += steps;
  Advance();
  co_await CheckEmergencyStop();
  Advance();
  co_await CheckForceVersionUp();
  Advance();
  std::string revision = co_await ReadRevision();
  Advance();
  bool isNew = revision != Loader::XlsDatDateInfo;
  if (notUpdateOnChanged || !isNew) {
    // The reload is skipped, so its steps are booked at once and the progress still reaches its
    // maximum. The result is true only for a new revision that the caller didn't want loaded.
    Advance(reloadSteps);
    co_return isNew&& notUpdateOnChanged;
  }
  for (int32_t progress = NetManager::inst->progress_current; !co_await Loader::Reads(ReloadData);) {
    // Takes back the steps of the failed attempt. If it broke off after 2 of its 5 steps, the
    // count goes from 6 back to 4 before the next attempt, instead of running past the maximum.
    NetManager::inst->progress_current = progress;
    co_await CommonApiBase::MessageBoxTask("", Say(Text::SystemUI12), Say(Text::RetryUI1));
  }
  // Set only after a complete reload; until then another check still finds the revision new.
  Loader::XlsDatDateInfo = revision;
  co_return false;
}

// --- the end of the client

void CommonUtil::CleanCache() { BundleCache::ClearAll(); }

Task CommonUtil::AppQuitAfterCacheDelete() {
  // Not awaited, so the sound fades during the equally long fade of the screen. The cache is
  // cleared once the screen is covered.
  SoundManager::instance()->BgmAmbientSoundFadeOut(IFadeView::StandardFadeTime);
  co_await IFadeView::instance().FadeOutTask(IFadeView::StandardFadeTime);
  CleanCache();
  co_await Quit();
}

TaskHandle<void> CommonUtil::ApplicationQuitByDataUpdate() {
  return CommonUtilBase::StartTask([]() -> Task {
    // The cache is cleared only after the player has closed this message, and the next start has
    // to download its data anew.
    std::string message = Say(Text::ApplicationQuitMsgDataRefresh) + "\n" + Say(Text::ApplicationQuitMsgRestart);
    co_await CommonApiBase::MessageBoxTask(Say(Text::ApplicationQuitTitle), message);
    CleanCache();
    co_await Quit();
  });
}

Task CommonUtil::ApplicationCloseDialog() {
  co_await ShowOk({.title = Say(Text::TitleUI19),
                   .message = Say(Text::TitleUI20),
                   .bgType = DialogBase::BackgroundType::Invisible,
                   .layer = CanvasManager::Layer::Alert});
  co_await Quit();
}
