#include "net/messages/Siege.h"

#include "net/Packets.h"

void RegisterSiegeMessages(PacketRegistry& registry) {
  registry
      .Requests<SiegeMakeAllianceRequest, SiegeRecuitFlgOnOffRequest, SiegeGetCallForJobListRequest,
                SiegeGetAllianceInfoRequest, SiegeSendAppRequest, SiegeGetAppListRequest, SiegeAnsAppResRequest,
                SiegeRecAppAnsRequest, SiegeGetAllianceGuildRequest, SiegeAllianceReleaseRequest, FortInfoListRequest,
                FortInfoDetailRequest, SiegeGetCallForJobListFromNameRequest, SiegeAllianceForceReleaseRequest>();
  registry.Responses<SiegeMakeAllianceResponse, SiegeRecuitFlgOnOffResponse, SiegeGetCallForJobListResponse,
                     SiegeGetAllianceInfoResponse, SiegeSendAppResponse, SiegeGetAppListResponse,
                     SiegeAnsAppResResponse, SiegeRecAppAnsResponse, SiegeGetAllianceGuildResponse,
                     SiegeAllianceReleaseResponse, FortInfoListResponse, FortInfoDetailResponse,
                     SiegeGetCallForJobListFromNameResponse, SiegeAllianceForceReleaseResponse>();
}

void AllianceData::Fields(Wire& w) {
  w.int32(alli_no, guild_no);
  w.typed1(guild_name);
  w.int32(recruting_flg, alliance_cnt, delete_flg);
}

void SiegeFort::Fields(Wire& w) {
  w.int32(fort_no);
  w.int16(channel_no);
  w.boolean(battle_exist);
  w.int64(battle_past_time);
  w.int32(owner_allience_no, owner_guild_no);
  w.typed1(owner_guild_name);
}

void SiegeGetAllianceInfoRequest::Fields(Wire& w) { w.int32(alli_no); }

void SiegeSendAppRequest::Fields(Wire& w) { w.int32(alliance_no); }

void SiegeAnsAppResRequest::Fields(Wire& w) { w.int32(ans, res_guild_no); }

void SiegeGetAllianceGuildRequest::Fields(Wire& w) { w.int32(alli_no); }

void SiegeAllianceReleaseRequest::Fields(Wire& w) { w.int32(guild_no, alli_no); }

void SiegeAllianceForceReleaseRequest::Fields(Wire& w) { w.int32(guild_no, alli_no); }

void SiegeGetCallForJobListFromNameRequest::Fields(Wire& w) { w.typed1(guildName); }

void RecruitingAlliances::Fields(Wire& w) {
  for (auto& guild : w.list8(infoS)) guild.Fields(w);
}

void SiegeGetAllianceInfoResponse::Fields(Wire& w) { info.Fields(w); }

void SiegeGetAppListResponse::Fields(Wire& w) {
  for (auto& guild : w.list8(infoS)) {
    w.int32(guild.guild_no);
    w.typed1(guild.guild_name);
  }
}

void SiegeRecAppAnsResponse::Fields(Wire& w) {
  w.typed1(info.guild_name);
  w.int32(info.res);
}

void SiegeGetAllianceGuildResponse::Fields(Wire& w) {
  for (auto& guild : w.list8(infoS)) {
    w.int32(guild.guild_no);
    w.typed1(guild.guild_name);
  }
  for (auto& guild : infoS) w.int64(guild.join_time);
}

void FortInfoListResponse::Fields(Wire& w) {
  for (auto& fort : w.list16(infoS)) fort.Fields(w);
  for (auto& fort : infoS) w.date(fort.owner_change_time);
  for (auto& fort : infoS) w.milliseconds(fort.battle_rest_time);
}

void FortInfoDetailResponse::Fields(Wire& w) {
  if (!w.present(info)) return;
  info->Fields(w);
  w.int32(info->continiou_deffence_count, info->economic_value);
  w.boolean(info->exist_item);
  w.milliseconds(info->battle_rest_time);
}
