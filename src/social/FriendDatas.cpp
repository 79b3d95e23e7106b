#include "social/FriendDatas.h"

bool FriendDatas::IsFriend(int32_t) const { return NotBuilt("the list of the player's friends"), false; }
int32_t FriendDatas::FriendNum() const { return NotBuilt("the list of the player's friends"), 0; }
