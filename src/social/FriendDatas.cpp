#include "social/FriendDatas.h"

bool FriendDatas::IsFriend(int32_t) const { return NotBuilt("the list of the player's friends"), false; }
