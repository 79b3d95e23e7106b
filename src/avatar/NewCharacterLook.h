#pragma once
#include "types/AvatarDisplay.h"

/// How a new character of this sex looks: its first hair and face in their own colours, and nothing worn.
AvatarDisplay NewCharacterLook(int32_t gender);
