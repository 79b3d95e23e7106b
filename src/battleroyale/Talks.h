#pragma once
#include "data/tables/TutorialData.h"

/// Somebody explains something: a talk whose wording has this name, then pages of tips. Either may be missing. Other
/// notices wait.
Task ShowTalk(std::string wordingKey, std::vector<const TutorialTipsElement*> tips);
/// The same for a number that the player has reached, once the screen is clear.
Task ShowTalkFor(std::string_view wordingKey, TutorialTipsElement::Type tips, int32_t number);
