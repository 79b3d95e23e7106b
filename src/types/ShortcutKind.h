#pragma once

/// What a shortcut stands for.
enum class ShortcutKind : int32_t { Non, Skill, Item, Emotion, Attack, Jump, Step, Mount = 8, LearnedSkill, ItemUID };
