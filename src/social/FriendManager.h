#pragma once
#include "types/ServerApiResult.h"

/// Invitations and requests that wait for an answer.
class FriendManager : public Component {
 public:
  enum class ApplyKind : int32_t { Party, Friend, Guild };
  std::optional<int32_t> applyingPlayerNoPlayerNo;  ///< whom the player has asked to be a friend

  void FriendResult(ServerApiResult, bool /*userResult*/, int32_t /*characterNo*/) { NotBuilt("answers of friends"); }
  void ApplyListAdd(int32_t /*characterNo*/, const std::string& /*name*/, const std::string& /*message*/, ApplyKind,
                    int64_t /*partyNo*/) {
    NotBuilt("invitations");
  }
  void AddGuildInviteInfo(int32_t /*characterNo*/, const std::string& /*name*/, int32_t /*guildNo*/,
                          const std::string& /*message*/) {
    NotBuilt("invitations");
  }
  void ApplyListReset() {}
};
