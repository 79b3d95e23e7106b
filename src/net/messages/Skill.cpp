#include "net/messages/Skill.h"

#include "net/Packets.h"

void RegisterSkillMessages(PacketRegistry& registry) {
  registry.Requests<LerningSkillLoadRequest, LerningSkillLernRequest, LerningSkillResetRequest, LerningSkillUseRequest,
                    LerningGuildSkillRequest, JobChangeRequest, JobModifyRequest, JobStrageRequest>();
  registry.Responses<LerningSkillLoadResponsePacket, LerningSkillLernResponsePacket, LerningSkillResetResponsePacket,
                     LerningSkillUseResponse, LerningGuildSkillRespons, JobChangeRespons, JobModifyResponse,
                     JobStrageRespons>();
}

void LerningSkillLoadResponsePacket::PassiveSkillSlots::Fields(Wire& w) {
  for (auto& slot : w.list16(slots)) w.int32(slot);
}

void LerningSkillLoadRequest::Fields(Wire& w) { w.boolean(request_all, request_gage); }

void LerningSkillLoadResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) w.int32(info.skillitem_no);
  w.record(passive_skill_slots);
  if (w.more() && w.present(true)) {
    std::vector<LerningSkillInfo> states;  // of the skills that have one
    if (!w.reading())
      std::ranges::copy_if(infoS, std::back_inserter(states), [](auto& info) { return info.enable.has_value(); });
    for (auto& state : w.list16(states)) {
      auto charged = static_cast<int32_t>(state.charged_time.count());
      bool enable = state.enable.value_or(false);
      w.int32(state.skillitem_no, charged);
      w.boolean(enable);
      if (!w.reading()) continue;
      auto info = std::ranges::find(infoS, state.skillitem_no, &LerningSkillInfo::skillitem_no);
      if (info != infoS.end()) *info = {state.skillitem_no, std::chrono::milliseconds(charged), enable};
    }
  }
  if (!w.more()) return;
  w.int32(player_no);
  if (w.more()) {
    for (auto& no : w.list32(slot_skillitem_noS)) w.int32(no);
  }
  std::vector<int32_t> dropped;
  if (w.more()) {
    for (auto& value : w.listOrNone32(dropped)) w.int32(value);
  }
}

void LerningSkillLernRequest::Fields(Wire& w) { w.int32(skillitem_no); }

void LerningSkillResetRequest::Fields(Wire& w) { w.int32(targetFeatureNo); }

void LerningSkillUseRequest::Fields(Wire& w) {
  w.int32(skillitem_no);
  w.boolean(enable);
}

void LerningGuildSkillRequest::Fields(Wire& w) {
  w.skip(4);
  w.int32(skill_no);
}

void JobChangeRequest::Fields(Wire& w) { w.int32(job_no); }

void JobChangeRespons::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) w.int32(takeOff);
}

void JobModifyRequest::Fields(Wire& w) {
  w.uint8(job_no);
  w.int32(master_skillitem_no, job_no);
}

void JobStrageRespons::Fields(Wire& w) {
  for (auto& info : w.list16(infoS)) {
    w.uint8(info.job_no);
    w.int32(info.job_exp, info.master_skillitem_no);
  }
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(infoS, read);
  };
  each([&](auto& info) { w.boolean(info.is_skill_complete); });
  each([&](auto& info) { w.int32(info.job_level); });
  each([&](auto& info) { w.int32(info.job_no); });
}

std::vector<int32_t> LerningSkillLoadResponsePacket::skillitem_noS() const {
  std::vector<int32_t> numbers;
  for (auto& info : infoS) numbers.push_back(info.skillitem_no);
  return numbers;
}
