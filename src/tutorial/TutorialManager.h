#pragma once
#include "net/messages/Inventory.h"

/// Leads new players through the game.
class TutorialManager : public Component {
 public:
  enum class Scenario : int32_t {
    None,
    BasicAction,
    HomeArriveEquip,
    FirstDungeonLose,
    HomeUpgradeEquip,
    AfterLoginBonus,
    DungeonResult,
    Decompose,
    CharmEquip,
    CharmEvolution,
    RandomStatusRelottery,
    DailyBonus,
    MAX
  };
  /// What the server knows as completed.
  enum class TutorialID : int32_t {
    BasicAction = 1001,
    ArriveHome,
    FirstDungeon,
    ClearTutorial,
    FirstDungeonItem = 2001,
    CharmEquip,
    CharmEvolutionClear,
    DecomposeClear = 2005,
    RandomStatusRelotteryClear,
    DailyBonusClear
  };
  /// How far new players come; reported once each.
  enum class KPIProgress : int32_t {
    None,
    IntroConvStart,
    IntroConvEnd,
    InGameSkill,
    InGameArcana,
    InGameSP,
    InGameNextFloor1,
    InGameTrap,
    InGameNextFloor2,
    InGameInteract,
    InGameNextFloor3,
    InGameNextFloor4,
    InGameEscape,
    InGameAppraisal,
    OutGameStart,
    OutGameTapEquipMenu,
    OutGameEndEquip,
    OutGameGoLobby,
    OutGameReachLobby,
    OutGameGoTutorialDungeon,
    ReachTutorialDungeon,
    TutorialDungeonReady,
    TutorialDungeonEscaped,
    TutorialDungeonAppraisal,
    OutGameBackLobby,
    OutGameBackHome,
    OutGameTapBlackSmith,
    OutGameEndUpgrade,
    OutGameEndReEquip,
    ReceiveLoginBonus,
    MAX
  };
  /// How far a falling rock may go.
  enum class TrapStopState : int32_t { None, Omen, Attack };

  static inline Ref<TutorialManager> inst;
  static bool enable() { return false; }
  static bool isDoneCompel() { return true; }  ///< what every player has to go through
  static bool IsClear(TutorialID) { return true; }
  static bool isInTutorialMap() { return false; }
  static bool isSPSkillStop() { return false; }  ///< skills that cost SP have to wait
  static bool isInPacketBlockMap() { return false; }  ///< there the tutorial plays the server
  static void SendKPI(KPIProgress) { NotBuilt("the steps of new players"); }
  static Scenario scenario() { return {}; }
  static void StartScenario(Scenario) { NotBuilt("tutorials"); }
  static inline TrapStopState trapStopState{};
  static inline bool isStopInteractProgress = false;
  /// The item that the running lesson is about.
  static bool IsKeyItem(const InventoryListResponsePacket::Bag&) {
    NotBuilt("the items of lessons");
    return false;
  }

  static inline bool firstLoginAfterDoneCompel = false;

  Task OnLogin(int32_t /*fieldNo*/, int32_t /*characterNo*/) { return NotBuilt("the tutorial"), Task(); }
  void OnLogout() {}
  void StartCompelScenario() {}
  void StartOptionalScenario() {}
  Task FirstLoginAfterFinishTask() { return {}; }
  /// Music and ambient sound of the running chapter, if it has its own.
  std::pair<std::string, std::string> specialBgmName() const { return {}; }

  void OnCreated() override { inst = this; }
};
