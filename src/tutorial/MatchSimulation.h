#pragma once
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/BattleRoyalResults.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Combat.h"
#include "net/messages/PvpRoom.h"
#include "tutorial/TutorialState.h"

class PvPvEBattleRoyalController;
struct ItemElement;
struct AttackCollisionElement;

// The first match takes place on the client alone: these states answer in the game server's place.

/// The match: its room, what the player carries, and its result.
class DungeonControllerState : public PacketState {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static constexpr int32_t dungeonNo = 9901;
  DungeonControllerState();
  void OnStart() override;
  void OnFinally() override;
  void OnSendPacket(const AnyRequest& request) override;

  void GetItem(int32_t itemNo, int32_t count);
  /// How many are left in the stack that was used last.
  int32_t SubItem(int32_t itemNo, int32_t count);
  void GetItemsFromObj(int32_t battleRoyalObjId);
  void ResetItems() { subbags.clear(), pouches.clear(); }
  /// Ends the match, and counts what the player has carried out.
  void Escape();
  /// What the first find of its kind is like: it takes the first row of each table.
  static void AddQuality(Bag& item, const ItemElement& element);

 private:
  Task Begin();
  void SendPlayerData();
  void SendBag(const InventoryListByPage2Request& request);
  void OnInteract(int32_t objectId);
  std::vector<Bag>* BagFor(int32_t itemNo);
  /// What the entry turns out to be; nothing for boxes with unknown content.
  std::optional<Bag> Appraise(const Bag& entry);

  Ref<PvPvEBattleRoyalController> roomController;
  TaskHandle<void> beginning;
  PvpRoomDetailResponsePacket roomDetail;
  std::vector<Bag> subbags, pouches;
  std::vector<PvPvEBattleRoyalApprisalData> apprisalDatas;
  int64_t itemUidCounter = 0, boxCounter = 0, gainMoney = 0;
};

/// The player's life and skills in the match. Nobody falls there.
class PlayerStatusState : public PacketState {
 public:
  static constexpr int32_t pickOkArcanaId = 2010;  ///< the only one that can be picked
  void OnStart() override;
  void OnSendPacket(const AnyRequest& request) override;
  void OnReceivePacket(int32_t packetType, const PacketPtr& packet) override;

  void UpdateSp(int32_t value);
  /// Reaches this level, and has an arcana to choose.
  void UpdateLvUp(int32_t upLv);
  /// As it was at a later point of the lesson.
  void Resume(int32_t level, bool hasArcana);

 private:
  void OnDefend(const HitDefenseRequestPacket& hit);
  void OnTrap(int32_t objectId);
  void OnUseItem(const ItemElement* item);
  void OnPick(int32_t arcanaId);
  void OnHit(int32_t damage, const AttackCollisionElement* area, SeatNo attacker);
  void Push(Vector3 way);
  void Heal();
  void SendArcanaList();
  void SendBuff();
  void SendShield();

  int32_t hp = 1000, nowDLv = 1, remainShieldCount = 0;
  bool pickedArcana = false, pickingArcana = false;
  ChrStatResponsePacket lastReceiveChrStat;
};
