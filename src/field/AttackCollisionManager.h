#pragma once
#include "settings/GraphicConfig.h"
#include "types/SeatNo.h"
#include "types/TeamType.h"

class AttackCollisionInstance;
class EffectController;
class FieldPlayerController;
struct AttackCollisionElement;
struct AttackCollisionGroupElement;
struct Cylinder;
struct EffectElement;
struct SkillElement;

/// What a skill's use gives to its volumes.
struct AttackCollisionParam {
  int32_t trap_uid = 0;  ///< 0 for skills
  const SkillElement* skill = nullptr;
  std::vector<const AttackCollisionGroupElement*> grpEles;
  std::vector<const AttackCollisionElement*> colEles;  ///< one for each of the group
  double startTime = 0;                                ///< of the skill, in real time
  TeamType owner_teamType{};
  SeatNo owner_seatId;
  Ref<FieldPlayerController> owner_opt;  ///< none for traps
  Ref<FieldPlayerController> targetPlayer;
  Vector3 targetLandPos;
  bool isPosTarget = false;  ///< it aims at a place
  float currentSpeed = 1;
  std::optional<Vector3> startOwnerPos;
  Vector3 startOwnerAngles;
  bool enableRangeRate = false;
  std::string effectFooter;
};

/// The volumes of one use of a skill. They share whom they have hit.
class AttackCollisionGroupInstance : public AttackCollisionParam {
 public:
  static std::unique_ptr<AttackCollisionGroupInstance> Create(AttackCollisionParam param);
  ~AttackCollisionGroupInstance();
  /// Moves the volumes and looks whom they hit.
  void Update();
  /// Only moves them.
  void UpdateOnly();
  void DisposeReserved();
  bool IsDestroyed() const { return isDestroyed; }
  void Dispose();
  /// Others' hits only show near the player.
  static bool IsHitEffectCreate(const FieldPlayerController& target, Vector3 hitPosition);

  bool isAlly = false;
  GraphicConfig::QualityType quality{};
  float shapeRate = 1, rangeRate = 1;
  std::optional<Vector3> startTargetPlPos;

 private:
  struct HitInfo {
    Ref<FieldPlayerController> player;
    int32_t hitCount = 0;
    double hitLastTime = 0;
  };
  struct Hit;
  explicit AttackCollisionGroupInstance(AttackCollisionParam param);
  void TakeOwnerPlace();
  void InitStartPos();
  bool IsHarmless(const AttackCollisionElement& area) const;
  void Judge(AttackCollisionInstance& volume);
  void ShowHit(const AttackCollisionInstance& volume, const Hit& hit);
  void Report(const AttackCollisionInstance& volume, const Hit& hit);
  static float AttackShake(const AttackCollisionInstance& volume, const Hit& hit);
  static void Shake(float level);

  std::vector<std::unique_ptr<AttackCollisionInstance>> atkColInsts;
  std::vector<bool> isInvokedAtkCols;  // or never will be
  std::vector<HitInfo> hitHistry;
  bool reserverDestroy = false, isDestroyed = false, judging = false;
};

/// One volume: it begins, moves, hits for a while and ends.
class AttackCollisionInstance {
 public:
  struct AttackHitResult {
    FieldPlayerController* player;
    Vector3 hitPos;
    float damageRate;  ///< 0 in the middle of the volume, 1 at its edge
    int32_t partsID;
  };
  AttackCollisionInstance(const AttackCollisionGroupInstance& group, size_t index, double invokeStartTime);
  ~AttackCollisionInstance();
  void Update(bool looksForHits);
  std::vector<AttackHitResult> GetHitList() const;
  bool IsDestroyed() const { return isDestroyed; }

  void Dispose();

  const AttackCollisionGroupInstance& commonParam;
  const AttackCollisionGroupElement& atkColGroup;
  const AttackCollisionElement& atkCol;
  const EffectElement* hitEff;
  Vector3 position, angles;
  double judgeStartTime, judgeEndTime;

 private:
  std::optional<AttackHitResult> checkHitTest(FieldPlayerController& character) const;
  bool Touches(const Cylinder& body) const;
  void InitPos();
  void CreateEffect(float startTime);
  void ShowEffect(bool turned);
  void ClientProcess() const;
  bool Move(float dt);
  void Follow(const SceneObject& object);
  void Home(float dt);
  void StopAtWall(Vector3 from);
  double existEndTime, dispStartTime, dispEndTime, lastUpdateTime;
  Vector3 moveDirection;
  bool isPosTarget, existJudge = false, judged = false, isDestroyed = false, updated = false;
  Ref<EffectController> effObj;
};

/// The volumes in which a character's skills hit, or those of the field's traps.
class AttackCollisionManager {
 public:
  AttackCollisionManager();
  void AddAttackCollisionGroup(std::unique_ptr<AttackCollisionGroupInstance> group);
  void Update();
  void Dispose();
  /// Ends what has not begun to hit.
  void DisposeReserved();
  /// Attacker (or null) and the one who was hit.
  static inline Event<FieldPlayerController*, FieldPlayerController*> onHitEvent;

 private:
  static int32_t updateIntervalFrame();
  std::vector<std::unique_ptr<AttackCollisionGroupInstance>> collisionGroupList;
  const int32_t createNo;  // spreads the work of all managers over the frames
};
