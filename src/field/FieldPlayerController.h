#pragma once
#include <deque>

#include "core/HitShapes.h"
#include "data/tables/AttackCollisionData.h"
#include "field/SummonMobInfo.h"
#include "settings/GraphicConfig.h"
#include "types/AvatarDisplay.h"
#include "types/DateTime.h"
#include "types/ItemRecords.h"
#include "types/PlayerType.h"
#include "types/SeatNo.h"
#include "types/TeamType.h"

namespace engine {
class Animation;
class CharacterController;
class Renderer;
struct Material;
}  // namespace engine
class ArcanaDatas;
class AttackCollisionManager;
struct AvatarObjectInfo;
class EffectController;
class FieldPlayerConditionManager;
class MoveFloor;
class OverheadPanelFPC;
class PvPvEBattleRoyalObjectController;
class SkillControler;
class SoundController;
class StashAvatar;
class StatusEffectData;
enum class ConditionRestrictType : int32_t;
struct AvatarObjectInfo;
struct CharConditionPacket;
struct ChrInfoResponsePacket;
struct EmotionEffectElement;
struct EmotionElement;
struct FieldMonsterStatusElement;
struct LongTimeSkillInfoPacket;
struct MobInfoResponsePacket;
struct MonsterElement;
struct PvPvEBattleRoyalArcanaEffectElement;
struct SkillElement;
struct StandbyPoseElement;
struct SysmotionElement;

/// A character on the field: the local player, another one, a monster or one of the people who live there. The game
/// server tells where it walks and what it does; the character queues that and carries it out, one action a frame.
class FieldPlayerController : public Component {
 public:
  enum class ActionInputType : int32_t {
    NoInput,
    CastSpell,
    AdjustMove,
    InvokeSkill,
    EmotionStart,
    EmotionEnd,
    EmotionCancel
  };
  enum class ActionAnimationType : int32_t {
    None,
    Standby,
    Walk,
    Run,
    JumpBegin,
    Jumping,
    JumpEnd,
    Step,
    Dead,
    DeadDown,
    Damage,
    Blowed,
    Revival
  };
  enum class FixedAvatarType : int32_t { None, Pvp_Player, Pvp_Monster, Transform_Player, Transform_Monster };
  enum class EmotionState : int32_t { None, Motion1, Motion2, Motion3 };  // begins, goes on, ends
  /// What becomes of the volumes in which a stopped skill hits.
  enum class StopSkillType : int32_t { NotDeleteCollision, DeleteCollisionAll, DeleteCollisionReserved };
  enum class DeadEffectState : int32_t { Init, ColorTransition, ChangeMaterial, FadeOut, End };

  static constexpr float playerTall = 2.4f;

  FieldPlayerController();
  ~FieldPlayerController() override;

  // --- who it is
  PlayerType playerType{};
  TeamType teamType{};
  SeatNo seatId;
  SeatNo ownerSeatId;  ///< of the summoner
  int32_t playerNo = 0;
  std::string playerName;
  int32_t guildNo = 0;  ///< 0 without a guild
  std::string guildName;
  DateTime guildJoinedTime;
  SummonMobInfo summonMobInfo;
  bool IsBot = false;  ///< another player whom the server plays
  int32_t avatarRankingRank = 0;
  int32_t characterTitleAdjectiveId = 0, characterTitleNounId = 0;
  int32_t eventstaff_type = 0;  ///< not 0 for people of the staff
  int32_t generalValue = 0;
  bool IsLevelMax = false;
  uint8_t extraElementType = 0;
  int32_t stHpRate = 100;  ///< percent
  bool IsPC() const { return IsOwnPC() || IsOPC(); }
  bool IsOwnPC() const { return playerType == PlayerType::Pc; }
  bool IsOPC() const { return playerType == PlayerType::Opc; }
  bool IsMob() const { return playerType == PlayerType::Mob; }
  bool IsNPC() const { return playerType == PlayerType::Npc; }
  virtual bool isObjNPC() const { return false; }
  virtual bool isPartyMember() const { return partyMember; }
  void isPartyMember(bool value) { partyMember = value; }
  virtual bool isMyPartyLeader() const { return partyLeader; }
  virtual int32_t dungeonLv() const { return m_dungeonLv; }
  virtual void dungeonLv(int32_t value) { m_dungeonLv = value; }
  virtual int32_t inspection() const { return m_inspection; }
  virtual void inspection(int32_t value) { m_inspection = value; }

  // --- as a monster
  const MonsterElement* monster = nullptr;  ///< also of a player who was turned into one
  const FieldMonsterStatusElement* monsterStatus = nullptr;
  uint8_t mobActionType = 0;  ///< a `MonsterElement::ActionType`

  // --- what it owns
  std::unique_ptr<SkillControler> skillContoroler;
  std::unique_ptr<FieldPlayerConditionManager> m_condition_manager;
  std::unique_ptr<AttackCollisionManager> attackCollisionManager;
  std::unique_ptr<StashAvatar> stashAvatar;
  std::unique_ptr<MoveFloor> moveFloor;  ///< null where no floor moves
  Ref<CharacterController> charCtrl;
  Ref<OverheadPanelFPC> overheadPanel;
  virtual StatusEffectData& statusEffectData() { return *m_statusEffectData; }
  virtual ArcanaDatas& arcanaData() { return *m_arcanaData; }

  // --- whether and where it is seen
  bool isRendering = true;
  bool ignore_range_disp = false;  ///< it stays, however far away
  virtual float toPlayerDistSqr() const { return m_toPlayerDistSqr; }
  virtual void toPlayerDistSqr(float value) { m_toPlayerDistSqr = value; }
  virtual bool is_camera_man() const { return false; }
  virtual void is_camera_man(bool) {}
  /// Shows or hides everything below it.
  virtual void RenderChange(bool isRender);
  bool IsModelRender() const;
  virtual bool isTargetable();
  bool IsInScreen();
  /// How near to the camera the point lies on it; nothing when it doesn't.
  std::optional<float> IsHitScreenPosition(Vector2 scPos, float limDist, float adjustRadius);

  // --- actions that the server announced; they wait in a queue
  void SetAdjustMove(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected);
  void SetCastSpell(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected);
  void SetInvokeSkill(Vector3 position, Vector3 target, int32_t skillID, bool tgtPosSelected, Vector3 CameraDirection);
  virtual bool isEmotionStartable() const { return true; }
  virtual void SetEmotionStartFrom(int32_t emotionNo, int32_t emotion_effect_random_value);
  virtual void SetEmotionEndFrom() { EnqueueInputType({ActionInputType::EmotionEnd}); }
  virtual void SetEmotionCancelFrom() { EnqueueInputType({ActionInputType::EmotionCancel}); }
  void ResetInputType() { inputTypeQueue.clear(); }

  // --- movement; rotations are angles in degrees
  struct PlayerConstantData {
    PlayerConstantData();
    float walkSpeed, runSpeed;
  };
  PlayerConstantData ConstantData;
  Vector3 moveDirection;      ///< units a second
  Vector3 forceVelocity;      ///< added for one frame
  double moveCancelTime = 0;  ///< for how long it has been held up
  void SetMoveTo(Vector3 position, Vector3 rotation);
  virtual void SetMoveImmediate(Vector3 position, Vector3 rotation);
  void StartBlowed(Vector3 direction, float distance);
  void StartKnockback(Vector3 direction, float distance);
  void StartKnockbackPos(Vector3 toPos);
  bool blowedEnable() const { return blowed.restTime > 0; }
  bool knockbackEnable() const { return knockback.restTime > 0; }
  /// Back to standing still, whatever it did.
  void StartIdling();
  virtual void DoIdling();
  void UpdateMoveFloorController(bool hasMoveFloor);

  // --- its body
  float tall = playerTall;
  float colisionRadius = 0.5f, colisionHeight = 1;
  /// Where it can be hit.
  const std::vector<Cylinder>& damage_areaS();
  Vector3 GetCenter() const;
  /// A box around all of them, from its feet up: centre and half size, from its position on.
  std::pair<Vector3, Vector3> CalculateHitBounds();
  void ShowDebugHitSphere(bool visible);
  void DestroyDebugHitSphere();

  // --- emotions
  const EmotionElement* emotionEle = nullptr;
  EmotionState emotionState{};
  int32_t emotion_effect_random_value = 0;
  const StandbyPoseElement* standbyPose = nullptr;
  int32_t arenaWinEmotionNo = 0, arenaLoseEmotionNo = 0;
  bool isEmotioning() const { return emotionState != EmotionState::None; }
  bool isEmotionEnding() const { return emotionState == EmotionState::Motion3; }
  bool isLoopEmotioning() const;
  void StartEmotion(const EmotionElement* emotion);
  void EndEmotion();
  /// Ends it at once.
  void EmotionInit();
  void SetArenaResultEmotion(int32_t winNo, int32_t loseNo);
  void SetMobEmotion(int32_t emotionNo);

  // --- what it is busy with
  bool isAnyAction() const { return isAnyActionNotEmotion() || isEmotioning(); }
  bool isAnyActionNotEmotion() const;
  virtual bool isCanInteract() const { return !isDead && !isAnyActionNotEmotion() && !IsMob(); }
  virtual bool isCanItemUse() const { return FieldPlayerController::isCanInteract(); }
  virtual bool isUsingItem() const { return false; }
  virtual float GetInteractSpeed(int32_t) const { return 1; }

  // --- life
  bool isDead = false;
  double lastDeadTime = 0;                     ///< in real time; 0 while it lives
  double heartbeatTime = 0;                    ///< when the server last spoke of it
  static constexpr double leaves = -INFINITY;  ///< as its heartbeat: its manager removes it
  virtual void Kill();
  /// Without a fight: it fades away.
  void KillException();
  void KillOnePunch();
  void ReviveNoEffect(int32_t hpRate);
  virtual void Revive(int32_t hpRate);
  bool isReviving() const { return frameClock.realTime < reviveEndTime; }
  virtual bool isRescuable() const;
  void ResetAliveTime();

  // --- skills
  int32_t equipWeaponItemNo = 0;
  ItemAttributeData itemAttributeData;                                        ///< of that weapon
  std::vector<const PvPvEBattleRoyalArcanaEffectElement*> elementAttributes;  ///< what these make of its skills
  bool isCasting = false;                                                     ///< an item
  void StopSkill(StopSkillType type);
  bool IsAppersSkill() const;
  const SkillElement* UsingSkillElement() const;
  bool IsStepping() const;
  virtual bool HasSkillCost(const SkillElement&) const { return true; }
  virtual bool ConsumeSkillCost(const SkillElement&) { return true; }
  virtual void SetDefaultSkill(int32_t weaponItemNo, const ItemAttributeData& attributeData);
  uint8_t GetEquipWeaponCategory() const;
  void StartCast(bool withEffect, float moveSpeed);
  void EndCast(bool withEffect);
  void SetLogTimeSkill(const LongTimeSkillInfoPacket& packet);
  float attackSpeed() const;
  float castSpeed() const { return attackSpeed(); }
  float defaultAttackMoveSpeed() const { return 1 + buffStatus.defaultAttackMoveSpeed; }
  float rangeRate() const { return 1 + buffStatus.rangeRate; }
  float collisionRate() const { return 1 + buffStatus.collisionRate; }
  int32_t addBulletNum() const { return buffStatus.addBulletNum; }
  float rollInvincibleTimeAdd() const { return buffStatus.rolling_invincibleTimeAdd; }
  float rollingRangeRate() const;

  // --- conditions, and values that the server changes. Rates are added to 1.
  struct StatusInfo {
    float attackSpeed = 0, defaultAttackMoveSpeed = 0, moveSpeed = 0;
    float rangeRate = 0, collisionRate = 0;
    int32_t addBulletNum = 0;
    float rolling_invincibleTimeAdd = 0, rolling_range_rate = 0, rolling_coolTimeAdd = 0;
    float avatar_scaleAdd = 0, vip_chara_scale_add = 0;
    bool hidding = false;
    double hiddingTime = 0;
    float hiddingFullTransparentTime = 0, hiddingHalfTransparentTime = 0;
    int32_t shield_enable = 0;  ///< hits that it still takes
    bool super_armor_enable = false;
    // These only matter to the local player.
    int32_t sp_costAdd = 0;
    float sp_costAdd_rate = 0, coolReductionSpeed = 0;
    float interactSpeed = 0, interactSpeed_Door = 0, interactSpeed_TreasureBox = 0, interactSpeed_ReviveBonus = 0;
    float interactSpeed_TreasureBoxDisappearVersion = 0;
  };
  StatusInfo buffStatus;
  void SetCondition(const CharConditionPacket& packet);
  bool IsCondtion() const;
  bool IsRestrictActionCondition(ConditionRestrictType type) const;
  bool IsRestrictSkill(int32_t skillItemNo) const;
  void InitBuffStatus();
  void SetStatus_attackSpeed(float value);
  void SetStatus_CoolSpeed(float value);
  void SetStatus_RangeRate(float value);
  void SetStatus_CollisionRate(float value);
  void SetStatus_BulletNum(int32_t value);
  void SetStatus_MoveSpeed(float value);
  void SetStatus_AvatarScaleAdd(float value);
  void SetStatus_InteractSpeed(float value);
  void SetStatus_InteractSpeedDoor(float value);
  void SetStatus_InteractSpeedTreasureBox(float value);
  void SetStatus_InteractSpeedReviveBonus(float value);
  void SetStatus_InteractSpeedTreasureBoxDisappearVersion(float value);
  void SetStatus_DefaultAttackSpeed(float value);
  void SetStatus_RollingSpeed(float value);
  void SetStatus_RollingCoolTimeAdd(float value);
  void SetStatus_RollingInvincibleTimeAdd(float value);
  void SetStatus_OneHitKill(float remain);
  void SetStatus_SpCostAdd(int32_t value) { buffStatus.sp_costAdd = value; }
  void SetStatus_SpCostAddRate(float value) { buffStatus.sp_costAdd_rate = value; }
  void SetStatus_VipCharaScaleAdd(float value);
  void SetStatus_hidding(bool on, int32_t tacticalNo);
  void SetStatus_SuperArmor(bool on);
  void SetStatus_Rage(bool on);
  virtual void SetStatus_ShieldEnable(int32_t remainCount);
  /// An icon that tells whether a value was raised or lowered.
  void StatusValueIconSet(BuffIconElement::Target target, float value);
  void BuffIconSet(int32_t buff_index, int32_t status_type, float status_value, float time_sec);

  // --- what protects it
  bool isHiding() const { return buffStatus.hidding; }
  bool IsShield() const { return buffStatus.shield_enable > 0; }
  bool IsSuperArmor() const { return buffStatus.super_armor_enable; }
  virtual void EndHidding();
  virtual void EndShield();
  virtual void EndSuperArmor();
  virtual void EndTransform();
  /// Never cuts a longer time short, unless forced.
  void InvincibleStart(float time, bool isForce);
  void InvincibleStop();
  bool invincible() const { return invincibleEnd.has_value(); }
  virtual void StartHitMotion();

  // --- its model
  struct AvatarInfo {
    AvatarDisplay avaDisp;
    int32_t equipWeaponItemNo = 0;
    ItemAttributeData itemAttributeData;
    GraphicConfig::QualityType gQuality{};
  };
  std::shared_ptr<AvatarObjectInfo> avatarObject;
  FixedAvatarType fixedAvatarType{};
  int32_t transformedId = 0;  ///< the monster that it was turned into
  uint8_t rightAvatarWeaponType = 0;
  int32_t avatarGenerateIndex = 0;
  Ref<Animation> charAnim;
  Ref<SceneObject> viewModelTrans;
  /// Its hips; without a model the character's own object.
  SceneObject& body() const;
  Ref<SceneObject> masterMoveTransform;  ///< the bone that carries skills' own movement
  Ref<SceneObject> rightWeaponTrans, leftWeaponTrans;
  bool isFixedAvatar() const { return fixedAvatarType != FixedAvatarType::None; }
  bool isFixedAvatarPlayer() const;
  bool isFixedAvatarMonster() const;
  bool isMonsterModel() const { return IsMob() || isFixedAvatarMonster(); }
  bool isTransformed() const { return transformedId > 0; }
  /// The look of the model, or null.
  const AvatarDisplay* avatarDisplay() const;
  /// The same, but of the model that is being built, if there is one.
  const AvatarDisplay* UsingAvatarDisplay() const;
  GraphicConfig::QualityType UsingGraphicsQuality() const;
  float avatarScale() const { return 1 + buffStatus.avatar_scaleAdd + buffStatus.vip_chara_scale_add; }
  void SetAvatar(std::shared_ptr<AvatarObjectInfo> new_avatar, GraphicConfig::QualityType gQuality,
                 FixedAvatarType fixedType);
  void SetAvatar(std::shared_ptr<AvatarObjectInfo> new_avatar) {
    SetAvatar(std::move(new_avatar), currentGraphicQuality, FixedAvatarType::None);
  }
  /// Has the model built as soon as no other is.
  void ReserveSetAvatarTask(const AvatarDisplay& inAva, int32_t equipWeaponItemNo,
                            const ItemAttributeData& itemAttributeData, GraphicConfig::QualityType gQuality);
  /// The same for new equipment: face, hair and colours stay as they are being built.
  void OverWriteReserveAvatarTask(AvatarDisplay inAva, int32_t equipWeaponItemNo,
                                  const ItemAttributeData& itemAttributeData, GraphicConfig::QualityType gQuality);
  void UpdateGraphicsQuality(GraphicConfig::QualityType gQuality);
  void UpdateGraphicsQualityByOptionSetting();
  TaskHandle<void> StartSummonerTransform(int32_t transform_id);
  TaskHandle<void> StartSummonerTransform(const MonsterElement* element);
  TaskHandle<void> EndSummonerTransform();
  /// A node of the model, or null.
  SceneObject* getBone(const std::string& bone_name) const;
  /// Learns the nodes of a model anew.
  void allTransforms(SceneObject* root);
  /// Takes over the speed and the body of a monster.
  void SetMonster(const MonsterElement& element);
  /// Paints a monster, or what it wears, in the colours of its record.
  static void SetModelColor(const MonsterElement& element, SceneObject& model);
  void SetMonsterAura(const MonsterElement& element, SceneObject& model);

  // --- its weapons, which it puts away after a while
  bool isSheathe = true;
  bool IsSheathe() const { return isSheathe; }
  void SheatheWeapon(bool isRight);
  void SheatheMotionPlay();
  /// Draws them.
  void SheatheCancel();
  void InitWeaponTrans();
  void WeaponDispChange(bool enable);
  void WeaponTrailDispChange(bool enable);
  void FindWeaponObject();
  SceneObject* rightWeaponObj() const;
  SceneObject* leftWeaponObj() const { return leftWeapon; }

  // --- its motions
  const SysmotionElement* GetSysMotion(ActionAnimationType atype) const;
  std::string GetAnimationName(ActionAnimationType atype) const;
  /// By the clip's name. With `add` a player takes a clip that the model lacks from the store. False without one.
  bool AnimPlayWrapper(const std::string& motionName, bool add = true);
  bool AnimCrossFadeWrapper(const std::string& motionName, float fadeTime, bool add = true);
  void AnimPlayWrapper(const SysmotionElement* ele);
  /// `queueEle` follows when the first has ended.
  void AnimCrossFadeWrapper(const SysmotionElement* ele, float fadeTime = defaultFade,
                            const SysmotionElement* queueEle = nullptr, float queueFadeTime = defaultFade);
  void AnimCrossFadeQueuedWrapper(const SysmotionElement* queueEle, float delay, float queueFadeTime = defaultFade);
  void SetStandbyAnimation();
  void UpdateSysmotionSound();

  // --- how it looks besides
  bool isOnWater = false;
  float hiddingAlpha = 1;
  Ref<SceneObject> ShadowObj;
  Ref<EffectController> PlayingHitEffObj;
  virtual void SetSilhouetteColor();
  virtual void ResetSilhouetteColor();
  void InitShadowObject();
  void ChangeShadowObject();
  /// Places an effect on it.
  virtual void OccurEffect(EffectController* effObj, bool syncPos);
  void ShowUiOperationEffect(bool show);
  void DispWarpEffect(Vector3 from, Vector3 to);
  void SetPickUpEffect();
  /// A line to the object that it guards.
  void SetKeeper(PvPvEBattleRoyalObjectController* obj);
  void UpdateKeeper();

  // --- the panel over its head
  /// The monster has come into the distance at which life bars show, or left it.
  void IsInHpBarViewDist(bool isIn);
  void LifeBarUpdate(bool nameUpdate, bool iconUpdate);
  /// Asks the server for its guild.
  TaskHandle<void> GuildInfoUpdate();
  void UpdateKillCountIcon();
  void UpdateToggleIcon(std::optional<bool> isOn);
  void UpdateHasKeyIcon();
  void UpdateEndBossRanking();

  // --- setting it up
  void InitPC();
  void InitOPC(const AvatarDisplay* inAva, int32_t equipWeaponItemNo, const ItemAttributeData& itemAttributeData,
               const ChrInfoResponsePacket& response, bool ignoreRange);
  void InitOPC(const ChrInfoResponsePacket& response);
  /// False when the monster or its model isn't known.
  bool InitMob(const MobInfoResponsePacket& response, const MonsterElement* inMonster);

  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDestroyed() override;
  static int32_t TargetFrameRate();

 protected:
  static constexpr float defaultFade = 0.3f;
  struct ReserveSkillInfo {
    ActionInputType actionType{};
    Vector3 position;  ///< where it stood
    Vector3 target;
    int32_t skillID = 0;
    bool tgtPosSelected = false;
    Vector3 CameraDirection;
  };

  // --- each frame
  void UpdateCommonTask();
  /// Its model, and what hangs on it.
  void UpdateModel();
  virtual void UpdateEmotion();
  virtual void DoWalking();
  virtual void DoSkillWalking();
  bool PlayHelplessMotion();
  void Face(Vector3 direction);
  void StayHere();
  /// Whether others stand in its way is only asked every second frame, of every second character.
  virtual bool isCalcGround();
  virtual bool enableCharacterControllerMove() const;
  /// Stops a movement at enemies; true when it did.
  virtual bool AdjustVelocity(Vector3& vel);
  bool AdjustVelocity_PC(Vector3& vel);
  bool IgnoresOthers() const;
  void SetSheatheCount(double startTime) { sheatheCountStartTime = startTime; }
  void SheatheCountCancel();
  virtual Task StartSummonerTransformTask(const MonsterElement* element);
  virtual Task EndSummonerTransformTask();
  virtual void PlaySysmotionSound(const SysmotionElement* ele, float delay);
  void StopSysmotionSound();
  /// For a sound that is loaded: it is only kept while its motion still plays.
  Function<void(SoundController*)> TakeSysmotionSound(const SysmotionElement* ele);
  void BeginDeath();
  void PlayDeath();
  void UpdateShadowPosition(float inY);
  void SetShieldEffectCount(int32_t remainCount);
  int32_t shieldEffectCount() const { return static_cast<int32_t>(ShieldEffObjs.size()); }
  EffectController* MakeEffect(const std::string& effectId, float stayTime);
  static void RemoveEffect(Ref<EffectController>& effect);
  float ClipLength(const std::string& motionName) const;

  GraphicConfig::QualityType currentGraphicQuality{};
  Ref<Renderer> viewModelRenderer;
  Vector3 moveToPos, moveEndRot;
  bool moveToPosFinished = true;
  float walkSpeed = 2, runSpeed = 4.5f;
  std::optional<float> groundPosY;  ///< known until it is placed anew

  // --- weapons being put away; times are real seconds
  std::optional<double> sheatheCountStartTime;
  bool isSheathMotion = false;
  bool isRightWeaponsheathe = false, isLeftWeaponsheathe = false;
  double sheatheStartTime = 0;
  float sheatheRightWeaponHideTime = 0.4f, sheatheLeftWeaponHideTime = 0.4f, sheatheMotionLength = 0.8f;

  Ref<EffectController> m_emotion_effect;
  const SysmotionElement* soundPlayingSysmotion = nullptr;
  Ref<SoundController> sysmotionSound;
  double emotionEndTime = 0;

 private:
  /// A push with a fixed course: at full speed, then braking.
  struct Push {
    float restTime = 0;
    Vector3 velocity;
    void Start(Vector3 direction, float distance, float leastTime);
    Vector3 Advance();
  };

  void EnqueueInputType(ReserveSkillInfo input);
  void ExecuteInput(const ReserveSkillInfo& input);
  void ExecuteSkillInput(const ReserveSkillInfo& input);
  bool SkipsFrame();
  void UpdateActions();
  void UpdateAnimationEnable();
  void UpdateDead();
  void UpdateDeadEffect();
  void UpdatePartyMark();

  void Move();
  float GroundHeight();
  bool HitCheck(FieldPlayerController& tgtObj, Vector3& vel);
  bool IsObstacle(const FieldPlayerController* other) const;

  const SysmotionElement* EmotionMotion(const std::string& motionType) const;
  Task StartEmotionInternal(const EmotionElement* emotion);
  Task LoadEmotion(const EmotionElement* emotion, const EmotionEffectElement* effect);
  void PlayEmotion(const SysmotionElement* motion);
  void SitDown(const EmotionElement& emotion);
  Task ShowEmotionEffect(const EmotionEffectElement* element, int32_t emotionNo);
  void EmotionEffectInit();
  void StartMimesisEmotion(int32_t emotionNo);
  void OnEndMimesisEmotion();

  const AvatarInfo* NextAvatar() const;
  std::pair<std::string, float> PlayingMotion() const;
  void BindModel(SceneObject& model);
  void ApplyAvatarScale();
  void FindOrCreateMasterBone();
  void ShowTemporaryModel(const AvatarDisplay& look);
  void UpdateSetAvatarTask();
  Task SetAvatarTask();

  void UpdateSheathe();
  void FinishSheathe();
  void Hang(bool isRight, SceneObject* bone, Vector3 position, Vector3 rotation);

  void SetStatus(float& status, float value, BuffIconElement::Target icon);
  void UpdateShieldEffect();
  float HiddingAlpha();
  void LateUpdateAlpha(float alpha);
  std::optional<Color> SilhouetteColor() const;
  void ShowSilhouette(std::optional<Color> color);
  std::optional<Vector3> GetWaterHeight() const;
  void UpdateWaterEffect(float groundY);
  bool IsFastInWater();
  void Splash(Vector3 place);
  bool AddClip(const std::string& motionName, bool add);

  std::unique_ptr<StatusEffectData> m_statusEffectData;
  std::unique_ptr<ArcanaDatas> m_arcanaData;
  bool partyMember = false, partyLeader = false;
  int32_t m_dungeonLv = 0, m_inspection = 0;
  float m_toPlayerDistSqr = 0;

  std::deque<ReserveSkillInfo> inputTypeQueue;
  int32_t emotionID = 0;
  bool m_isMimesisEndCall = false;
  int32_t updateSkipCount = 0;

  bool isInitializedPos = false, b_is_last_ground = false;
  Push blowed, knockback;
  std::vector<Cylinder> damage_area_dataS{1};
  bool damage_area_updated = true;
  std::vector<Ref<SceneObject>> debugWorkHitTgtObj;

  double reviveEndTime = 0;
  bool isSystemKill = false;
  float deadFadeAlpha = 1;
  bool appliedTransparent = false;
  DeadEffectState deadEffectState{};
  std::vector<std::pair<std::shared_ptr<Material>, Color>> deadMaterials;  // with their colours in life
  std::vector<int32_t> usingLongTimeSkillS;

  std::optional<AvatarInfo> reserveAvatarInfo, generatingAvatarInfo;
  std::unordered_map<std::string, Ref<SceneObject>> allTransformName;
  Ref<SceneObject> rightWeapon, leftWeapon;

  std::optional<double> invincibleEnd;
  Ref<EffectController> castEffect, TransformEffObj, ShieldBreakEffObj, superArmorEffObj, rageEffObj;
  Ref<EffectController> uiOperationEffect;
  std::vector<Ref<EffectController>> ShieldEffObjs;
  Ref<SceneObject> ShieldEffectRoot, keeperLeadObj;
  Ref<SceneObject> waterRippleObj, waterSplashObj;
  Vector3 splashPlace, lastBodyPlace;
  Quaternion splashRotation;
  double splashTime = 0, lastBodyTime = 0;
};

/// Keeps the own model of a character that was turned into something else.
class StashAvatar {
 public:
  ~StashAvatar() { Clear(); }
  bool Has() const { return prev_avatar != nullptr; }
  void Stash(FieldPlayerController& target);
  void Pop(FieldPlayerController& target);
  void Clear();
  void Overwrite(std::shared_ptr<AvatarObjectInfo> avatar, int32_t weaponItemNo, const ItemAttributeData& overrideData);

 private:
  int32_t equipWeaponItemNo = 0;
  ItemAttributeData itemAttributeData;
  std::shared_ptr<AvatarObjectInfo> prev_avatar;
};
