/*
 * Puts the guild packets for permissions, message board, payments, garage, skills, mergers,
 * rankings and event logs into wire form and back. Some layouts depend on content: a level-up
 * condition picks its own fields, a room item has parts that depend on w.since, and some answers
 * have parts behind w.more(). GuildSkillListResponse also converts, as running skills are sent as
 * time left and kept as a point on frameClock.realTime.
 */
#include "net/messages/GuildBoard.h"

#include "net/Packets.h"

void RegisterGuildBoardMessages(PacketRegistry& registry) {
  registry.Requests<GuildPermissionSetRequest, GuildPermissionGetRequest, GuildImageUploadedRequest,
                    GuildImageCancelUploadedRequest, GuildCdnPathRequest, GuildMessageListRequest,
                    GuildMessagePostRequest, GuildMessageDeleteRequest, GuildPaymentRequest, GuildPaymentListRequest,
                    GuildGarageMovetoBagRequest, GuildSkillListRequest, GuildSkillUseRequest, GuildLevelUpCheckRequest,
                    GuildGaragePutItemRequest, GuildGarageDisposeItemRequest, GuildGarageGetAllItemRequest,
                    GuildMergeAskRequestPacket, GuildMergeAnswerRequestPacket, GuildMergeChengeRequestFlgRequestPacket,
                    GuildInspectionRankingListRequestPacket, GuildInspectionRankingMyRankRequestPacket,
                    GuildEventLogGetRequest>();
  registry.Responses<
      GuildPermissionSetRespons, GuildImageUploadedRespons, GuildImageCancelUploadedRespons, GuildMessagePostResponse,
      GuildMessageDeleteResponse, GuildPaymentRespons, GuildPaymentListRespons, GuildGarageMovetoBagRespons,
      GuildSkillUseResponse, GuildGaragePutItemResponse, GuildMergeAskResponsePacket, GuildMergeAnswerResponsePacket,
      GuildMergeChengeRequestFlgResponsePacket, GuildPermissionGetRespons, GuildCdnPathRespons,
      GuildMessageListResponse, GuildSkillListResponse, GuildLevelUpCheckResponse, GuildGarageDisposeItemResponse,
      GuildGarageGetAllItemResponse, GuildMergePromptResponsePacket, GuildMergeResultNotifiyResponsePacket,
      GuildInspectionRankingListResponsePacket, GuildInspectionRankingMyRankResponsePacket, GuildEventLogGetResponse>();
}

void GuildLevelUpCheckInfo::Fields(Wire& w) {
  using enum GuildLevelUpCondType;
  // Has to go first, since the branches below depend on it when reading. A MEMBER condition is the
  // type byte, two bytes of member_cnt and the title; a type outside the three branches has just
  // the title.
  w.uint8(condType);
  if (condType == GUILD_POINT) {
    w.int64(guild_point);
  } else if (condType == SKILL_LEARN) {
    for (auto& no : w.list32(skillarray)) w.int32(no);
    w.uint8(skill_learn_cnt);
  } else if (condType == MEMBER) {
    w.uint16(member_cnt);
  }
  w.string1(wordingTitle);
}

void GuildEventLog::Fields(Wire& w) {
  w.int32(event_log_type);
  w.string2(option1, option2);
  w.dateOrNone(create_date);
}

void GuildRoomLayoutInfo::Fields(Wire& w) {
  w.int64(item_unique_id);
  w.int32(item_no, client_position_1, client_position_2, direction);
  w.int64(parent_item_id);
  w.int32(attach_point);
  w.float32(hp_per);
  // The fields behind since stand at the end in rising order. client_position_3 is therefore apart
  // from the other two positions; put beside them, it would shift direction and everything after
  // it.
  if (w.since(1)) w.seat(seat_no);
  if (w.since(2)) w.uint8(team_type);
  if (w.since(3)) w.int32(client_position_3);
}

void GuildPermissionSetRequest::Fields(Wire& w) {
  w.int32(charactor_no);
  w.boolean(scout_permission, garage_permission);
}

void GuildPermissionGetRequest::Fields(Wire& w) { w.int32(charactor_no); }

void GuildCdnPathRequest::Fields(Wire& w) { w.int32(guild_no); }

void GuildMessageListRequest::Fields(Wire& w) { w.int32(limit_start, row_count); }

void GuildMessagePostRequest::Fields(Wire& w) { w.typed2(message); }

void GuildMessageDeleteRequest::Fields(Wire& w) { w.int16(message_no); }

void GuildPaymentRequest::Fields(Wire& w) {
  // This place comes before item_uid and has no member; without it the later values would be
  // shifted.
  w.skip(4);
  w.int64(item_uid);
  w.int32(amount);
  w.boolean(is_garage);
}

void GuildPaymentListRequest::Fields(Wire& w) {
  w.skip(4);
  for (auto& info : w.list32(infoS)) {
    w.int64(info.uid);
    w.int16(info.count);
  }
}

void GuildGarageMovetoBagRequest::Fields(Wire& w) {
  w.skip(4);
  w.int64(item_uid);
  w.int32(amount);
}

void GuildSkillUseRequest::Fields(Wire& w) { w.int32(skill_no, enable_time); }

void GuildLevelUpCheckRequest::Fields(Wire& w) { w.skip(1, 2); }

void GuildGaragePutItemRequest::Fields(Wire& w) {
  w.int32(item_no);
  // stack has two bytes here but four in GuildGarageDisposeItemRequest.
  w.int16(stack);
}

void GuildGarageDisposeItemRequest::Fields(Wire& w) { w.int32(item_no, stack); }

void GuildMergeAskRequestPacket::Fields(Wire& w) { w.int32(guildNo); }

void GuildMergeAnswerRequestPacket::Fields(Wire& w) {
  w.int32(ask_chara_no, ask_guild_no);
  w.boolean(yes);
}

void GuildMergeChengeRequestFlgRequestPacket::Fields(Wire& w) { w.boolean(yes); }

void GuildEventLogGetRequest::Fields(Wire& w) {
  w.int32(guild_no);
  w.int16(page);
}

void GuildPermissionGetRespons::Fields(Wire& w) {
  w.int32(guild_no);
  w.boolean(permission_scout, permission_garage);
}

void GuildCdnPathRespons::Fields(Wire& w) {
  w.int32(result, guild_no);
  w.string2(path);
}

void GuildMessageListResponse::Fields(Wire& w) {
  for (auto& post : w.list16(infoS)) {
    w.int32(post.charactor_no);
    w.typed1(post.name);
    w.typed2(post.message);
  }
  // Dates, then numbers, each as a column over the posts already listed: for two posts the body
  // goes on with date, date, number, number, isNext.
  if (w.more()) {
    for (auto& post : infoS) w.dateOrNone(post.update_date);
  }
  if (w.more()) {
    for (auto& post : infoS) w.int16(post.message_no);
  }
  if (w.more()) w.boolean(isNext);
}

void GuildSkillListResponse::Fields(Wire& w) {
  for (auto& skill : w.list16(infoS)) w.int32(skill.skill_no);

  struct Use {
    size_t skill = 0;
    int32_t milliseconds = 0;
  };
  std::vector<Use> uses;
  double now = frameClock.realTime;
  // Runs only when writing; when reading, uses starts empty and the packet fills it.
  for (size_t i = 0; !w.reading() && i < infoS.size(); ++i) {
    double left = infoS[i].enable_time - now;
    // Only skills with time left are sent, each with its position in infoS. At now 100 an
    // enable_time of 102.5 gives 2500, and one of 99 is left out. As int32, the milliseconds reach
    // to about 24.8 days.
    if (left > 0) uses.push_back({i, static_cast<int32_t>(std::lround(left * 1000))});
  }
  for (auto& use : w.list16(uses)) {
    // The size goes along because the index is used on infoS just below; the skills must therefore
    // be listed before the uses.
    w.index16(use.skill, infoS.size());
    w.int32(use.milliseconds);
    // Turns time left back into local time: 2500 read at now 40 gives 42.5. The divisor is a
    // double; an integer one would cut that to 42.
    if (w.reading() && use.milliseconds > 0) infoS[use.skill].enable_time = now + use.milliseconds / 1000.;
  }
  if (!w.more()) return;
  // infoS already holds its entries and their enable_time here, so this part only adds member_cnt.
  for (auto& skill : w.first16(infoS)) w.int32(skill.member_cnt);
}

void GuildLevelUpCheckResponse::Fields(Wire& w) {
  w.int32(result);
  for (auto& info : w.list8(infoS)) info.Fields(w);
}

void GuildGarageDisposeItemResponse::Fields(Wire& w) { w.int32(result, item_no, stack); }

void GuildGarageGetAllItemResponse::Fields(Wire& w) {
  w.int32(result);
  for (auto& item : w.list32(itemlist)) w.int32(item.item_no, item.stack);
}

void GuildMergePromptResponsePacket::Fields(Wire& w) {
  w.int32(ask_chara_no);
  w.typed2(ask_chara_name);
  w.int32(ask_guild_no);
}

void GuildMergeResultNotifiyResponsePacket::Fields(Wire& w) {
  w.int32(result, target_guild_no);
  w.boolean(answer);
}

void GuildInspectionRankingListResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list32(rankingInfo)) {
    w.int32(info.guildNo, info.rank);
    w.typed2(info.characterName);
    // Eight bytes here, but four for inspection in GuildInspectionRankingMyRankResponsePacket.
    w.int64(info.inspection);
  }
}

void GuildInspectionRankingMyRankResponsePacket::Fields(Wire& w) {
  w.int32(guildNo, rank);
  w.typed2(guildName);
  w.int32(inspection);
}

void GuildEventLogGetResponse::Fields(Wire& w) {
  w.int32(result, guild_no);
  w.uint16(page);
  for (auto& entry : w.list32(event_log_list)) w.record(entry);
}

// position is printed but is not among the values Fields moves, so reading a packet does not
// change it. The two literals form one format string whose ten placeholders are matched by order,
// so a new one needs its argument at the same place.
std::string GuildRoomLayoutInfo::ToString() const {
  return fmt::format(
      "item_unique_id{} item_no:{} position:({}, {}, {}), direction:{}, parent_item_id:{}, attach_point:{} "
      "client_position_1:{} client_position_2:{}",
      item_unique_id, item_no, position.x, position.y, position.z, direction, parent_item_id, attach_point,
      client_position_1, client_position_2);
}
