#pragma once
#include "api/Exchange.h"
#include "net/messages/Progress.h"

namespace CommonApi {

/// How far the player has come, with every achievement or with some.
inline auto AchieveGetStatusListStart() {
  return Exchange<AchieveStatusListResponsePacket>(AchieveStatusListRequest(),
                                                   [](auto& answer) { return !answer.id_request_flg; });
}
inline auto AchieveGetStatusListStart(std::vector<int32_t> achieve_nos) {
  return Exchange<AchieveStatusListResponsePacket>(AchieveStatusListRequest{std::move(achieve_nos)},
                                                   [](auto& answer) { return answer.id_request_flg; });
}
/// What was reached, by the player or by another character.
inline auto AchieveGetClearInfoListStart(int32_t character_no = 0) {
  return Exchange<AchieveClearListResponsePacket>(AchieveClearListRequest{character_no});
}
inline auto AchieveGetClearListStart() { return AchieveGetClearInfoListStart(); }
inline auto AchieveGainStart(int32_t achieve_id) {
  return Exchange<AchieveGainResponsePacket>(AchieveGainRequest{achieve_id},
                                             [=](auto& answer) { return answer.achieve_no == achieve_id; });
}

}  // namespace CommonApi
