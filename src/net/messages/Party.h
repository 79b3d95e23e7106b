#pragma once
#include "net/PacketType.h"
#include "types/SeatNo.h"

void RegisterPartyMessages(PacketRegistry& registry);

struct PartyMemberInfo {
  int32_t playerNo = 0;
  SeatNo seatNo;
  std::string name;
  int32_t jobNo = 0;
  int32_t lv = 0;
  float hpRate = 0;
  float mpRate = 0;
  bool logined = false;
  int32_t login_channel = 0;
  uint8_t autohunt_status = 0;
  int32_t login_field_no = 0;
  int32_t rank = 0;
  int32_t title_id_adjective = 0;
  int32_t title_id_noun = 0;
  int32_t standby_pose_id = 0;
  int32_t inspection = 0;
  void Fields(Wire& w);
};

struct PartyInfoRequest {
  static constexpr auto packetId = PARTY_INFO;
  bool request_login = false;
  void Fields(Wire& w);
};

/// The answer to `PartyInfoRequest`; the server also sends it on its own.
struct PartyInfoResponse {
  static constexpr auto packetId = PARTY_INFO;
  int64_t party_id = 0;
  std::vector<PartyMemberInfo> memberInfoS;
  PartyMemberInfo leaderInfo;
  int32_t party_type = 0;
  void Fields(Wire& w);
};
