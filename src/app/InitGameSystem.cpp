#include "app/InitGameSystem.h"

#include "api/CommonApi.h"
#include "api/CommonUtil.h"
#include "api/ServerAPI.h"
#include "app/AccountInfo.h"
#include "app/Environment.h"
#include "app/GameConstants.h"
#include "app/GameSystemBase.h"
#include "app/LoadingWindow.h"
#include "app/SceneStart.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "core/LanguageNames.h"
#include "core/Wordings.h"
#include "engine/KeyValueStore.h"
#include "engine/Network.h"
#include "engine/Window.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/ConnectionStatus.h"
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"
#include "net/messages/Account.h"
#include "net/messages/Session.h"
#include "platform/DnmAuthService.h"
#include "platform/DnmPushService.h"
#include "platform/PlatformUtil.h"
#include "platform/ShopWebApiService.h"
#include "platform/WWWUtil.h"
#include "platform/WebShopManager.h"
#include "platform/XMLSettingService.h"
#include "resources/DownloadResourceBundle.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/UISoundManager.h"
#include "settings/LocalRecords.h"
#include "settings/UIConfig.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIManager.h"

namespace {

using Background = DialogOptions::BackgroundType;
constexpr int32_t pushServerId = 22;

ServerInfo& Server() { return *ServerInfo::currentServerInfo; }

/// A world's name, or what it is called without one.
std::string WorldName(const SelectServerItem& world) { return HasWording(world.name) ? Say(world.name) : world.name; }

}  // namespace

Task InitGameSystem::OnStarted() {
  co_await Until([this] { return AllowShowDialog; });
  co_await Open();
  co_await LoadSettings();
  co_await CheckClient();
  co_await SignIn();
  co_await AgreeToTerms();
  co_await CheckAccount();
  co_await OpenStore();
  QuickFrames untilTitle;  // nobody is asked anything from here on
  co_await LoadData();
  co_await CreateGame();
  co_await Finish();
  IsDoneInit = true;
}

/// Every start counts the same steps, whatever its way.
void InitGameSystem::TaskCountUp(const std::string& message) {
  ++subtask_count;
  if (!GameLogoScene::Instance) return;
  LoadingWindow& window = *GameLogoScene::Instance->LoadingWindow;
  window.SetMainProgress(std::min(1.0f, static_cast<float>(subtask_count) / subtask_num));
  if (!message.empty() || subtask_count >= subtask_num) window.SetProgressMessage(message);
}

Task InitGameSystem::Open() {
  LoadingWindow& window = *GameLogoScene::Instance->LoadingWindow;
  window.SetNetIndicatorView(true);
  window.SetAppVersionView(true);
  TaskCountUp(Say(Text::InitUI1));
  if (ReachabilityOf(Server().host) == Reachability::NotReachable) {
    co_await CommonApiBase::MessageBoxTask(Say(Text::LoginUI_Error));
    co_await Services::ApplicationQuit(true);
  }
  if (KeyValueStore::Local().startedAnew()) {  // before anything else is asked: it is told only once
    co_await CommonApiBase::MessageBoxTask(Say("StoredDataUI2"));
  }
  co_await CommonUtil::CheckEmergencyStop();
  Window::keepAwake(CommonApi::LoadSleepStop(true));
  Window::frameRate = 60;
  CanvasManager::instance().UpdateCanvasSize();
  TaskCountUp();
}

Task InitGameSystem::LoadSettings() {
  for (;;) {
    bool maintenance = co_await Services::mentenansSettingService().Refresh(true);
    bool servers = co_await Services::envConfigServerSettingService().Refresh(true);
    bool operation = co_await Services::operationSettingService().Refresh(true);
    if (maintenance && servers && operation) break;
    co_await ShowOfficialSiteDialog(Say(Text::SystemUI12), InitErrorCode::loadSetting);
  }
  TaskCountUp();
  consentTermsVersion = ApplicationConfig::consentTermsVersion();
  if (consentTermsVersion != 0) co_return;
  alreadyShowTerms = true;
  co_await DisplayTerms();
  consentTermsVersion = 1;
}

Task InitGameSystem::CheckClient() {
  co_await TidyCache();
  TaskCountUp();
  co_await CheckReviewInfo();
  TaskCountUp();
  co_await CommonUtil::CheckForceVersionUp();
  TaskCountUp();
  co_await Services::InitializeSystem();
  TaskCountUp();
  co_await CommonUtil::CheckMentenansLoop();
}

/// Downloads of a client that was too different are dropped once.
Task InitGameSystem::TidyCache() {
  Version clearVersion = Version::Parse(GameConstants::resourceBundleClearVersion).value_or(Version());
  if (ApplicationConfig::isFirstLaunch()) {
    ApplicationConfig::lastCacheAbortVersion(clearVersion);
    co_return;
  }
  if (ApplicationConfig::lastCacheAbortVersion() >= clearVersion) co_return;
  auto* working = WindowDialog::Create({.message = Say(Text::SystemUI60), .bgType = Background::BlurButton});
  co_await Seconds(1);
  CommonUtil::CleanCache();
  ApplicationConfig::lastCacheAbortVersion(clearVersion);
  working->Close();
  co_await NextFrame();
  co_await ShowOk({.message = Say(Text::SystemUI61), .yesText = Say(Text::CloseUI1), .bgType = Background::BlurButton});
}

// --- the account and its world

Task InitGameSystem::SignIn() {
  TaskCountUp(Say(Text::InitUI2));
  co_await AskForAccount();
  AccountInfo::inst().idfa_widevineid = PlatformUtil::AdvertisementId();
  AccountInfo::inst().idfv_androidid = PlatformUtil::WidevideUUID();
  co_await FindServer();
  if (!co_await FindWorld() && Environment::isInheriting) co_await ChooseWorld();
  TaskCountUp();
  Context::DnmPushService::Login(pushServerId, StringTable::languageType(), AccountInfo::inst().unique_id);
}

Task InitGameSystem::AskForAccount() {
  auto login = co_await DnmAuthService::Login(StringTable::languageType(), Server().isDevelopServer);
  if (!login.success) co_return;
  AccountInfo::inst().unique_id = DnmAuthService::dunmereID();
  AccountInfo::inst().token = DnmAuthService::dunmereToken();
}

/// Where the world's title servers are now.
Task InitGameSystem::FindServer() {
  auto answer =
      co_await ServerAPI::EasyPacketChange<GetProcessMappingResponse>(GetProcessMappingRequest{Server().serverGroupNo});
  if (!answer) co_await ShowErrorDialog();
  HostAndPort server = answer->infoS.GetTitleServerHostRandom();
  if (server.host.empty()) co_return;
  Server().host = server.host;
  Server().port = server.port;
}

/// False when the account doesn't live in any world yet.
TaskOf<bool> InitGameSystem::FindWorld() {
  auto answer = co_await ServerAPI::EasyPacketChange<UniqueIdGetWorldLobbyResponse>(
      UniqueIdGetWorldLobbyRequest{AccountInfo::inst().unique_id});
  if (!answer) co_await ShowErrorDialog();
  if (!answer->is_found) co_return false;
  Server().serverGroupNo = answer->server_group_no;
  Server().host = answer->lobby_ip;
  Server().port = answer->lobby_port;
  co_return true;
}

Task InitGameSystem::ChooseWorld() {
  if (auto world = co_await AskForWorld()) {
    Server().host = world->host;
    Server().serverGroupNo = world->groupNo;
    Server().port = world->port;
    co_await FindServer();
  }
  ApplicationConfig::isInherited(true);
  co_await AskForAccount();
  co_await FindWorld();
}

/// Nothing when there is no choice at all; a single world is taken without a question.
TaskOf<std::optional<SelectServerItem>> InitGameSystem::AskForWorld() {
  auto worlds = Services::envConfigServerSettingService().setting().selectServerInfos.currentValues();
  std::erase_if(worlds, [](auto& world) { return world.originGroupNo != Server().serverGroupNo; });
  if (worlds.empty()) co_return std::nullopt;
  std::vector<std::string> names;
  for (auto& world : worlds) names.push_back(WorldName(world));
  for (;;) {
    if (worlds.size() == 1) co_return worlds[0];
    auto chosen = std::make_shared<int32_t>(-1);
    DialogOptions options{
        .title = Say(Text::WorldName_UI_1), .message = Say(Text::WorldName_UI_3), .bgType = Background::Blur};
    co_await Gone(Ref(SelectValueDialog::Create(
        [chosen](int32_t index, bool confirmed) { *chosen = confirmed ? index : -1; }, options, names)));
    if (*chosen < 0) continue;
    options.message = Format(Say(Text::WorldName_UI_2), names[static_cast<size_t>(*chosen)]);
    if (co_await AskYesNo(options)) co_return worlds[static_cast<size_t>(*chosen)];
  }
}

// --- what the web platform says

Task InitGameSystem::AgreeToTerms() {
  TaskCountUp();
  auto terms = co_await Services::shopWebApiService().TermsDisplay();
  if (terms.is_terms_display) {
    if (!alreadyShowTerms && consentTermsVersion < terms.version_number) co_await DisplayTerms();
    auto agreed = co_await Services::shopWebApiService().TermsAgree(terms.version_number);
    if (!agreed.result) {
      co_await CommonApiBase::MessageBoxTask(Say(Text::TermUI7));
      co_await Services::ApplicationQuit(true);
    }
  }
  ApplicationConfig::consentTermsVersion(std::max(terms.version_number, consentTermsVersion));
}

Task InitGameSystem::CheckAccount() {
  Context::DnmPushService::FirstLaunch();
  TaskCountUp();
  co_await CheckOpenBrowser();
  TaskCountUp();
  co_await CheckDispTitle();
  TaskCountUp(Say(Text::InitUI3));
  CheckFreeMemorySpace();
}

Task InitGameSystem::OpenStore() {
  std::vector<std::string> inapp, subscriptions;
  auto products = co_await Services::shopWebApiService().PurchaseProduct();
  for (auto& product : products.productInfos) {
    if (product.is_purchasable) (product.is_subscription ? subscriptions : inapp).push_back(product.id);
  }
  const AccountInfo& account = AccountInfo::inst();
  Services::dnmWebShopManager().Initialize(WWWUtil::WebPageUrl("/"), account.unique_id, account.token, std::move(inapp),
                                           std::move(subscriptions));
}

// --- data, and the game itself

Task InitGameSystem::LoadData() {
  TaskCountUp();
  co_await ResourceBundleManager::instance()->Initialize(Server().ResourceServerUrl());
  TaskCountUp();
  using Atlas = SpritePackManager::AtlasType;
  spriteLoad = StartTask(SpritePackManager::instance()->LoadSpritePack(
      {Atlas::ItemIcon, Atlas::SkillIcon, Atlas::PictorialBook, Atlas::GameEvent}));
  co_await DownloadSystemDatRevisionInfo();
  TaskCountUp(Say(Text::InitUI4));
  co_await LoadMultiLanguage();
  TaskCountUp();
  co_await LoadSystemData();
  TaskCountUp();
  CommonApi::UpdateServerMappingTask();
  TaskCountUp();
}

Task InitGameSystem::CreateGame() {
  SceneObject* downloads = SceneObject::Create("DownloadResourceBundle");
  downloads->SurviveScenes();
  SceneManager::dlResourceBundle = downloads->Add<DownloadResourceBundle>();
  Scenes::LoadAdditive("SceneInitGameSystem");
  co_await Until([] { return GameSystemBase::isInitFinished() && PlayerController::inst; });
  TaskCountUp();
  UIManager::inst->CreateMainUI(nullptr);
  UIManager::inst->CreateOverheadUI();
  if (SceneManager::inst->etcConfig.enableFPS()) ConnectionStatus::Create(CanvasManager::Layer::FPS);
  co_await SceneManager::uiSoundManager->LoadSystem2DSound();
  TaskCountUp();
  co_await EffectManager::LoadShadowEffect();
}

Task InitGameSystem::Finish() {
  NetManager& net = *NetManager::inst;
  TaskCountUp();
  co_await net.StartAuth();
  TaskCountUp();
  co_await SceneManager::serverTimeManager->UpdateSeverTimeChace();
  TaskCountUp();
  PlayerController::inst->InitShadowObject();
  co_await CommonApi::KpiCallTaskNoAuth(KpiEventRequest::KpiType::TitleSetup);
  TaskCountUp();
  co_await spriteLoad;
  TaskCountUp();
  if (GameLogoScene::Instance) GameLogoScene::Instance->LoadingWindow->SetNetIndicatorView(false);
  co_await ServerVersionCheck();
  co_await net.FirstLoginLog(ApplicationConfig::FirstLaunchState::FinishLoading);
  net.EndAuth();
  const GraphicConfig& graphics = SceneManager::inst->graphicConfig;
  Window::frameRate = graphics.targetFramerate;
  Window::verticalSync(graphics.isVSync);
}
