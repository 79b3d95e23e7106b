#include "net/messages/BattlePass.h"

#include "net/Packets.h"

void RegisterBattlePassMessages(PacketRegistry& registry) {
  registry.Requests<BattlePassInfoRequestPacket, BattlePassRewardRecvRequestPacket,
                    BattlePassShopPointLevelUpRequestPacket, PremiumPassGetDataRequestPacket,
                    PremiumPassExpireNoticeFlgRequestPacket, LoginBonusInfoGetRequestPacket, BoostBuffGetRequestPacket,
                    BoostBuffSetRequestPacket, ShopCourseAffectRequest>();
  registry.Responses<BattlePassInfoResponsePacket, BattlePassRewardRecvResponsePacket,
                     BattlePassShopPointLevelUpResponsePacket, PremiumPassGetDataResponsePacket,
                     PremiumPassExpireNoticeFlgResponsePacket, LoginBonusInfoGetResponsePacket,
                     BoostBuffGetResponsePacket, BoostBuffSetResponsePacket, ShopCourseAffectResponse>();
}

void BattlePassUserData::Fields(Wire& w) {
  w.int32(season_id, level, exp, received_normal_reward_lv, received_premium_reward_lv);
  w.boolean(is_premium);
  w.int32(weekly_gained_exp);
}

void PremiumPassData::Fields(Wire& w) {
  w.int32(pass_type);
  w.int64(pass_expire_time_span_ms);
  w.boolean(pass_expire_notice_flg);
}

void BoostBuffSettingData::Fields(Wire& w) { w.int32(boost_buff_id, boost_buff_lv); }

void BattlePassShopPointLevelUpRequestPacket::Fields(Wire& w) { w.int32(up_level); }

void PremiumPassExpireNoticeFlgRequestPacket::Fields(Wire& w) { w.int32(pass_type); }

void BoostBuffSetRequestPacket::Fields(Wire& w) {
  for (auto& setting : w.list32(setting_data_array)) setting.Fields(w);
}

void BattlePassAnswer::Fields(Wire& w) {
  w.int32(result);
  w.record(user_data);
}

void PremiumPassGetDataResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& pass : w.list32(pass_data_list)) w.record(pass);
}

void PremiumPassExpireNoticeFlgResponsePacket::Fields(Wire& w) { w.int32(result, pass_type); }

void LoginBonusInfoGetResponsePacket::LoginBonusInfo::Fields(Wire& w) {
  for (auto& pair : w.list16(info)) w.int32(pair.bonus_id, pair.day);
}

void LoginBonusInfoGetResponsePacket::Fields(Wire& w) {
  w.record(login_bonus_info);
  if (w.more()) w.dateOrNone(checked_adjusted_time);
}

void BoostBuffAnswer::Fields(Wire& w) {
  w.int32(result);
  if (result != GAMEAPIRESULT_OK) return;
  for (auto& setting : w.list32(setting_data_array)) w.record(setting);
}
