/*
 * Shows the blocked players in a list that can be sorted by entry or by name. ContentUpdate
 * reloads the shared BlackListDatas, and SortExec copies its list, sorts the copy and redraws. A
 * choice in the menu runs SortExec alone, without a request. Bars and taps read the same copy by
 * index, so a tap opens the player who is shown.
 */
#include "social/BlackListController.h"

#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "social/BlackListDatas.h"
#include "social/ProfileWindowController.h"

std::string BlackListController::ConvertForIDtoName(SortID id) {
  // Indexed by the value of SortID, so the order must match the enum.
  static constexpr TextKey names[] = {Text::FriendSearchUI8, Text::FriendSearchUI9, Text::BlackListSearchUI3};
  auto index = static_cast<size_t>(id);
  return index < std::size(names) ? Say(names[index]) : "";
}

void BlackListController::OnCreated() {
  // The menu reports a place in this table, not a SortID: place 1 is NAME, whose value is 2.
  static constexpr SortID sortIds[] = {SortID::ENTRY, SortID::NAME};
  auto& view = *contentView();
  std::vector<std::string> names;
  for (SortID id : sortIds) names.push_back(ConvertForIDtoName(id));
  view.m_pullDownMenu->options(std::move(names));
  view.m_pullDownMenu->changed.Add(this, [this](int place) {
    if (sortIds[place] != m_currentSortID) SortExec(sortIds[place]);
    contentView()->ScrollReset();
  });
  view.NoneContentText(Say(Text::BlackListMainUI5));
  view.SetBars<CharacterDetailBarBase>(
      this,
      [this](CharacterDetailBarBase& bar, int32_t index) {
        const BlackListElement& info = blocked[index];
        bar.nameText->text(info.name);
        bar.SetLevel(info.level);
        bar.SetRankIcon(info.rank);
        bar.SetRegistDateInfo(info.resister_time);
      },
      [this](int32_t index) {
        using enum ProfileWindowController::CategoryType;
        ProfileWindowController::Push(*frameWindowController, blocked[index].charactor_no,
                                      {Profile, NegativeFunctions});
      });
}

Task BlackListController::ContentUpdate() {
  {
    Connecting overlay;
    // Asks the server even if the list was loaded before. If that fails, the old list stays and is
    // shown.
    co_await GameSystem::inst->blackListDatas->GetBlackListInfo(true);
  }
  SortExec(m_currentSortID);
}

void BlackListController::SortExec(SortID id) {
  m_currentSortID = id;
  blocked = GameSystem::inst->blackListDatas->BlackList();
  // The latest entry comes first, while names ascend. Any other id leaves the order of
  // BlackListDatas.
  if (id == SortID::ENTRY) std::ranges::sort(blocked, std::greater(), &BlackListElement::resister_time);
  if (id == SortID::NAME) std::ranges::sort(blocked, {}, &BlackListElement::name);
  contentView()->UpdateListView(0, static_cast<int32_t>(blocked.size()));
  contentView()->m_friendCountText->text(
      fmt::format("{}: {:3}/{}", Say(Text::BlackListMainUI3), blocked.size(), BlackListDatas::BlackListMax()));
}
