#include "net/messages/Technical.h"

#include "app/GameSystemBase.h"
#include "net/Packets.h"

void RegisterTechnicalMessages(PacketRegistry& registry) {
  registry.Requests<TechnicalBattleResultRequestPacket, TechnicalBattleClearListRequestPacket,
                    TechnicalBattleRankingRequestPacket, TechnicalBattleBestRankingListRequest,
                    TechnicalBattleGuildMemberListRequest, TechnicalBattleMobDropItemIdListRequest,
                    TechnicalBattleAllianceMemberListRequest>();
  registry.Responses<TechnicalBattleResultResponsePacket, TechnicalBattleClearListResponsePacket,
                     TechnicalBattleRankingResponsePacket, TechnicalBattleBestRankingListResponsePacket,
                     TechnicalBattleGuildMemberListResponsePacket, TechnicalBattleMobDropItemIdListResponsePacket,
                     TechnicalBattleAllianceMemberListResponsePacket>();
}

void TechnicalBattleRankingRequestPacket::Fields(Wire& w) {
  w.int32(tech_id);
  w.boolean(is_last_week);
}

void TechnicalBattleBestRankingListRequest::Fields(Wire& w) {
  w.uint8(course);
  w.boolean(is_last_week);
}

void TechnicalBattleGuildMemberListRequest::Fields(Wire& w) {
  w.int32(tech_id, guild_no);
  w.boolean(is_last_week);
}

void TechnicalBattleMobDropItemIdListRequest::Fields(Wire& w) { w.int32(tech_id); }

void TechnicalBattleAllianceMemberListRequest::Fields(Wire& w) {
  w.int32(tech_id, alliance_no);
  w.boolean(is_last_week);
}

void TechnicalBattleResultResponsePacket::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) {
    w.int32(info.kill_count);
    w.int64(info.past_time_ms);
    w.int32(info.best_score);
  }
  if (w.more()) {
    w.int32(info.reward_exp, info.reward_jexp, info.reward_money);
    for (auto& item : w.list16(info.reward_itemS)) w.int32(item.id, item.cnt);
  }
  auto& campaign = info.addCampaignReward;
  if (w.more()) w.int32(campaign.exp, campaign.jexp, campaign.money);
}

void TechnicalBattleClearListResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) w.int32(info.id, info.best_score);
}

static void Member(Wire& w, auto& member) {
  w.int32(member.character_no);
  w.uint8(member.job_no);
  w.uint16(member.level);
  w.typed1(member.name);
}

void TechnicalBattleRankingResponsePacket::Fields(Wire& w) {
  // Newer servers send the numbers of jobs once more, since they have outgrown a byte.
  bool largeJobNos = GameSystemBase::serverVersion >= Version{8, 0, 1, 0};
  int32_t kind = !single_dataS.empty() ? 1 : !multi_dataS.empty() ? 2 : !guild_dataS.empty() ? 3 : 4;
  w.uint8(kind);
  if (kind == 1) {
    for (auto& entry : w.list16(single_dataS)) {
      w.int32(entry.score);
      Member(w, entry);
      if (largeJobNos && w.more()) w.int32(entry.job_no);
    }
  } else if (kind == 2) {
    for (auto& party : w.list16(multi_dataS)) {
      w.int32(party.score);
      for (auto& member : w.list8(party.memberS)) Member(w, member);
      if (!largeJobNos) continue;
      for (auto& member : party.memberS) w.int32(member.job_no);
    }
  } else if (kind == 3) {
    for (auto& guild : w.list16(guild_dataS)) {
      w.int32(guild.score, guild.guild_no);
      w.typed1(guild.guild_name);
    }
  } else if (kind == 4) {
    for (auto& alliance : w.list16(alliance_dataS)) {
      w.int32(alliance.score, alliance.alliance_no);
      w.typed1(alliance.alliance_name);
    }
  }
}

void TechnicalBattleBestRankingListResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) w.int32(info.id, info.min_score, info.max_score);
}

void TechnicalBattleMembers::Fields(Wire& w) {
  for (auto& member : w.list32(infoS)) {
    w.int32(member.character_no, member.character_level);
    w.typed2(member.name);
    w.int32(member.job_no);
  }
}

void TechnicalBattleMobDropItemIdListResponsePacket::Fields(Wire& w) {
  for (auto& id : w.list32(dropItemIdList)) w.int32(id);
}
