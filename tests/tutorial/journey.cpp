#include "Screens.h"
#include "api/Account.h"
#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "battleroyale/SelectableObjectManager.h"
#include "field/MobDropManager.h"
#include "data/tables/SkillData.h"
#include "engine/Camera.h"
#include "engine/KeyValueStore.h"
#include "field/MobManager.h"
#include "field/PlayerController.h"
#include "hud/IMainUI.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "net/Session.h"
#include "resources/ResourceBundleManager.h"
#include "skills/ShortCutManager.h"
#include "skills/SkillControler.h"
#include "skills/TouchButton.h"
#include "skills/TouchStick.h"
#include "tutorial/TutorialGuides.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialTipsDialog.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/talk/PagedMessageWindow.h"

namespace {

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// A new player, who does what the lessons ask for.
struct tutorial_journey : WithData, SessionTest {
  std::optional<Screens> screens;  // drawing the fields takes long
  Ref<PlayerController> player;
  double nextAct = 0;
  size_t waypoint = 0, turn = 0;
  std::vector<Ref<TouchButton>> held;

  tutorial_journey() {
    if (std::getenv("PICTURES")) screens.emplace();
    StringTable::SystemWordingDataLoad();
    RegisterStartScenes();
    player = PlayerController::Create();
    localworld::ServeBundles(web);
    Result(ResourceBundleManager::instance()->Initialize(ServerInfo::currentServerInfo->ResourceServerUrl()));
    server.teaches = true;
  }
  void Begin() {
    SignIn();
    ChrAddRequestPacket wishes{.outName = "Mira", .outJobNo = 1, .faceNo = 1, .setNo = 5, .weaponNo = 1};
    Result(net->StartTask(CommonApi::MakePlayerStart(wishes)));
    auto& character = server.accounts.SignIn("ann").characters.at(0);
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character.info);
    info->SetInfo(character.look);
    net->StartLogin(info, true, true, 0, 0, false, false);
  }
  static int32_t Chapter() { return KeyValueStore::Local().GetInt("TP_1_1001_1"); }
  void Picture(const std::string& name) {
    if (screens) screens->Picture(name, 0.1);
  }

  // --- the player's hands

  static SceneObject* Control(FocusObjectType type) { return CanvasManager::instance().GetTutorialFocusObject(type); }
  void Tap(FocusObjectType type) {
    SceneObject* place = Control(type);
    if (!place || !place->active()) return;
    if (auto* button = place->GetBelow<TouchButton>()) {
      button->PressExec(true);
      held.push_back(button);
    } else if (auto* plain = place->GetBelow<Button>()) {
      plain->Click();
    }
  }
  void Release() {
    loop.Frame();
    for (auto& button : std::exchange(held, {})) {
      if (button) button->PressExec(false);
    }
  }
  void Walk(Vector3 to) {
    auto* stick = CanvasManager::instance().object().GetBelow<TouchStick>();
    if (!stick) return;
    Vector3 way = to - player->object().position();
    way.y = 0;
    stick->stickInputEvent = [way]() -> Vector2 {
      if (way.length() < 0.7f) return {};
      Vector3 forward = Camera::main()->object().forward(), aim = way.normalized();
      forward.y = 0;
      forward = forward.normalized();
      return {aim.x * forward.z - aim.z * forward.x, aim.x * forward.x + aim.z * forward.z};
    };
  }
  /// The nearest monster.
  FieldPlayerController* Prey() const {
    FieldPlayerController* nearest = nullptr;
    auto distance = [this](auto& monster) { return Distance(monster->object().position(), player->object().position()); };
    for (auto& monster : SceneManager::mobManager->spownMonsterList()) {
      if (!monster || monster->isDead) continue;
      if (!nearest || distance(monster) < distance(nearest)) nearest = monster;
    }
    return nearest;
  }

  void Read(UIPanel& panel) {
    if (auto* talk = dynamic_cast<PagedMessageWindow*>(&panel)) return talk->onClickNext()();
    if (dynamic_cast<TutorialTipsDialog*>(&panel)) panel.OnBackKey();
    if (!dynamic_cast<IMainUI*>(&panel)) UnattendedPlayer::Act(panel);
  }
  void Act() {
    if (frameClock.realTime < nextAct) return;
    nextAct = frameClock.realTime + 0.25;
    Release();
    if (UIPanel* panel = CanvasManager::instance().focusedUIPanel()) Read(*panel);
    Tap(FocusObjectType::MainUI_ArcanaUnpicked);
    if (SceneManager::invalidInput || SceneManager::invalidGamePlay()) return;
    if (auto* prey = Prey()) return Fight(*prey);
    static const std::map<int32_t, std::vector<Vector3>> ways = {
        {4, {{66, 0, 12}, {66, 0, 22}}},    {5, {{71, 0, 22}, {77, 0, 20.5f}}}, {6, {{80, 0, 22}, {87, 0, 22}}},
        {7, {{87, 0, 23}, {87, 0, 18}}},    {8, {{92, 0, 8}, {92, 0, 0}}},      {9, {{91, 0, -18}}},
        {10, {{91, 0, -18}, {91, 0, -27}}}};
    auto way = ways.find(Chapter());
    if (way == ways.end()) return;
    Vector3 to = way->second[waypoint % way->second.size()];
    Walk(to);
    bool opensThings = Chapter() == 5 || Chapter() == 7 || Chapter() == 10;
    if (opensThings && SceneManager::selectableObjectManager->selectObject()) {
      Walk(player->object().position());  // stands still
      loop.Run(0.2);
      SceneManager::selectableObjectManager->Action();
      nextAct = frameClock.realTime + 3;
    } else if (Distance(to, player->object().position()) < 1.2f) {
      ++waypoint;
    }
    if (Chapter() == 5) Tap(FocusObjectType::MainUI_Potion1);
  }
  void Fight(FieldPlayerController& prey) {
    Walk(prey.object().position());
    if (Distance(player->object().position(), prey.object().position()) > 2) return;
    using enum FocusObjectType;
    if (Chapter() == 3 && player->playerStatus.sp > 0) {  // takes a moment
      nextAct += 4;
      return Tap(MainUI_Skill1), Release();
    }
    Tap(std::array{MainUI_Attack, MainUI_Attack, MainUI_Skill1, MainUI_Skill2, MainUI_Skill3}[++turn % 5]);
  }
};

TEST_F(tutorial_journey, ANewPlayerLearnsToFight) {
  Begin();
  constexpr int32_t road = 20100, home = 20101;
  ASSERT_TRUE(loop.RunUntil([&] { return net->fieldNo == road && !net->isLoginWorking; }, 100));
  int32_t chapter = -1;
  double since = 0;
  auto learns = [&] {
    Act();
    if (std::exchange(chapter, Chapter()) != Chapter()) {
      printf("%.0f: chapter %d\n", frameClock.realTime, Chapter());
      since = frameClock.realTime;
    }
    return net->fieldNo == home || frameClock.realTime > since + 90;
  };
  size_t lying = 0;
  for (int i = 0; !learns(); ++i) {
    loop.Frame();
    if (getenv("TELL") && std::exchange(lying, SceneManager::mobDropManager->objectList().size()) != lying) printf("%.2f drops %zu\n", frameClock.realTime, lying);
    if (getenv("TELL") && i % 600 == 0) {
      auto at = player->object().position();
      UIPanel* panel = CanvasManager::instance().focusedUIPanel();
      printf("%.0f at %.1f %.1f panel %s input %d %d mobs", frameClock.realTime, at.x, at.z, panel ? panel->object().name().c_str() : "-", SceneManager::invalidInput, SceneManager::invalidGamePlay());
      for (auto& m : SceneManager::mobManager->spownMonsterList()) if (m) printf(" %d:%.1f,%.1f/%d%s", int(m->seatId), m->object().position().x, m->object().position().z, m->stHpRate, m->isDead ? "dead" : "");
      if (auto* talk = dynamic_cast<PagedMessageWindow*>(panel)) printf(" \"%s\"", talk->messageText->text().c_str());
      auto* using_ = player->UsingSkillElement();
      printf(" state %d skill %s", player->skillContoroler->isAttacking() + 2 * player->skillContoroler->isInvoking(), using_ ? using_->skill_id.c_str() : "-");
      auto* chosen = EventSystem::current().selected();
      auto stick = TouchButtonManager::GetAnalogData(0);
      if (auto* o = SceneManager::selectableObjectManager->selectObject()) printf(" select %d at %.1f %.1f", int(o->selectableType()), o->position().x, o->position().z);
      for (auto& o : SceneManager::battleRoyalObjectManager->objectList) if (o && o->uid > 9900) printf(" {%d s%d %d}", o->uid, int(o->status()), o->isIntaracting);
      printf(" drops %zu", SceneManager::mobDropManager->objectList().size());
      if (Chapter() == 3) {
        auto& c = *ShortCutManager::m_inst->shortcutControllers()[0];
        auto& k = c.skillInstance;
        printf(" sp %d slot %d notuse %d learned %d ready %d [%d %d %d %d]", player->playerStatus.sp, k ? k->skillItemNo : 0, c.notUseButton, k ? k->isLearned : 0, k ? k->IsReadyInput() : 0, k->SkillUsedWeaponCheck(), k->SkillUsedKnockbackCheck(), k->SkillUsedTutorialStopCheck(), k->SkillUsedCheck());
      }
      if (auto* m = CanvasManager::instance().object().GetBelow<TutorialMissionPanel>(Inactive::Include)) {
        for (auto* l : m->object().GetAllBelow<Label>(Inactive::Include)) printf(" [%s %d]", l->text().c_str(), l->object().active());
        auto a = m->object().rect()->area(); printf("%g %g %g %g", a.x, a.y, a.width, a.height);
      }
      printf("\n");
    }
    if (screens && i % 180 == 0) Picture(fmt::format("road_{:02}_{:04}", Chapter(), i / 60));
  }
  auto at = player->object().position();
  UIPanel* panel = CanvasManager::instance().focusedUIPanel();
  printf("at %g %g %g panel %s input %d %d\n", at.x, at.y, at.z, panel ? panel->object().name().c_str() : "-", SceneManager::invalidInput, SceneManager::invalidGamePlay());
  EXPECT_EQ(net->fieldNo, home);
}

}  // namespace
