/*
 * Fills two pages about arena battles: the list of them, and the players of the one that was
 * tapped. Both ask the server when they start, with the Connecting overlay up, and then filter or
 * sort the answer before it is shown. The list hands over only a room number, with which the
 * second page loads its own details.
 */
#include "social/ArenaRecords.h"

#include "api/BattleRoyal.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/social.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "rooms/ArenaRankReward.h"
#include "ui/framework/UIUtil.h"

using Atlas = SpritePackManager::AtlasType;
using Players = ArenaRecordPlayersContentController;

// --- the battles

Task ArenaRecordContentViewController::OnStarted() {
  auto& view = *contentView();
  view.NoneContentText(Say(Text::BattleRecordUI3));
  view.SetBars<DungeonRecordContentCell>(
      this, [this](auto& cell, int32_t index) { SetBarInfo(cell, index); },
      [this](int32_t index) {
        // A tap is ignored while the list still loads or a detail page is being opened, as both
        // hold a block on this group.
        if (!taskBlockGroup.isBlocking()) StartTask(ShowDetail(index));
      });
  auto busy = taskBlockGroup.Block("StartContentInternal");
  Connecting overlay;
  auto answer = co_await CommonApi::ArenaGetBattleRecordsRequest();
  // Without an answer battles stays empty, and the view is told of 0 rows.
  if (answer) battles = answer->records;
  DateTime now = SceneManager::serverTimeManager->SeverTimeInSeconds();
  // Drops what has expired by the server's clock; a battle that expires at this very second stays.
  // It has to happen before the view gets the count, since bars look up battles by index.
  std::erase_if(battles, [now](auto& battle) { return battle.expire_date < now; });
  view.UpdateListView(0, static_cast<int32_t>(battles.size()));
  view.ScrollReset();
}

void ArenaRecordContentViewController::SetBarInfo(DungeonRecordContentCell& cell, int32_t index) {
  const ArenaBattleRecord& battle = battles[index];
  auto* rank = gr().arenaRankData.Find(battle.rank, battle.sub_rank);
  // A rank that the table does not have still gets a bar, with a placeholder for its name.
  cell._dungeonNameText->text(rank ? rank->fullName() : "???");
  cell.SetResult(Atlas::Arena, Players::GetArenaResultImage(battle.battle_result));
  cell.SetDates(battle.join_date, battle.expire_date);
  cell._moneyValueText->text(Say(Text::DResultUI17) + ": " + records::Minutes(battle.battle_time_sec));
}

Task ArenaRecordContentViewController::ShowDetail(int32_t index) {
  auto busy = taskBlockGroup.Block("DetailTask");
  auto* page = UIUtil::CreateUI<ArenaRecordPlayersContentView>(ArenaRecordPlayersContentView::templatePath);
  // The new page asks the server with roomNo, so it is set before the page is pushed.
  page->object().Add<Players>()->roomNo = battles[index].room_no;
  co_await records::Push(*frameWindowController, page);
}

// --- the players of one

std::string Players::GetArenaResultImage(int32_t arena_result) {
  // 1 is a victory and 2 a defeat; any other value, 0 included, shows as a draw.
  return std::string("Text_result_") + (arena_result == 1 ? "Victory" : arena_result == 2 ? "Defeat" : "Draw");
}
void Players::SetRankIcon(Image* image, int32_t rank) { ShowMedal(*image, rank); }

Task Players::OnStarted() {
  PrepareRows();
  Connecting overlay;
  Take(co_await CommonApi::ArenaGetBattleRecordDetailRequest(roomNo));
  // Results 0, 2, 1 become places 3, 2, 1, so the order is victory, defeat, draw. Players with the
  // same result go by records::ByName.
  auto place = [](auto& player) { return player.battle_result ? player.battle_result : 3; };  // draws last
  std::ranges::sort(players, [place](auto& a, auto& b) {
    return place(a) != place(b) ? place(a) < place(b) : records::ByName(a, b);
  });
  ShowRows();
}

void Players::ShowResult(DungeonRecordPlayersContentCell& cell, const ArenaBattleRecordDetail& player) {
  cell.SetResult(Atlas::Arena, GetArenaResultImage(player.battle_result));
  auto score = [](TextKey label, int64_t value) { return Say(label) + ": " + Format("{0:N0}", value); };
  cell.SetScores({score(Text::DResultUI19, player.kill_count), score(Text::DResultUI21, player.total_atk_damage),
                  score(Text::DResultUI22, player.total_def_damage),
                  score(Text::DResultUI23, player.healing_skill_use_count)});
  // In the order of the scores above. Kills have no rank here and pass 0; attack damage and
  // healing pass 0 when their total is zero, whatever rank the server gave.
  int32_t medals[] = {0, player.total_atk_damage ? player.total_atk_damage_rank : 0, player.total_def_damage_rank,
                      player.healing_skill_use_count ? player.total_heal_rank : 0};
  // Stops at the shorter of the two, so a template with fewer score fields is not overrun.
  for (size_t i = 0; i < std::min(std::size(medals), cell._scores.size()); ++i) {
    SetRankIcon(cell._scores[i]->image, medals[i]);
  }
}
