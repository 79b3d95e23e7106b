#pragma once

/// Says that the character has a new level, and then what that has unlocked.
Task ShowLevelUp(int32_t levelBefore, int32_t level);
