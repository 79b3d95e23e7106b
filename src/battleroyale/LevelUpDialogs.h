#pragma once
#include "ui/framework/Dialogs.h"

/// Says that the character has a new level.
class PvPvEBattleRoyalResultLvUpDialog : public OkDialog {
 public:
  static constexpr float CloseTapInvalidSec = 1.5f;
  static PvPvEBattleRoyalResultLvUpDialog* Create(int32_t newLv);
  void Widgets(Template& t) override;

 private:
  Ref<Label> lvTitleText, lvValueText;
};

/// What the new levels have unlocked.
class PvPvEBattleRoyalResultLvUpUnlockContentsDialog : public OkDialog {
 public:
  enum Kind : uint8_t { Skills, Emotions, Poses, Contents, KindCount };
  /// A line for each thing.
  using UnlockContentsData = std::array<std::string, KindCount>;
  static UnlockContentsData Unlocked(int32_t oldLv, int32_t newLv);
  /// Null when there is nothing.
  static PvPvEBattleRoyalResultLvUpUnlockContentsDialog* Create(const UnlockContentsData& data);
  void Widgets(Template& t) override;

 private:
  struct Group {
    Ref<SceneObject> root;
    Ref<Label> title, value;
  };
  std::array<Group, KindCount> groups;
};

/// Opens both at once; the second may be missing.
std::vector<Ref<DialogBase>> OpenLevelUpDialogs(int32_t levelBefore, int32_t level);
/// The same, until the player has closed them.
Task ShowLevelUp(int32_t levelBefore, int32_t level);
