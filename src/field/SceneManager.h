#pragma once
#include "net/ServerTimeManager.h"
#include "net/messages/Inventory.h"

class AchievementManager;
class ControlConfig;
class DownloadResourceBundle;
class EffectManager;
class EtcConfig;
class FieldObjectManager;
class FieldPlayerManager;
class FriendManager;
class GraphicConfig;
class MainUIConfig;
class MobDropManager;
class MobManager;
class NPCManager;
class NetManager;
class OPCManager;
class ObjectManager;
class PortalManager;
class PvPvEBattleRoyalObjectManager;
class SelectableObjectManager;
class SoundManager;
class SyncTimeAnimation;
class TutorialManager;
class TweenMessageManager;
class UIConfig;
class UISoundConfig;
class UISoundManager;
struct FieldElement;
struct FieldStatusElement;

/// Creates the managers of the field and of the session, holds them for the whole run, and knows the field that the
/// player is in.
class SceneManager : public Component {
 public:
  SceneManager();
  ~SceneManager() override;
  static inline Ref<SceneManager> inst;
  // These four are their classes' own `inst`.
  static Ref<NetManager>& netManager;
  static Ref<FieldPlayerManager>& fieldPlayerManager;
  static Ref<OPCManager>& opcManager;
  static Ref<TutorialManager>& tutorialManager;
  static inline Ref<MobManager> mobManager;
  static inline Ref<NPCManager> npcManager;
  static inline Ref<EffectManager> effectManager;
  static inline Ref<PortalManager> portalManager;
  static inline Ref<SoundManager> soundManager;
  static inline Ref<ObjectManager> objectManager;
  static inline std::shared_ptr<FieldObjectManager> fieldObjectManager;
  static inline Ref<ServerTimeManager> serverTimeManager;
  static inline Ref<DownloadResourceBundle> dlResourceBundle;  ///< set by the start-up
  static inline Ref<UISoundManager> uiSoundManager;
  static inline Ref<MobDropManager> mobDropManager;
  static inline Ref<PvPvEBattleRoyalObjectManager> battleRoyalObjectManager;
  static inline Ref<SelectableObjectManager> selectableObjectManager;
  static inline Ref<TweenMessageManager> tweenMessageManager;
  static inline Ref<AchievementManager> achievementManager;
  static inline Ref<FriendManager> friendManager;

  // --- the current field
  static const FieldElement* currentField() { return field; }
  static void currentField(const FieldElement* value);
  static inline Event<const FieldElement*> onCurrentFieldChanged;
  static const FieldStatusElement* currentFieldStatus() { return fieldStatus; }
  static inline std::string bgm_name, ambient_sound;
  static inline bool hasWater = false, hasMoveFloor = false;
  static inline float defaultFOV = 0;  ///< vertical, on a 16:9 screen; 0 leaves the camera alone
  /// Narrower screens see as much from side to side as a 16:9 one.
  static void AdjustFOV();
  static int32_t currentFieldMobDrawMax();
  static float gravity();
  static bool isInstanceField();
  /// Friends hit each other as the rules of a room battle say.
  static bool isExFriendHitField();
  static bool isFixedCamera();
  /// Characters may move without colliding with everything on their way.
  static bool IsOptimizeCharaMove();
  /// Seconds without harm after coming into a field, and after a revival.
  static float invincibleFieldInTime();
  static float invincibleReviveTime();

  /// Notices may come up: no tutorial runs, and no room is being looked for.
  static bool NotifyEnable();
  bool InspectionChangeNotifyEnable() const;

  // --- floors that move, and what is animated for everybody alike
  /// Characters follow moving floors from now on, if the object has one.
  static void CheckHasMoveFloor(const SceneObject& object);
  static void ResetHasMoveFloor();
  static float GetSyncTime(ServerTimeManager::Moment moment, float length);
  void SyncMapAnimation(SceneObject& mapObject);
  void ForgetMapAnimations() { syncTimeAnimations.clear(); }

  /// Blocks play, and with it input.
  static bool invalidGamePlay() { return blocksPlay; }
  static void invalidGamePlay(bool value) { blocksPlay = invalidInput = value; }
  static inline bool invalidInput = false;

  // The player's options. Whoever reads one includes its header.
  GraphicConfig& graphicConfig;
  MainUIConfig& mainUIConfig;
  UISoundConfig& uiSoundConfig;
  ControlConfig& controlConfig;
  UIConfig& uiConfig;
  EtcConfig& etcConfig;

  /// Uses an item and says how it went.
  Task ItemUseTask(InventoryListResponsePacket::Bag bag);

  void OnCreated() override;
  void OnUpdate() override;
  /// Empties the field, before a new one is loaded and at logout.
  void Reset();

 private:
  struct Options;
  explicit SceneManager(std::unique_ptr<Options> options);
  std::unique_ptr<Options> options;
  static void ApplyHasMoveFloor(bool has);
  void SyncAnimationPause(bool isPause);
  std::vector<Ref<SyncTimeAnimation>> syncTimeAnimations;
  double nextObjectCheck = 0;
  static inline const FieldElement* field = nullptr;
  static inline const FieldStatusElement* fieldStatus = nullptr;
  static inline bool blocksPlay = false;
};
