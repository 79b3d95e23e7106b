#pragma once
#include "core/StringTable.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Combat.h"
#include "tutorial/TutorialState.h"

struct AttackCollisionElement;
struct MonsterElement;
struct PvPvEBattleRoyalObjectElement;
struct SkillElement;

// What stands in the first match, and what the player has to do with it.

// --- monsters

/// Plays the server for one monster that stands there.
class SpawnMobState : public PacketState {
 public:
  SpawnMobState(SeatNo seatNo, int32_t mobNo, int32_t maxHp, Vector3 startPos, float startAngle);
  void OnStart() override;
  void OnUpdate() override;
  void OnSendPacket(const AnyRequest& request) override;

 protected:
  void SendMobSpawn();
  const int32_t maxHp;
  const Vector3 startPos;
  int32_t hp = maxHp;
  Vector3 pos = startPos;

 private:
  int32_t hpPer() const { return hp ? std::max(hp * 100 / maxHp, 1) : 0; }
  void OnHit(const AttackCollisionElement& area);
  void SendMobMove();
  const SeatNo seatNo;
  const MonsterElement* monsterElement;
  const float angle;
  double nextExistSendTime = 0;
};

/// The player has to defeat it.
class DefeatMobState : public SpawnMobState {
 public:
  using SpawnMobState::SpawnMobState;
  void OnUpdate() override;
};

/// Comes back each time. It holds up nothing.
class RepeatSpawnMobState : public SpawnMobState {
 public:
  using SpawnMobState::SpawnMobState;
  void OnStart() override;
  void OnUpdate() override;

 private:
  static constexpr float respawnInterval = 3;
  float deadTimer = 0;
};

struct DeleteMobState : ActionState {
  DeleteMobState();
};

// --- things

/// Plays the server for one thing that can be opened, broken or taken.
class SpawnInteractObjectState : public PacketState, public IMarkerPos {
 public:
  /// `finishImmediate`: it stays, but holds up nothing.
  SpawnInteractObjectState(int32_t uid, int32_t masterId, Vector3 pos, float angleY, bool finishImmediate = false);
  std::optional<Vector3> markerPos() const override;
  void ChangeStatus(PvPvEBattleRoyalObjectStatus value);
  void OnStart() override;
  void OnUpdate() override;
  void OnSendPacket(const AnyRequest& request) override;

 private:
  void OnInteract();
  void DropItems();
  void OnPick(int32_t dropId);
  const PvPvEBattleRoyalObjectElement* element;
  const int32_t objUid;
  const Vector3 objPos;
  const float objAngleY;
  PvPvEBattleRoyalObjectStatus status{};
  std::vector<DropItemData> dropDatas;
};

/// Between the rooms.
class DoorsState : public ParallelState {
 public:
  static constexpr std::array<Vector3, 3> positions = {Vector3{66, 0, 12}, {80, 0, 22}, {92, 0, 8}};
  DoorsState();
  /// So many are open, the others closed.
  void Open(size_t count);
};

/// The way out.
class PortalState : public ParallelState {
 public:
  static constexpr int32_t portalID = 9921;
  static constexpr Vector3 portalPos{91, 0, -27};
  PortalState();
  void SetVisible(bool visible, bool interactive);
  std::shared_ptr<SpawnInteractObjectState> GetState() const {
    return std::static_pointer_cast<SpawnInteractObjectState>(coStates[0]);
  }
};

// --- places

struct TutorialRoom {
  Vector3 initPos;
  float initAngle;
};
constexpr std::array<TutorialRoom, 5> tutorialRooms = {
    {{{60, 0, 0}, 90}, {{66, 0, 22}, 0}, {{87, 0, 22}, 90}, {{92, 0, 0}, 0}, {{91, 0, -18}, 180}}};

/// Puts the player into a room, who may be there already.
struct InitPlayerPosState : ActionState {
  explicit InitPlayerPosState(TutorialRoom room);
};

/// Brings the player back who walks too far away.
class ObservePlayerPosState : public ITutorialState {
 public:
  static constexpr float DefaultRange = 15;
  Vector3 origin;
  float range = DefaultRange;
  void OnUpdate() override;
};

struct WalkNearState : WaitUntilState {
  WalkNearState(Vector3 destination, float range);
};

// --- missions

/// To hit something with skills of a kind. It ends when the last one's motion does.
class SkillUseMissionState : public ITutorialState, public IProgress {
 public:
  using Kind = Function<bool(const SkillElement&)>;
  SkillUseMissionState(TextKey task, int32_t times, Kind counts)
      : task(task), times(times), counts(std::move(counts)) {}
  std::string taskName() const override { return Say(task); }
  int32_t current() const override { return done; }
  int32_t max() const override { return times; }
  void OnSendPacket(const AnyRequest& request) override;
  void OnUpdate() override;

 private:
  TextKey task;
  int32_t times, done = 0;
  Kind counts;
  double willFinishTime = 0;
};

/// To do what sends such a request.
template <class T>
class RequestMissionState : public ITutorialState, public IProgress {
 public:
  RequestMissionState(TextKey task, Function<bool(const T&)> counts) : task(task), counts(std::move(counts)) {}
  std::string taskName() const override { return Say(task); }
  int32_t current() const override { return isFinish(); }
  int32_t max() const override { return 1; }
  void OnSendPacket(const AnyRequest& request) override {
    auto* message = RequestOf<T>(request);
    if (message && counts(*message)) isFinish(true);
  }

 private:
  TextKey task;
  Function<bool(const T&)> counts;
};

/// To take all that these things hold. Things that hold nothing need only be opened.
class DropItemPickState : public ITutorialState, public IProgress, public IMarkerPos {
 public:
  DropItemPickState(TextKey task, std::vector<int32_t> objects, Vector3 pos);
  std::string taskName() const override { return Say(task); }
  int32_t current() const override;
  int32_t max() const override;
  bool isFinish() const override { return current() >= max(); }
  std::optional<Vector3> markerPos() const override;
  void OnSendPacket(const AnyRequest& request) override;

 private:
  struct Target {
    int32_t uid, items, picked;
    int32_t max() const { return std::max(items, 1); }
  };
  TextKey task;
  std::vector<Target> targets;
  Vector3 pos;
};
