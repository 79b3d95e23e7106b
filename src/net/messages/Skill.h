#pragma once
#include "net/messages/Message.h"

constexpr PacketType PACKET_SKILL_USE{77}, PACKET_TYPE_GUILD_LERNING_KBN{98}, PACKET_TYPE_JOB_CHANGE_KBN{158},
    PACKET_TYPE_LERNING_SKILL_LOAD_KBN{165}, PACKET_TYPE_LERNING_SKILL_RESET_KBN{166},
    PACKET_TYPE_LERNING_SKILL_LERN_KBN{167}, PACKET_TYPE_JOB_MODIFY{174}, PACKET_TYPE_JOB_STRAGE{175};

void RegisterSkillMessages(PacketRegistry& registry);

struct LerningSkillLoadRequest {
  static constexpr auto packetId = PACKET_TYPE_LERNING_SKILL_LOAD_KBN;
  bool request_all = false, request_gage = false;
  void Fields(Wire& w);
};

struct LerningSkillLoadResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_LERNING_SKILL_LOAD_KBN;
  struct LerningSkillInfo {
    int32_t skillitem_no = 0;
    std::chrono::milliseconds charged_time{};
    std::optional<bool> enable;
  };
  struct PassiveSkillSlots {
    std::vector<int32_t> slots;
    void Fields(Wire& w);
  };
  std::vector<LerningSkillInfo> infoS;
  PassiveSkillSlots passive_skill_slots;
  int32_t player_no = 0;
  std::vector<int32_t> slot_skillitem_noS;

  std::vector<int32_t> skillitem_noS() const;
  void Fields(Wire& w);
};

struct LerningSkillLernRequest {
  static constexpr auto packetId = PACKET_TYPE_LERNING_SKILL_LERN_KBN;
  int32_t skillitem_no = 0;
  void Fields(Wire& w);
};

struct LerningSkillLernResponsePacket : OnlyResult<PACKET_TYPE_LERNING_SKILL_LERN_KBN> {};

struct LerningSkillResetRequest {
  static constexpr auto packetId = PACKET_TYPE_LERNING_SKILL_RESET_KBN;
  int32_t targetFeatureNo = 0;
  void Fields(Wire& w);
};

struct LerningSkillResetResponsePacket : OnlyResult<PACKET_TYPE_LERNING_SKILL_RESET_KBN> {};

struct LerningSkillUseRequest {
  static constexpr auto packetId = PACKET_SKILL_USE;
  int32_t skillitem_no = 0;
  bool enable = false;
  void Fields(Wire& w);
};

struct LerningSkillUseResponse : OnlyResult<PACKET_SKILL_USE> {};

struct LerningGuildSkillRequest {
  static constexpr auto packetId = PACKET_TYPE_GUILD_LERNING_KBN;
  int32_t skill_no = 0;
  void Fields(Wire& w);
};

struct LerningGuildSkillRespons : OnlyResult<PACKET_TYPE_GUILD_LERNING_KBN> {};

struct JobChangeRequest {
  static constexpr auto packetId = PACKET_TYPE_JOB_CHANGE_KBN;
  int32_t job_no = 0;
  void Fields(Wire& w);
};

struct JobChangeRespons {
  static constexpr auto packetId = PACKET_TYPE_JOB_CHANGE_KBN;
  ServerApiResult result{};
  int32_t takeOff = 0;
  void Fields(Wire& w);
};

struct JobModifyRequest {
  static constexpr auto packetId = PACKET_TYPE_JOB_MODIFY;
  int32_t job_no = 0, master_skillitem_no = 0;
  void Fields(Wire& w);
};

struct JobModifyResponse : OnlyResult<PACKET_TYPE_JOB_MODIFY> {};
struct JobStrageRequest : EmptyMessage<PACKET_TYPE_JOB_STRAGE> {};

struct JobStrageRespons {
  static constexpr auto packetId = PACKET_TYPE_JOB_STRAGE;
  struct JobStrageInfo {
    int32_t job_no = 0, job_exp = 0, job_level = 0, master_skillitem_no = 0;
    bool is_skill_complete = false;
  };
  std::vector<JobStrageInfo> infoS;
  void Fields(Wire& w);
};
