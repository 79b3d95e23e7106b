#pragma once
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"
#include "net/messages/Inventory.h"
#include "settings/ControlConfig.h"
#include "settings/GraphicConfig.h"
#include "settings/SoundConfig.h"
#include "settings/UIConfig.h"

class AchievementManager;
class DownloadResourceBundle;
class EffectManager;
class FieldObjectManager;
class FieldPlayerManager;
class FriendManager;
class MobDropManager;
class MobManager;
class NPCManager;
class OPCManager;
class ObjectManager;
class PortalManager;
class PvPvEBattleRoyalObjectManager;
class SelectableObjectManager;
class SoundManager;
class SyncTimeAnimation;
class TutorialManager;
class TweenMessageManager;
class UISoundManager;
struct FieldElement;
struct FieldStatusElement;

/// Creates the managers of the field and of the session, holds them for the whole run, and knows the field that the
/// player is in.
class SceneManager : public Component {
 public:
  static inline Ref<SceneManager> inst;
  static inline Ref<NetManager> netManager;
  static inline Ref<FieldPlayerManager> fieldPlayerManager;
  static inline Ref<MobManager> mobManager;
  static inline Ref<OPCManager> opcManager;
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
  static inline Ref<TutorialManager> tutorialManager;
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

  /// Blocks play, and with it input.
  static bool invalidGamePlay() { return blocksPlay; }
  static void invalidGamePlay(bool value) { blocksPlay = invalidInput = value; }
  static inline bool invalidInput = false;

  GraphicConfig graphicConfig;
  MainUIConfig mainUIConfig;
  UISoundConfig uiSoundConfig;
  ControlConfig controlConfig;
  UIConfig uiConfig;
  EtcConfig etcConfig;

  const SoundConfig& soundConfig() const;

  // --- what the current field is like
  /// Nothing keeps the player from noticing a notice.
  static bool NotifyEnable();
  bool InspectionChangeNotifyEnable() const { return uiConfig.powerChangeNotify && NotifyEnable(); }
  /// Seconds for which nothing hurts, after entering and after being revived.
  static float invincibleFieldInTime();
  static float invincibleReviveTime();
  /// A room battle runs there: all allies can help each other.
  static bool isExFriendHitField();
  /// The camera stands still, and characters stand where menus want them.
  static bool isFixedCamera();
  static int32_t currentFieldMobDrawMax();
  static float gravity();
  static bool isInstanceField();
  /// Characters don't collide with anything on their way.
  static bool IsOptimizeCharaMove();

  // --- its map
  void CheckHasMoveFloor(SceneObject* map);
  void ResetHasMoveFloor() { ApplyHasMoveFloor(false); }
  /// Starts the map's animation where it is for everybody, by the server's clock.
  void SyncMapAnimation(SceneObject* map);
  std::vector<Ref<SyncTimeAnimation>> syncTimeAnimations;
  /// Keeps the camera's view as wide on narrow screens as on a 16:9 one.
  static void AdjustFOV();
  bool IsChannelDisp() const { return m_isChannelDisp; }
  Task CheckChannelDisp() { return m_isChannelDisp = false, Task(); }

  /// Uses an item and says how it went.
  Task ItemUseTask(InventoryListResponsePacket::Bag bag);

  void OnCreated() override;
  void OnUpdate() override;
  /// Empties the field, before a new one is loaded and at logout.
  void Reset();

 private:
  static void ApplyHasMoveFloor(bool value);
  void Sync(const SyncTimeAnimation& animation) const;
  bool m_isChannelDisp = true;
  double nextObjectCheck = 0;
  static inline const FieldElement* field = nullptr;
  static inline const FieldStatusElement* fieldStatus = nullptr;
  static inline bool blocksPlay = false;
};
