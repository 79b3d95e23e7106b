#include "rooms/ArenaSeasonResultDialog.h"

#include "api/CommonUtil.h"
#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/hud.h"
#include "core/wordings/items.h"
#include "core/wordings/progress.h"
#include "core/wordings/social.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "progress/RankPoint_RankingBarController.h"
#include "rooms/ArenaRankReward.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

std::string Day(DateTime date) { return FormatDate(date, Say(Text::Common_TimeFormat2)); }

}  // namespace

void ArenaSeasonResultDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t.list(pages, "pages", 2);
  t(page1.uppperMessage, "uppperMessage1"), t(page1.rankTitle, "rankTitle"), t(page1.rankIcon, "rankIcon");
  t(page1.rankName, "rankName"), t(page1.rank.grid, "rankRewardGrid"), t(page1.rank.noneText, "rankRewardNoneText");
  t(page1.rankingTitle, "rankingTitle"), t(page1.rankingIcon, "rankingIcon"), t(page1.rankingName, "rankingName");
  t(page1.ranking.grid, "rankingRewardGrid"), t(page1.ranking.noneText, "rankingRewardNoneText");
  t(page1.lowerMessage, "lowerMessage1");
  t(page2.uppperMessage, "uppperMessage2"), t(page2.beforeTitle, "beforeTitle");
  t(page2.beforeRankIcon, "beforeRankIcon"), t(page2.beforeRankName, "beforeRankName");
  t(page2.afterTitle, "afterTitle"), t(page2.afterRankIcon, "afterRankIcon"), t(page2.afterRankName, "afterRankName");
  t(page2.seasonTitle, "seasonTitle"), t(page2.seasonPeriod, "seasonPeriod"), t(page2.lowerMessage, "lowerMessage2");
}

ArenaSeasonResultDialog* ArenaSeasonResultDialog::Create(Function<void(bool)> resultAction,
                                                         const PvPvEBattleRoyalCharacterRankInfo& oldSeason,
                                                         const PvPvEBattleRoyalCharacterRankInfo& newSeason) {
  auto* dialog = UIUtil::CreatePanelUI<ArenaSeasonResultDialog>("UGUI/Arena/ArenaSeasonResultDialog",
                                                                CanvasManager::Layer::Dialog);
  dialog->Fill(std::move(resultAction), {.title = Say(Text::DArenaUI24)});
  dialog->SelectFirstObject();
  dialog->UpdatePage(0);
  dialog->SetElement(oldSeason, newSeason);
  return dialog;
}

// --- the pages

void ArenaSeasonResultDialog::UpdatePage(size_t index) {
  pageIndex = index;
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->active(i == index);
  button()->SetText(index + 1 < pages.size() ? Text::NextUI1 : Text::CloseUI1);
}

void ArenaSeasonResultDialog::OnClick() {
  if (pageIndex + 1 < pages.size()) return UpdatePage(pageIndex + 1);
  Answer(DefaultResult);
}

void ArenaSeasonResultDialog::SetElement(const PvPvEBattleRoyalCharacterRankInfo& oldSeason,
                                         const PvPvEBattleRoyalCharacterRankInfo& newSeason) {
  auto* ended = gr().arenaSeasonData.Find(oldSeason.season_id);
  auto* current = gr().arenaSeasonData.Find(newSeason.season_id);
  auto* oldRank = gr().arenaRankData.Find(oldSeason);
  auto* newRank = gr().arenaRankData.Find(newSeason);
  if (!ended || !current || !oldRank || !newRank) return;
  auto* sprites = SpritePackManager::instance();

  page1.uppperMessage->text(Say(Text::DArenaUI6, Day(ended->endDateTime)));
  page1.lowerMessage->text(Say(Text::DArenaUI9));
  page1.rankTitle->text(Say(Text::DArenaUI7));
  page1.rankName->text(oldRank->fullName());
  sprites->SetRankIcon(page1.rankIcon.get(), oldSeason.rank);
  ShowRewards(page1.rank, gr().arenaRewardData.GetRankRewards(ended->rewardGroupId, oldSeason.rank));
  page1.rankingTitle->text(Say(Text::DArenaUI8));
  page1.rankingName->text(CommonUtil::GetRankingText(oldSeason.ranking));
  page1.rankingName->object().active(!ShowMedal(*page1.rankingIcon, oldSeason.ranking));
  ShowRewards(page1.ranking, gr().arenaRewardData.GetRankingRewards(ended->rewardGroupId, oldSeason.ranking));

  page2.uppperMessage->text(Say(Text::DArenaUI10));
  page2.lowerMessage->text(Say(Text::DArenaUI14));
  page2.beforeTitle->text(Say(Text::DArenaUI11));
  page2.beforeRankName->text(oldRank->fullName());
  sprites->SetRankIcon(page2.beforeRankIcon.get(), oldSeason.rank);
  page2.afterTitle->text(Say(Text::DArenaUI12));
  page2.afterRankName->text(newRank->fullName());
  sprites->SetRankIcon(page2.afterRankIcon.get(), newSeason.rank);
  page2.seasonTitle->text(Say(Text::DArenaUI13));
  page2.seasonPeriod->text(
      Say(Text::SoloRankingPeriodNotify, current->title(), Day(current->startDateTime), Day(current->endDateTime)));
}

void ArenaSeasonResultDialog::ShowRewards(const Rewards& place,
                                          const std::pair<int32_t, std::vector<AmountItemInfo>>& rewards) {
  using Icons = RankPoint_RankingBarController;
  auto& [gold, items] = rewards;
  Icons::CreateGoldIcon(place.grid.get(), gold);
  for (auto& item : items) {
    Icons::CreateIcon(place.grid.get(), item.item_no, item.item_amount,
                      [this](ItemAmountIconButton* icon) { detail.Open(icon->id, taskBlockGroup); });
  }
  place.noneText->text(Say(Text::AvatarChangeUI15));
  place.noneText->object().active(gold < 1 && items.empty());
}
