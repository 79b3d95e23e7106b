#pragma once
#include "app/GameSystemBase.h"
#include "net/MaintenanceScheduleManager.h"
#include "net/messages/Inventory.h"
#include "types/ItemRecords.h"
#include "types/RoomType.h"

class ArenaSeasonEndData;
class AttackCollisionManager;
class BannerListData;
class BattlePassDatas;
class BlackListDatas;
class CharacterListDatas;
class ChatDatas;
class DungeonControllerSuperClass;
class EmotionFavoriteDatas;
class EmotionUnlockDatas;
class FixedChatManager;
class FixedChatMessageListDungeon;
class FixedChatMessageListLobby;
class FrameWindowControllerAbstract;
class FriendDatas;
class GemManager;
class GroundPinManager;
class InventoryUsageManager;
class LoginBonusReceive;
class MatchingManager;
class MiniMapTextureManager;
class MinimapFillManager;
class MyArcanaDatas;
class ObjectTapManager;
class PinManager;
class PremiumPassDatas;
class PvPvEBattleRoyalController;
class RemarkWindow;
class StatusEffectData;
class TPManager;

/// The one hub of what belongs to the signed-in player. Created once, it lives until the program ends.
class GameSystem : public GameSystemBase {
 public:
  static inline Ref<GameSystem> inst;

  const std::unique_ptr<StatusEffectData> statusEffectData;
  const std::unique_ptr<ChatDatas> chatDatas;
  const std::unique_ptr<RemarkWindow> remark_window;
  const std::unique_ptr<FixedChatManager> fixedChatManager;
  const std::unique_ptr<FixedChatMessageListLobby> fixedChatMessageListLobby;
  const std::unique_ptr<FixedChatMessageListDungeon> fixedChatMessageListDungeon;
  const std::unique_ptr<LoginBonusReceive> loginBonusReceive;
  const std::unique_ptr<PremiumPassDatas> premiumPassDatas;
  const std::unique_ptr<BattlePassDatas> battlePassDatas;
  const std::unique_ptr<FriendDatas> friendDatas;
  const std::unique_ptr<BlackListDatas> blackListDatas;
  const std::unique_ptr<EmotionFavoriteDatas> emoFavoriteDatas;
  const std::unique_ptr<EmotionUnlockDatas> emoUnlockDatas;
  const std::unique_ptr<CharacterListDatas> charaListDatas;
  const std::unique_ptr<MatchingManager> matchingManager;
  const std::unique_ptr<PinManager> pinManager;
  const std::unique_ptr<GroundPinManager> groundPinManager;
  const std::unique_ptr<ObjectTapManager> objectTapManager;
  const std::unique_ptr<MinimapFillManager> minimapFillManager;
  const std::unique_ptr<MiniMapTextureManager> minimapTextureManager;
  const std::unique_ptr<GemManager> gemManager;
  const std::unique_ptr<MyArcanaDatas> arcanaData;
  const std::unique_ptr<TPManager> tpManager;
  MaintenanceScheduleManager maintenanceScheduleManager;
  const std::unique_ptr<InventoryUsageManager> inventoryUsageManager;
  const std::unique_ptr<ArenaSeasonEndData> arenaSeasonData;
  const std::unique_ptr<BannerListData> bannerData;
  const std::unique_ptr<AttackCollisionManager> attackCollisionManager;

  // --- the bags of a battle royale; its controller raises these
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  using Amount = std::pair<int32_t, int32_t>;  ///< used slots, and all
  Event<const std::vector<AmountItemDateInfo>&> onHasPvPvEBattleRoyalKeyChanged;
  Event<int32_t, int32_t> onPvPvEBattleRoyalSubbagAmountChanged, onPvPvEBattleRoyalPouchAmountChanged;
  Event<const Items&> onPvPvEBattleRoyalSubbagItemsChanged, onPvPvEBattleRoyalPouchItemsChanged;
  Event<int32_t> onPvPvEBattleRoyalKillbagItemCountChanged;
  Event<const Items&> onPvPvEBattleRoyalKillbagItemsChanged;

  /// Of the room that the player is in.
  static inline Ref<DungeonControllerSuperClass> dungeonController;
  /// The menu window that is open.
  static inline Ref<FrameWindowControllerAbstract> nowWindowManager;
  static constexpr bool isSmartPhoneUI = true;

  // --- the room; the first value without one
  static RoomType dungeonRoomType();
  static PvController::PvState dungeonState();
  static bool isPvPPlaying() { return dungeonState() == PvController::PvState::Playing; }
  static bool isPvPWatching();
  static bool isPvPPlayingOrWatching() { return isPvPPlaying() || isPvPWatching(); }
  static bool isPvPPreparation();
  static bool isPvPvEDungeon() { return dungeonRoomType() == RoomType::PvPvEBattleRoyal; }
  static bool isPvPvESoloDungeon();
  static bool isPvPvEMultiDungeon() { return isPvPvEDungeon() && !isPvPvESoloDungeon(); }
  static bool isPvPvEDungeonPlaying() { return isPvPvEDungeon() && isPvPPlaying(); }
  static bool isPvPvEDungeonWatching() { return isPvPvEDungeon() && isPvPWatching(); }
  static bool isPvPvEDungeonPlayingOrWatching() { return isPvPvEDungeon() && isPvPPlayingOrWatching(); }
  static std::optional<int32_t> pvPvEDungeonLvTableId();
  static std::optional<uint8_t> pvPvEDungeonUseWeaponCategoty();
  static bool isArena() { return dungeonRoomType() == RoomType::Arena; }
  static bool isScoreAttackArena() { return dungeonRoomType() == RoomType::ScoreAttackArena; }
  static bool isPlaceBattleRoyalObject() { return isArena() || isPvPvEMultiDungeon(); }
  static Vector3 cameraAngleOffset();

  // --- the player's bags in a battle royale; empty outside a running match
  /// Nothing outside a battle royale.
  static std::optional<std::vector<AmountItemDateInfo>> hasPvPvEBattleRoyalKeyItems();
  static Amount pvPvEBattleRoyalSubbagAmount();
  static Items pvPvEBattleRoyalSubbagItems();
  static Amount pvPvEBattleRoyalPouchAmount();
  static Items pvPvEBattleRoyalPouchItems();
  static int32_t pvPvEBattleRoyalKillbagItemCount();
  static Items pvPvEBattleRoyalKillbagItems();

  /// Null outside of the battle royale.
  static PvPvEBattleRoyalController* battleRoyal();

  GameSystem();
  ~GameSystem() override;
  void OnCreated() override;
  void OnUpdate() override;
  /// Forgets what belongs to the field.
  void Reset();

 private:
  void Connect();
  /// Tells the player, once for each time that the disk is full.
  Task WatchStore();
  static PvPvEBattleRoyalController* playedBattleRoyal() { return isPvPvEDungeonPlaying() ? battleRoyal() : nullptr; }
};
