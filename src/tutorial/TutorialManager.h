#pragma once

/// Leads new players through the game.
class TutorialManager : public Component {
 public:
  /// How far a new player has come, for the operators.
  enum class KPIProgress : int32_t {
    // clang-format off
    None, IntroConvStart, IntroConvEnd, InGameSkill, InGameArcana, InGameSP, InGameNextFloor1, InGameTrap,
    InGameNextFloor2, InGameInteract, InGameNextFloor3, InGameNextFloor4, InGameEscape, InGameAppraisal, OutGameStart,
    OutGameTapEquipMenu, OutGameEndEquip, OutGameGoLobby, OutGameReachLobby, OutGameGoTutorialDungeon,
    ReachTutorialDungeon, TutorialDungeonReady, TutorialDungeonEscaped, TutorialDungeonAppraisal, OutGameBackLobby,
    OutGameBackHome, OutGameTapBlackSmith, OutGameEndUpgrade, OutGameEndReEquip, ReceiveLoginBonus, MAX
    // clang-format on
  };
  static bool enable() { return false; }
  static bool isInTutorialMap() { return false; }
  /// The part that nobody can skip is over.
  static bool isDoneCompel() { return true; }
  static inline bool firstLoginAfterDoneCompel = false;

  Task OnLogin(int32_t /*fieldNo*/, int32_t /*characterNo*/) { return NotBuilt("the tutorial"), Task(); }
  void OnLogout() {}
  void StartCompelScenario() {}
  void StartOptionalScenario() {}
  Task FirstLoginAfterFinishTask() { return {}; }
  void SendKPI(KPIProgress) {}
  /// Music and ambient sound of the running chapter, if it has its own.
  std::pair<std::string, std::string> specialBgmName() const { return {}; }
};
