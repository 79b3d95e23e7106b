#pragma once
#include "types/AvatarDisplay.h"

struct HairBodyColorInfo;

/// How a new character of this sex looks: its first hair and face in their own colours, and nothing worn.
AvatarDisplay NewCharacterLook(int32_t gender);
/// The colours of a look, as requests carry them; those that are missing are black.
HairBodyColorInfo ColorsOf(const AvatarDisplay& look);
