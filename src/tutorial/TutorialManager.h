#pragma once
#include "net/messages/Inventory.h"
#include "tutorial/TutorialState.h"

enum class UIManagerKind : int32_t;

/// Leads new players through the game: by a chain of lessons that everybody goes through, one field after the other,
/// and by short ones when a screen is opened for the first time.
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
  /// How far new players come; reported once each, and only upwards.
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

  // --- what others ask
  static bool enable() { return scenario() != Scenario::None; }  ///< a lesson runs
  static Scenario scenario() { return inst ? inst->state : Scenario::None; }
  static bool IsClear(TutorialID id);
  static bool isDoneCompel() { return IsClear(TutorialID::ClearTutorial); }  ///< what every player has to go through
  static bool IsInTutorialMap(int32_t mapNo);
  static bool isInTutorialMap();
  /// There the tutorial plays the server.
  static bool isInPacketBlockMap();
  static bool isSPSkillStop() { return spSkillStop; }  ///< skills that cost SP have to wait
  static void isSPSkillStop(bool value) { spSkillStop = value; }
  static inline TrapStopState trapStopState{};
  static inline bool isStopInteractProgress = false;
  static inline bool firstLoginAfterDoneCompel = false;
  static inline bool hasUpgradeWeaponItem = false;  ///< the player owns what an upgrade takes
  /// The item that the running lesson is about.
  static bool IsKeyItem(const InventoryListResponsePacket::Bag& item);
  /// Music and ambient sound of the running chapter, if it has its own.
  std::pair<std::string, std::string> specialBgmName() const;
  static void SendKPI(KPIProgress step);
  /// What an upgrade takes.
  static const std::vector<int32_t>& UpgradeRequireItemNos() { return inst->upgradeRequireItemNos; }
  /// From now on it counts as done, whatever the server will say later.
  static void AddClear(TutorialID id) { clearIds.insert(static_cast<int32_t>(id)); }

  // --- lessons
  /// From its first chapter. Nothing while another one runs.
  static void StartScenario(Scenario scenario);
  /// False when it isn't its time.
  bool TryStartScenario(Scenario scenario);
  /// Asks whether the player wants to go without the first lesson.
  static Task SkipConfirm();
  /// The same for all that every player goes through, and for the short ones.
  static Task SkipAllConfirm(bool compel, bool optional);
  /// Takes down everything that lessons have put over the game.
  static void ClearOverlays();
  /// The field where players live after the tutorial.
  static int32_t HomeAfterTutorial();

  /// Puts the maps and the music of the first lessons into the download cache.
  static Task LoadTutorialResource2();

  // --- called by the way into a field
  /// Chooses the lesson. False when the server doesn't tell which ones are done.
  TaskOf<bool> OnLogin(int32_t fieldNo, int32_t characterNo);
  void OnLogout();
  void StartCompelScenario() { StartState(); }
  void StartOptionalScenario();
  Task FirstLoginAfterFinishTask();

  TutorialManager();
  void OnCreated() override;
  void OnUpdate() override;

 private:
  using Chapters = std::vector<std::unique_ptr<TutorialChapterState>>;
  Chapters& chapters() { return scenarios[static_cast<size_t>(state)]; }
  void BuildScenarios();
  void SetState(Scenario scenario, int32_t keyNo, int32_t characterNo);
  void StartState();
  void StartState(int32_t index);
  void ResetState();
  static TaskOf<bool> AskToSkip();
  Task ClearAll(Scenario first, Scenario last);
  void OnCreateMenu(UIManagerKind kind);

  // --- the session's traffic
  void InstallHooks();
  AnyRequest SendPacketModify(const AnyRequest& request);
  PacketPtr ReceivePacketModify(int32_t packetType, const PacketPtr& packet);
  AnyRequest ExtraSendPacket();
  TutorialPacket ExtraReceivePacket();

  static inline std::set<int32_t> clearIds{static_cast<int32_t>(TutorialID::ClearTutorial)};  // until the server tells
  static inline bool spSkillStop = false;
  Scenario state{};
  TutorialGlobalState globalState;
  std::array<Chapters, static_cast<size_t>(Scenario::MAX)> scenarios;
  TutorialChapterState* currentChapter = nullptr;
  std::string progressPrefsKey;  // empty for lessons that always begin anew
  int32_t progress = 0;
  std::vector<int32_t> upgradeRequireItemNos;
  int32_t upgradeItemNo = 0;
  std::deque<TutorialPacket> extraReceivePacketQueue;
  double nextMoveSendTime = 0;
};
