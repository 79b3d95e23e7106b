#pragma once

/// The player's friends.
class FriendDatas {
 public:
  bool IsFriend(int32_t playerNo) const;
  Task Update(bool /*force*/) { return NotBuilt("friends"), Task(); }
};
