#pragma once
#include "ui/framework/Dialogs.h"

/// Tells of a new rank, higher or lower.
class PvPvEBattleRoyalResultRankUpDialog : public OkDialog {
 public:
  static constexpr float CloseTapInvalidSec = 3;
  static PvPvEBattleRoyalResultRankUpDialog* CreateRankUp() { return Make("RankUp"); }
  static PvPvEBattleRoyalResultRankUpDialog* CreateRankDown() { return Make("RankDown"); }
  void SetRank(int32_t newRank, int32_t newSubRank, int32_t oldRank, int32_t oldSubRank);
  void Widgets(Template& t) override;

 private:
  static PvPvEBattleRoyalResultRankUpDialog* Make(std::string_view kind);
  Ref<Label> rankNameText, subRankNameText;
  std::vector<Ref<Image>> prevRankIcon, nextRankIcon;
};
