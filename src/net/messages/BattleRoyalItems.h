#pragma once
#include "net/messages/BattleRoyalRecords.h"
#include "net/messages/Message.h"

constexpr PacketType PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_TO_GOLD{10074},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_ITEM_DROP{10075}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_ITEM{10080},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_GODDESS{10082}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE{10088},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO{10089}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK{10090},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_BUY_ITEM{10101},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO{10102},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_LEVEL_PLAYER_INFO{10112}, PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_SELECT{10113},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_LOTTERY_AGAIN{10114},
    PACKET_TYPE_PVPVE_BATTLE_ROYAL_UPDATE_PASSIVE_SKILL_SLOT{10115};

void RegisterBattleRoyalItemsMessages(PacketRegistry& registry);

/// The skills that were drawn for a D-level, and the one that was taken.
struct PvPvEBattleRoyalDLevelSkillData {
  int32_t lottery_d_level = 0;
  std::vector<int32_t> lottery_d_skill_id_list;
  int32_t selected_d_skill_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDLevelPlayerInfo {
  int32_t character_no = 0, d_level = 0;
  int64_t d_exp = 0;
  std::vector<PvPvEBattleRoyalDLevelSkillData> skill_data_array;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalSubbagToGoldRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_TO_GOLD> {};

struct PvPvEBattleRoyalSubbagItemDropRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_ITEM_DROP;
  int64_t item_unique_no = 0;
  int32_t drop_stack = 0;
  bool is_pouch = false;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalUseItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_ITEM;
  int32_t item_no = 0;
  bool force_use = false;
  int32_t option_val1 = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalUseGoddessRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_GODDESS;
  int32_t goddess_item_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalArcanaGetInfoRequestPacket : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO> {};

struct PvPvEBattleRoyalArcanaPickRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK;
  int32_t select_arcana_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDLevelPlayerInfoRequestPacket
    : EmptyMessage<PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_LEVEL_PLAYER_INFO> {};

struct PvPvEBattleRoyalDSkillSelectRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_SELECT;
  int32_t lottery_d_level = 0, select_d_skill_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDSkillLotteryAgainRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_LOTTERY_AGAIN;
  int32_t lottery_d_level = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalUpdatePassiveSkillSlotRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_UPDATE_PASSIVE_SKILL_SLOT;
  int32_t skillitem_no = 0, slot_index = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalShopObjectBuyItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_BUY_ITEM;
  int32_t shop_object_id = 0, arcana_id = 0, arcana_lv = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalShopObjectLineupInfoRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO;
  int32_t shop_object_id = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalSubbagToGoldResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_TO_GOLD;
  ServerApiResult result{};
  int64_t gain_base_gold = 0;
  bool enable_gold_pass = false;
  int64_t gain_gold_pass_gold = 0;
  int32_t use_goddess_item_id = 0;
  int64_t gain_goddess_gold = 0, gain_stone_statue_gold = 0;
  float gain_gold_pass_gold_rate = 0, gain_goddess_gold_rate = 0, gain_gold_boost_gold_rate = 0;
  int64_t gain_gold_boost_gold = 0, gold_boost_today_amount = 0, gold_boost_gold_limit = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalSubbagItemDropResponsePacket : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_ITEM_DROP> {};

struct PvPvEBattleRoyalUseItemResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_ITEM;
  ServerApiResult result{};
  int32_t item_no = 0, result_item_count = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalUseGoddessResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_USE_GODDESS;
  ServerApiResult result{};
  int64_t add_money = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalItemExpireEventPacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_ITEM_EXPIRE;
  int32_t item_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalArcanaGetInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO;
  ServerApiResult result{};
  PvPvEBattleRoyalArcanaInfo arcana_info;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalArcanaPickResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_PICK;
  ServerApiResult result{};
  PvPvEBattleRoyalArcanaData picked_arcana_data;
  int32_t old_arcana_id = 0, character_no = 0;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDLevelPlayerInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_LEVEL_PLAYER_INFO;
  ServerApiResult result{};
  PvPvEBattleRoyalDLevelPlayerInfo player_info;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDSkillSelectResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_SELECT;
  ServerApiResult result{};
  PvPvEBattleRoyalDLevelPlayerInfo player_info;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalDSkillLotteryAgainResponsePacket
    : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_D_SKILL_LOTTERY_AGAIN> {};
struct PvPvEBattleRoyalUpdatePassiveSkillSlotResponsePacket
    : OnlyResult<PACKET_TYPE_PVPVE_BATTLE_ROYAL_UPDATE_PASSIVE_SKILL_SLOT> {};

struct PvPvEBattleRoyalShopObjectBuyItemResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_BUY_ITEM;
  ServerApiResult result{};
  PvPvEBattleRoyalArcanaData arcana_data;
  void Fields(Wire& w);
};

struct PvPvEBattleRoyalShopObjectLineupInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PVPVE_BATTLE_ROYAL_SHOP_OBJECT_LINEUP_INFO;
  int32_t lineup_id = 0;
  std::vector<PvPvEBattleRoyalArcanaData> lineup;
  void Fields(Wire& w);
};
