#pragma once
#include "types/AvatarDisplay.h"

struct HairBodyColorInfo;

/// How a new character of this sex looks: its first hair and face in their own colours, and nothing worn.
AvatarDisplay NewCharacterLook(int32_t gender);
/// Those that are missing are black.
std::vector<Color32> PlainColors(const AvatarColors& colors);
/// The colours of a look, as requests carry them.
HairBodyColorInfo ColorsOf(const AvatarDisplay& look);
