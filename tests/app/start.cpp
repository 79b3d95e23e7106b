#include "Screens.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "app/SceneStart.h"
#include "app/TitleWindow.h"
#include "app/UnattendedPlayer.h"
#include "core/CommonUtilBase.h"
#include "field/PlayerController.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "net/NetManager.h"
#include "platform/Platform.h"
#include "settings/LocalRecords.h"
#include "shop/AgeConfirmationDialog.h"
#include "shop/PaidShopController.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/CountInput.h"

namespace {

struct app_start : PlatformTest {
  std::optional<Screens> screens;  // drawing takes long
  Hand hand{[this] { loop.Frame(); }};

  app_start() {
    if (std::getenv("PICTURES")) screens.emplace();
    localworld::DataSet().Pack(Configuration::DataFolder() / "data/dat.zip");
    localworld::ServeArchives(web, Configuration::DataFolder() / "data");
    localworld::ServeBundles(web);
    ServerInfo::currentServerInfo->port = game.port();
    Scenes::Load(RegisterStartScenes());
  }
  static TitleWindow* Title() { return CanvasManager::instance().object().GetBelow<TitleWindow>(); }
  void Picture(const std::string& name, double after = 1.2) {
    if (screens) screens->Picture(name, after);
  }
  /// Presses what is offered, or only what dialogs offer, twice a second, until it is so.
  bool PlayUntil(const Function<bool()>& reached, bool onlyDialogs = false) {
    for (double end = frameClock.realTime + 120; !reached() && frameClock.realTime < end;) {
      UIPanel* panel = CanvasManager::instance().focusedUIPanel();
      if (panel && (!onlyDialogs || dynamic_cast<DialogBase*>(panel))) UnattendedPlayer::Act(hand, *panel);
      hand.WaitUntil(reached, 0.5);
    }
    return reached();
  }
};

TEST_F(app_start, LeadsThroughTheTermsAndTheTitleIntoTheGame) {
  loop.RunUntil([] { return GameLogoScene::Instance && GameLogoScene::Instance->LoadingWindow; });
  Picture("loading", 0.5);
  loop.RunUntil([] { return CanvasManager::instance().object().GetBelow<YesNoDialog>() != nullptr; });
  Picture("terms");
  ASSERT_TRUE(PlayUntil([] { return Title() != nullptr; }));
  EXPECT_EQ(ApplicationConfig::consentTermsVersion(), 1);
  EXPECT_EQ(account().web.termsVersion, 1);
  EXPECT_FALSE(AccountInfo::inst().token.empty());
  loop.RunUntil([&] { return !CommonUtilBase::ExistConnectDialog() && !IsSignedIn(); });
  Picture("title");
  hand.Tap("menuButton");
  hand.Wait(0.5);
  Picture("title-menu");
  hand.Tap("menuButton");
  ASSERT_TRUE(
      PlayUntil([] { return CanvasManager::instance().object().GetBelow<PlayerNameInputDialog>() != nullptr; }));
  Picture("character-name");
  bool arrived = PlayUntil([] { return IsSettled(); });
  Picture("first-field", 3);
  UIPanel* last = CanvasManager::instance().focusedUIPanel();
  ASSERT_TRUE(arrived) << "it stays at " << (last ? last->object().name() : "the loading");
  ASSERT_EQ(account().characters.size(), 1u);
  EXPECT_EQ(PlayerController::inst->playerName, account().characters[0].info.inCharaName);
}

TEST_F(app_start, GemsAreBoughtForMoney) {
  ASSERT_TRUE(PlayUntil([] { return Title() != nullptr; }));
  loop.RunUntil([] { return !CommonUtilBase::ExistConnectDialog() && !IsSignedIn(); });
  Result([] { return NetManager::inst->StartAuth(); });
  int32_t gems = account().web.paidCoin;
  MainMenuExec::Open(PaidShopController::CreateAndOpenProductId(302, false));
  auto isAsked = [] { return CanvasManager::instance().object().GetBelow<AgeConfirmationDialog>(); };
  ASSERT_TRUE(PlayUntil(isAsked, true));
  isAsked()->object().GetBelow<RichCountInput>()->nowCount(1990);
  ASSERT_TRUE(PlayUntil([&] { return account().web.paidCoin > gems; }, true));
  EXPECT_FALSE(account().web.birthDate.empty()) << "nobody has asked how old the player is";
  EXPECT_TRUE(loop.RunUntil([&] { return GameSystem::inst->gemManager->data.paidGem() == account().web.paidCoin; }));
}

}  // namespace
