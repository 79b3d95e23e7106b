#include "net/messages/Event.h"

#include "net/Packets.h"

void RegisterEventMessages(PacketRegistry& registry) {
  registry
      .Requests<Event201509GetScoreRequest, Event201509GetResultRequest, Event201509GetRewardIconRequest,
                InspectionNotifyRequestPacket, InspectionDisplayRequestPacket, InspectionDisplayFlagRequestPacket,
                InspectionRankingBoardOrderRequestPacket, InspectionRankingBoardMyRankRequestPacket,
                ChallengeItemListRequest, ChallengeItemPayRequest, ChallengeItemExpertRequest, ChallengeItemGainRequest,
                FacebookGainRequest, GoogleReviewGainRequest, IosReviewGainRequest, FacebookGainCheckRequest>();
  registry.Responses<Event201509GetScoreResponse, Event201509GetResultResponse, Event201509GetRewardIconResponse,
                     InspectionNotifyResponsePacket, InspectionDisplayResponsePacket,
                     InspectionDisplayFlagResponsePacket, InspectionRankingBoardOrderResponsePacket,
                     InspectionRankingBoardMyRankResponsePacket, ChallengeItemListResponse, ChallengeItemPayResponse,
                     ChallengeItemExpertResponse, ChallengeItemGainResponse, FacebookGainResponse,
                     GoogleReviewGainResponse, IosReviewGainResponse, FacebookGainCheckResponse>();
}

AvatarNiceEntryData::operator IAvatarPacket() const {
  IAvatarPacket look{*this};
  look.SexNo = genderTypeNo;
  look.FaceNo = faceTypeNo;
  look.HairNo = hairTypeNo;
  std::tie(look.EquipRightWeaponNo, look.EquipLeftWeaponNo, look.EquipHeadNo, look.EquipTopNo, look.EquipBottomNo) =
      std::tuple_cat(equipItemNoS);
  std::tie(look.AvatarTopNo, look.AvatarBottomNo, look.AvatarHeadNo, look.AvatarRightWeaponNo, look.AvatarLeftWeaponNo,
           look.AvatarAccessoryNoA, look.AvatarAccessoryNoB, look.AvatarAccessoryNoC, look.AvatarAccessoryNoD,
           look.AvatarAccessoryNoE, look.AvatarAccessoryNoF, look.AvatarAccessoryNoG, look.AvatarAccessoryNoH) =
      std::tuple_cat(avatarItemNoS);
  look.SkinColor.resize(4);
  look.HairColor.resize(4);
  return look;
}

void EventPacketDefine::Event201509ResultInfo::Fields(Wire& w) {
  w.int32(rank, kill_cnt);
  w.typed1(name);
  w.int32(level);
}

void Event201509GetRewardIconRequest::Fields(Wire& w) { w.int32(character_no); }

void InspectionDisplayRequestPacket::Fields(Wire& w) { w.boolean(display); }

void InspectionRankingBoardMyRankRequestPacket::Fields(Wire& w) { w.int32(characterNo); }

void ChallengeItemListRequest::Fields(Wire& w) { w.int32(floor_id); }

void ChallengeItemPayRequest::Fields(Wire& w) { w.int32(floor_id); }

void ChallengeItemExpertRequest::Fields(Wire& w) { w.int64(cost_item_uid); }

void ChallengeItemGainRequest::Fields(Wire& w) {
  w.int32(floor_id);
  w.boolean(to_garage);
  w.int16(amount);
  w.int32(request_item.item_no);
  w.uint8(request_item.uneven_reduce, request_item.slot_amount);
}

void Event201509GetScoreResponse::Fields(Wire& w) {
  w.int32(RestTime, info.rank, info.kill_cnt, info.rest_player_num);
  if (w.more()) {
    w.int32(info.now_phase, NextPhaseRestTime);
    w.boolean(info.is_final_phase, info.is_invincible);
  }
  if (w.more()) w.int32(StartRestTime);
}

void Event201509GetResultResponse::Fields(Wire& w) {
  myInfo.Fields(w);
  for (auto& info : w.list16(InfoS)) info.Fields(w);
}

void Event201509GetRewardIconResponse::Fields(Wire& w) { w.int32(icon_no); }

void InspectionNotifyResponsePacket::Fields(Wire& w) { w.int32(oldInspection, nowInspection, bestInspection); }

void InspectionDisplayFlagResponsePacket::Fields(Wire& w) { w.boolean(IsRelease); }

void InspectionRankingBoardOrderResponsePacket::Fields(Wire& w) {
  for (auto& row : w.list64(rankingInfo)) {
    w.int32(row.characterNo, row.rank);
    w.typed1(row.characterName);
    w.int32(row.inspection);
  }
  if (w.more()) {
    for (auto& row : rankingInfo) w.int16(row.feaure_no, row.level);
  }
  if (w.more()) {
    for (auto& row : rankingInfo) w.int32(row.feaure_no);
  }
}

void InspectionRankingBoardMyRankResponsePacket::Fields(Wire& w) {
  w.int32(rank);
  w.typed1(characterName);
  w.int32(inspection);
}

void ChallengeItemListResponse::Fields(Wire& w) {
  for (auto& box : w.list16(infoS)) {
    w.int32(box.floor_id);
    w.uint16(box.unknown_stack_count);
    w.uint8(box.state);
    for (auto& item : w.list16(box.itemS)) {
      w.int32(item.item_no);
      w.int16(item.item_amount);
      w.int32(item.build_lv);
      w.uint8(item.uneven_reduce, item.slot_capcity, item.slot_amount);
    }
  }
}

void FacebookGainCheckResponse::Fields(Wire& w) {
  w.boolean(facebook, google_review);
  if (w.more()) w.boolean(ios_review);
}
