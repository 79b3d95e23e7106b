#include "rooms/ArenaRankReward.h"

#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/progress.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "ui/framework/FrameWindowSingleView.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

bool ShowMedal(Image& image, int32_t ranking) {
  bool hasMedal = ranking >= 1 && ranking <= 3;
  image.object().active(hasMedal);
  if (hasMedal) {
    SpritePackManager::instance()->GetSprite(&image, SpritePackManager::AtlasType::AvatarRanking,
                                             fmt::format("avatar_ranking_rank_icon_{}", ranking));
  }
  return hasMedal;
}

// --- a row

void ArenaRankRewardCellView::Widgets(Template& t) {
  t(rankIcon, "rankIcon"), t(titleText, "titleText"), t(rewardIconRoot, "rewardIconRoot");
}

void ArenaRankRewardCellView::UpdateRankContent(const ArenaRewardElement& element) {
  SpritePackManager::instance()->SetRankIcon(rankIcon.get(), element.rank);
  titleText->text(gr().arenaRankData.GetRankName(element.rank));
  bool isOwn = PlayerController::inst && PlayerController::inst->playerStatus.pvpve_rank_info.rank == element.rank;
  titleText->color(isOwn ? Color::Bytes(0xffeb04ff) : UIUtil::DefaultAvailableColor2);
  UpdateRewards(element);
}

void ArenaRankRewardCellView::UpdateRankingContent(const ArenaRewardElement& element,
                                                   const ArenaRewardElement* nextElement) {
  int32_t from = element.ranking, to = nextElement ? nextElement->ranking - 1 : INT32_MAX;
  bool isMedal = ShowMedal(*rankIcon, from == to ? from : 0);
  titleText->object().parent()->active(!isMedal);
  titleText->text(from == to    ? std::to_string(from)
                  : nextElement ? fmt::format("{} - {}", from, to)
                                : fmt::format("{} - ", from));
  UpdateRewards(element);
}

void ArenaRankRewardCellView::UpdateRewards(const ArenaRewardElement& element) {
  using Icons = RankPoint_RankingBarController;
  for (auto& icon : std::exchange(icons, {})) {
    if (icon) Destroy(&icon->object());
  }
  auto keep = [this](ItemAmountIconButton* icon) {
    if (icon) icons.emplace_back(icon);
  };
  keep(Icons::CreateGoldIcon(rewardIconRoot.get(), element.gold));
  for (auto& reward : element.rewards) {
    keep(Icons::CreateIcon(rewardIconRoot.get(), reward.item_no, reward.item_amount,
                           [this](ItemAmountIconButton* icon) { onClickRewardIcon(icon->id); }));
  }
}

// --- the page

ArenaRankRewardContentViewController* ArenaRankRewardContentViewController::Create() {
  auto* page = UIUtil::CreateUI<TowerAchievementContentView>(TowerAchievementContentView::templatePath);
  auto* controller = page->object().GetOrAdd<ArenaRankRewardContentViewController>();
  controller->contentView(page);
  return controller;
}

void ArenaRankRewardContentViewController::Open(int32_t seasonId) {
  auto* page = Create();
  auto* window = FrameWindowSingleView::Create(page->contentView(), {.title = Say(Text::DArenaUI3)});
  page->frameWindowController = window;
  page->StartContent(seasonId);
  MainMenuExec::Open(window);
}

void ArenaRankRewardContentViewController::StartContent(int32_t seasonId) {
  auto* seasonElement = gr().arenaSeasonData.Find(seasonId);
  if (!seasonElement) return;
  auto copy = [](const auto& rows) { return std::vector<const ArenaRewardElement*>(rows.begin(), rows.end()); };
  rankElements = copy(gr().arenaRewardData.GetRankElements(seasonElement->rewardGroupId));
  rankingElements = copy(gr().arenaRewardData.GetRankingElements(seasonElement->rewardGroupId));
  TowerAchievementContentView& view = *contentView();
  view._closeButton->SetText(Text::CloseUI1);
  view._closeButton->button()->clicked.Add(this, [this] { frameWindowController->Close(); });
  view._tabView->object().active(true);
  for (auto [tab, title] : {std::pair{Tab::Rank, Text::DArenaUI23}, {Tab::Ranking, Text::DArenaUI22}}) {
    view._tabView->AddTab(static_cast<int32_t>(tab), Say(title),
                          [this](int32_t id) { return SwitchTab(static_cast<Tab>(id)); });
  }
  view._tabView->SetTab(static_cast<int32_t>(Tab::Rank));
  view._titleText->text(seasonElement->title());
  view._messageText->text(Say(Text::DArenaUI4));
}

bool ArenaRankRewardContentViewController::SwitchTab(Tab tab) {
  if (std::exchange(currentTab, tab) == tab) return true;
  TowerAchievementContentView& view = *contentView();
  for (auto& cell : std::exchange(view.cellList, {})) {
    if (cell) Destroy(cell.get());
  }
  auto& elements = tab == Tab::Ranking ? rankingElements : rankElements;
  for (size_t i = 0; i < elements.size(); ++i) {
    auto* cell = UIUtil::CreateUI<ArenaRankRewardCellView>(ArenaRankRewardCellView::templatePath,
                                                           &view._scrollRect->content->object());
    if (tab == Tab::Ranking) {
      cell->UpdateRankingContent(*elements[i], i + 1 < elements.size() ? elements[i + 1] : nullptr);
    } else {
      cell->UpdateRankContent(*elements[i]);
    }
    cell->onClickRewardIcon.Add(this, [this](int32_t itemNo) { OnClickReward(itemNo); });
    view.cellList.emplace_back(&cell->object());
  }
  view._scrollRect->ScrollToTop();
  return true;
}
