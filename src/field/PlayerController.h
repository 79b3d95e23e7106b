#pragma once
#include "field/FieldPlayerController.h"
#include "types/IPinTarget.h"

class PlayerCamera;
class PlayerStatus;
class PortalController;
class SkillInstance;
class SkillTouchButtonController;
class TargetCameraWork;
struct EquipListResponsePacket;
struct EquipSet;
struct EquipSetLoadResponse;
struct NPCElement;
struct SkillItemElement;

/// The local player's character. It obeys the controls, and reports to the game server what it does.
class PlayerController : public FieldPlayerController, public IPinTarget {
 public:
  static inline Ref<PlayerController> inst;
  /// On an object that lives as long as the program, with the camera that follows it.
  static PlayerController* Create();
  PlayerController();
  ~PlayerController() override;

  PlayerStatus& playerStatus;
  Ref<PlayerCamera> playerCamera;
  class TargetCameraWork* TargetCameraWork() const;

  // --- skills
  const std::shared_ptr<SkillInstance>& DefaultAttackSkill() const;
  const std::shared_ptr<SkillInstance>& DefaultStepSkill() const;
  /// Starts the skill, or the one that follows from it, and its rest. `direction2d` is the stick's or the drag's.
  bool StartSkill(const std::shared_ptr<SkillInstance>& inputSkillInst, const std::string& reservedSkillId,
                  Vector2 direction2d);
  bool IsInvokingSkill() const;
  bool IsAttacking() const;
  /// Whether the skill is part of the running chain.
  bool IsChain(int32_t skillItemNo) const;
  float CalcSkillCoolTime(const SkillElement& tSkill, bool withBuff) const;
  float coolTimeRate() const { return 1 + buffStatus.coolReductionSpeed; }
  float rollingCoolTimeAdd() const { return buffStatus.rolling_coolTimeAdd; }
  bool HasSkillCost(const SkillElement& tSkill) const override;
  bool ConsumeSkillCost(const SkillElement& skillElement) override;
  void SetDefaultSkill(int32_t weaponItemNo, const ItemAttributeData& attributeData) override;
  bool isSkillDraging() const { return m_isSkillDraging; }
  Event<bool> onChangeSkillDraging;

  // --- movement
  /// Where the stick points in the world, up to 1 long.
  Vector3 GetInputDirection() const;
  static Vector3 GetInputDirection(float inputH, float inputV);
  void SetMoveImmediate(Vector3 mpos, Vector3 mrot) override;
  void DoIdling() override;
  void SendPosToNetwork() { SendPosToNetwork(object().position()); }
  void SendPosToNetwork(Vector3 pos);
  /// Characters are taken in up to this distance.
  float xxxx_recieve_radius = 60;
  float sqr_xxxx_recieve_radius() const { return xxxx_recieve_radius * xxxx_recieve_radius; }
  /// A tap on the field: people are spoken to.
  void TapPanel(Vector2 screenPos);

  // --- emotions
  bool isEmotionStartable() const override { return !isAnyAction() && !isCasting; }
  void SetEmotionStartFrom(int32_t emotionNo, int32_t emotion_effect_random_value) override;
  void SetEmotionStartFrom(const EmotionElement* element, int32_t emotion_effect_random_value);
  void SetEmotionEndFrom() override;
  void SetEmotionCancelFrom() override;
  void TapEmotion(const EmotionElement& element);
  /// Begins to use an item, with an emotion or without (0). False when it can't.
  bool StartCast(int32_t emotionNo, float moveSpeed);
  using FieldPlayerController::StartCast;
  /// In the lobby the character does something now and then.
  void UpdateStandbyEmotionController(bool enable);

  // --- life and state
  void Kill() override { Kill(false); }
  void Kill(bool isDowned);
  void Revive(int32_t hpRate) override;
  void SetHpRate(int32_t nowHP, int32_t maxHP);
  bool isHPMax() const;
  /// -1 where no season runs.
  int32_t arenaSeasonId() const;
  int32_t currentArenaSeasonId() const;
  bool is_taking_screenshot = false;
  /// Watches without being seen.
  bool is_camera_man() const override { return m_is_camera_man; }
  void is_camera_man(bool value) override;
  void EndHidding() override;
  void EndShield() override;
  void EndTransform() override;
  void StartHitMotion() override;
  void SetStatus_ShieldEnable(int32_t remainCount) override;

  // --- words over its head
  enum class EffectType : int32_t { DungeonLvUp, TutorialClear, Key, MAX };
  void StartEffect(EffectType type, const std::string& effectID, float durationTime_s);
  void StartDungeonLvUp() { StartEffect(EffectType::DungeonLvUp, "TEXTEFFECTS_DLEVELUP", 4); }
  void StartKeyEffect() { StartEffect(EffectType::Key, "TEXTEFFECTS_KEY", 4); }
  void StartTutorialClear() { StartEffect(EffectType::TutorialClear, "TEXTEFFECTS_CLEAR", 4); }

  // --- stored equipment; empty until it is fetched. Index 0 is the set number 1.
  std::vector<std::shared_ptr<EquipSet>> equipSetData;
  /// Whoever asks while they are being fetched waits for the same answers.
  TaskHandle<void> FetchEquipSet();
  void SetEquipSet(size_t index, const EquipListResponsePacket& list);
  void SetEquipSet(size_t index, const EquipSetLoadResponse& answer);
  /// What the server knows of it by now.
  static Task UpdateEquipSet(size_t index);

  // --- what differs from other characters
  StatusEffectData& statusEffectData() override;
  ArcanaDatas& arcanaData() override;
  bool isPartyMember() const override;
  using FieldPlayerController::isPartyMember;
  bool isMyPartyLeader() const override;
  bool isRescuable() const override { return isDead; }
  int32_t dungeonLv() const override;
  void dungeonLv(int32_t value) override;
  int32_t inspection() const override;
  void inspection(int32_t) override {}
  float toPlayerDistSqr() const override { return 0; }
  void toPlayerDistSqr(float) override {}
  bool isTargetable() override { return false; }
  bool isCanInteract() const override;
  bool isCanItemUse() const override;
  bool isUsingItem() const override;
  float GetInteractSpeed(int32_t type) const override;
  void SetSilhouetteColor() override;
  void ResetSilhouetteColor() override;

  // --- as something that the party can pin on the map: its body
  bool isPinable() const override { return isDead; }
  PinType pinType() const override { return PinType::DeadBody; }
  int32_t pinTypeId() const override { return playerNo; }
  Vector3 position() const override;
  float candidatePinSize() const override { return 1; }

  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  explicit PlayerController(std::unique_ptr<PlayerStatus> status);
  std::unique_ptr<PlayerStatus> ownStatus;
  using Skill = std::shared_ptr<SkillInstance>;
  /// What the buttons ask for in this frame.
  struct Input {
    Vector2 stick;
    Skill skill, aimSkill;
    Vector2 direction, aimDirection;
    bool interrupts = false;  // what the character does besides
    void Ask(const Skill& wanted, Vector2 to, bool ends) {
      skill = wanted;
      direction = to;
      interrupts |= ends;
    }
  };
  Input ReadInput();
  void UpdateCoolTimes();
  void ReadButtons(Input& input);
  void ReadButton(size_t slot, SkillTouchButtonController& button, Input& input);
  void ReserveSkill(const Input& input);
  void ForgetReserved();
  void Act(const Input& input);
  bool ContinueSkill();
  void Idle();
  void UpdateAOE(const Skill& skillInstance, Vector2 direction2d);
  Task ShowAOE(const SkillItemElement* item);
  void isSkillDraging(bool value);
  void SetMoveImmediateInternal(Vector3 mpos, Vector3 mrot);
  void SendPosUpdate();
  void CheckPortal();
  Task AwaitPassage();
  void TellLocked(const PortalController& portal);
  static std::string WhyLocked(const PortalController& portal);
  Task TalkToStaff(const NPCElement* role, Ref<FieldPlayerController> staff);
  void SendEmotion(int32_t emotionNo, bool isLoop, int32_t randomValue);
  void SendMoveObjectPos(const EmotionElement& ele);
  void UpdateStandbyEmotion();
  void StartStandbyEmotion();
  void SetShaderPlayerPosition();
  void CancelTacticalItem(int32_t type);

  bool isCalcGround() override { return true; }
  bool enableCharacterControllerMove() const override { return true; }
  bool AdjustVelocity(Vector3& vel) override;
  void DoWalking() override;
  void DoSkillWalking() override;
  Task StartSummonerTransformTask(const MonsterElement* element) override;
  Task EndSummonerTransformTask() override;

  Vector3 inputDirection;
  bool walkThisFrame = false, walkLastFrame = false;
  double m_sent_time = 0;
  double portalTouchStartTime = -INFINITY;

  Skill defAttackSkill, defStepSkill;
  bool reservedContinuous = false;  // the running skill goes on
  Skill reservedChainSkill;         // or this one follows
  Vector2 reservedChainDirection2d;
  std::vector<std::pair<Skill, Vector2>>
      skillChainLog;  // what the running chain is made of, with the stick's direction
  bool m_isSkillDraging = false;
  std::string aoeEffectId;
  Ref<EffectController> aoeEffect;
  TaskHandle<void> fetchingEquipSets;

  double emotionIdlingResTime = 0;
  std::optional<double> standbyTime;  // how long it has stood; none where it stays quiet
  uint64_t standbyFrame = 0;
  bool beganEmotionByItself = false;  // such a one gives way to what the player chooses
  bool m_is_camera_man = false;
};
