#include "battleroyale/PvPvEBattleRoyalResultRankUpDialog.h"

#include "core/wordings/battleroyale.h"
#include "core/wordings/hud.h"
#include "core/wordings/widgets.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

void PvPvEBattleRoyalResultRankUpDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(rankNameText, "rankNameText"), t(subRankNameText, "subRankNameText");
  t.list(prevRankIcon, "prevRankIcon", 1), t.list(nextRankIcon, "nextRankIcon", 1);
}

PvPvEBattleRoyalResultRankUpDialog* PvPvEBattleRoyalResultRankUpDialog::Make(std::string_view kind) {
  auto* dialog = UIUtil::CreatePanelUI<PvPvEBattleRoyalResultRankUpDialog>(
      fmt::format("UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalResult{}Dialog", kind), CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.yesText = Say(Text::NextUI1)});
  dialog->ClosableAfter(CloseTapInvalidSec);
  return dialog;
}

void PvPvEBattleRoyalResultRankUpDialog::SetRank(int32_t newRank, int32_t newSubRank, int32_t oldRank, int32_t) {
  SetTitle(Say(Text::Common_Rank));
  SetMessage(Say(Text::DResultUI16));
  for (auto& icon : prevRankIcon) SpritePackManager::instance()->SetRankIcon(icon.get(), oldRank);
  for (auto& icon : nextRankIcon) SpritePackManager::instance()->SetRankIcon(icon.get(), newRank);
  auto* rank = gr().arenaRankData.Find(newRank, newSubRank);
  rankNameText->text(rank ? rank->rankName : "");
  subRankNameText->text(rank ? rank->stepText() : "");
}
