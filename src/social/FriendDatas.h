#pragma once

/// The player's friends.
class FriendDatas {
 public:
  bool IsFriend(int32_t playerNo) const;
  int32_t FriendNum() const;
};
