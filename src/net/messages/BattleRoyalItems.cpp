#include "net/messages/BattleRoyalItems.h"

#include "net/Packets.h"

void RegisterBattleRoyalItemsMessages(PacketRegistry& registry) {
  registry
      .Requests<PvPvEBattleRoyalSubbagToGoldRequestPacket, PvPvEBattleRoyalSubbagItemDropRequestPacket,
                PvPvEBattleRoyalUseItemRequestPacket, PvPvEBattleRoyalUseGoddessRequestPacket,
                PvPvEBattleRoyalArcanaGetInfoRequestPacket, PvPvEBattleRoyalArcanaPickRequestPacket,
                PvPvEBattleRoyalDLevelPlayerInfoRequestPacket, PvPvEBattleRoyalDSkillSelectRequestPacket,
                PvPvEBattleRoyalDSkillLotteryAgainRequestPacket, PvPvEBattleRoyalUpdatePassiveSkillSlotRequestPacket,
                PvPvEBattleRoyalShopObjectBuyItemRequestPacket, PvPvEBattleRoyalShopObjectLineupInfoRequestPacket>();
  registry
      .Responses<PvPvEBattleRoyalSubbagToGoldResponsePacket, PvPvEBattleRoyalSubbagItemDropResponsePacket,
                 PvPvEBattleRoyalUseItemResponsePacket, PvPvEBattleRoyalUseGoddessResponsePacket,
                 PvPvEBattleRoyalItemExpireEventPacket, PvPvEBattleRoyalArcanaGetInfoResponsePacket,
                 PvPvEBattleRoyalArcanaPickResponsePacket, PvPvEBattleRoyalDLevelPlayerInfoResponsePacket,
                 PvPvEBattleRoyalDSkillSelectResponsePacket, PvPvEBattleRoyalDSkillLotteryAgainResponsePacket,
                 PvPvEBattleRoyalUpdatePassiveSkillSlotResponsePacket, PvPvEBattleRoyalShopObjectBuyItemResponsePacket,
                 PvPvEBattleRoyalShopObjectLineupInfoResponsePacket>();
}

void PvPvEBattleRoyalDLevelSkillData::Fields(Wire& w) {
  w.int32(lottery_d_level);
  for (auto& id : w.list32(lottery_d_skill_id_list)) w.int32(id);
  w.int32(selected_d_skill_id);
}

void PvPvEBattleRoyalDLevelPlayerInfo::Fields(Wire& w) {
  w.int32(character_no, d_level);
  w.int64(d_exp);
  for (auto& entry : w.list32(skill_data_array)) w.record(entry);
}

void PvPvEBattleRoyalSubbagItemDropRequestPacket::Fields(Wire& w) {
  w.int64(item_unique_no);
  w.int32(drop_stack);
  w.boolean(is_pouch);
}

void PvPvEBattleRoyalUseItemRequestPacket::Fields(Wire& w) {
  w.int32(item_no);
  w.boolean(force_use);
  w.int32(option_val1);
}

void PvPvEBattleRoyalUseGoddessRequestPacket::Fields(Wire& w) { w.int32(goddess_item_id); }

void PvPvEBattleRoyalArcanaPickRequestPacket::Fields(Wire& w) { w.int32(select_arcana_id); }

void PvPvEBattleRoyalDSkillSelectRequestPacket::Fields(Wire& w) { w.int32(lottery_d_level, select_d_skill_id); }

void PvPvEBattleRoyalDSkillLotteryAgainRequestPacket::Fields(Wire& w) { w.int32(lottery_d_level); }

void PvPvEBattleRoyalUpdatePassiveSkillSlotRequestPacket::Fields(Wire& w) { w.int32(skillitem_no, slot_index); }

void PvPvEBattleRoyalShopObjectBuyItemRequestPacket::Fields(Wire& w) { w.int32(shop_object_id, arcana_id, arcana_lv); }

void PvPvEBattleRoyalShopObjectLineupInfoRequestPacket::Fields(Wire& w) { w.int32(shop_object_id); }

void PvPvEBattleRoyalSubbagToGoldResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) {
    w.int64(gain_base_gold);
    w.boolean(enable_gold_pass);
  }
  if (w.more()) w.int64(gain_gold_pass_gold);
  if (w.more()) {
    w.int32(use_goddess_item_id);
    w.int64(gain_goddess_gold);
  }
  if (w.more()) w.int64(gain_stone_statue_gold);
  if (w.more()) {
    w.float32(gain_gold_pass_gold_rate, gain_goddess_gold_rate, gain_gold_boost_gold_rate);
    w.int64(gain_gold_boost_gold, gold_boost_today_amount, gold_boost_gold_limit);
  }
}

void PvPvEBattleRoyalUseItemResponsePacket::Fields(Wire& w) {
  w.int32(result, item_no);
  if (w.more()) w.int32(result_item_count);
}

void PvPvEBattleRoyalUseGoddessResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(add_money);
}

void PvPvEBattleRoyalItemExpireEventPacket::Fields(Wire& w) { w.int32(item_no); }

void PvPvEBattleRoyalArcanaGetInfoResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(arcana_info);
}

void PvPvEBattleRoyalArcanaPickResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(picked_arcana_data);
  w.int32(old_arcana_id);
  if (w.more()) w.int32(character_no);
}

void PvPvEBattleRoyalDLevelPlayerInfoResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(player_info);
}

void PvPvEBattleRoyalDSkillSelectResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.record(player_info);
}

void PvPvEBattleRoyalShopObjectBuyItemResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.record(arcana_data);
}

void PvPvEBattleRoyalShopObjectLineupInfoResponsePacket::Fields(Wire& w) {
  w.int32(lineup_id);
  for (auto& entry : w.list32(lineup)) w.record(entry);
}
