/*
 * Lists the player's battles royal and opens a page with the players of one of them. The list
 * controller loads the records, fills the rows and starts a task when one is pressed;
 * taskBlockGroup keeps a second press from starting another meanwhile. The detail page gets its
 * mode and room number from the list, asks for the players and sorts them. Separately,
 * GetDungeonResultDisped tells the player once about a battle lost through a disconnect.
 */
#include "social/DungeonRecords.h"

#include "api/Account.h"
#include "api/BattleRoyal.h"
#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "battleroyale/GoddessSelectController.h"
#include "core/CommonUtilBase.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "engine/Collation.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "settings/LocalRecords.h"
#include "social/ProfileWindowController.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/FrameWindowSingleView.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"

using Atlas = SpritePackManager::AtlasType;

namespace {

std::string Gold(int64_t amount) {
  return CommonUtil::GetColoredAmountText(amount) + " " + GameConstants::goldPrefix();
}
// Names of sprites, which must match the atlas letter for letter.
const char* Mark(bool won) { return won ? "Text_Victory_EN" : "Text_Failre_EN"; }
void ShowMark(Image& image, Atlas atlas, const std::string& name) {
  auto sprite = SpritePackManager::instance()->GetSprite(atlas, name);
  // Without a sprite the image is switched off, so a cell used before doesn't keep an old mark.
  image.enabled(sprite != nullptr);
  image.sprite(sprite);
}

}  // namespace

// --- rows

DungeonRecordContentCell* DungeonRecordContentCell::Create(SceneObject* parent) {
  return UIUtil::CreateUI<DungeonRecordContentCell>("UGUI/Record/DungeonRecordContentCell", parent);
}
void DungeonRecordContentCell::Widgets(Template& t) {
  t(_resultImage, "_resultImage"), t(_dungeonNameText, "_dungeonNameText");
  t(_dateValueText, "_dateValueText"), t(_limitValueText, "_limitValueText"), t(_moneyValueText, "_moneyValueText");
  t(_goddessButton, "_goddessButton"), t(_detailButtonText, "_detailButtonText");
}
void DungeonRecordContentCell::OnCreated() {
  ButtonControlBase2::OnCreated();
  // Just passes the press on with the row's id; SetBarInfo decides what it does.
  _goddessButton->button()->clicked.Add(this, [this] { onClick2(id); });
  _goddessButton->SetText(Text::DApprisalUI6);
  // Hidden until SetBarInfo finds a record that qualifies.
  _goddessButton->object().active(false);
  _detailButtonText->text(Say(Text::Label_Detail));
}
void DungeonRecordContentCell::SetResult(Atlas atlas, const std::string& sprite) {
  ShowMark(*_resultImage, atlas, sprite);
}
void DungeonRecordContentCell::SetDates(DateTime played, DateTime expires) {
  std::string pattern = Say(Text::Common_TimeFormat2);
  _dateValueText->text(Say(Text::BattleRecordUI4) + ": " + FormatDate(played, pattern));
  _limitValueText->text(Say(Text::BattleRecordUI5) + ": " + FormatDate(expires, pattern));
}

DungeonRecordPlayersContentCell* DungeonRecordPlayersContentCell::Create(SceneObject* parent) {
  return UIUtil::CreateUI<DungeonRecordPlayersContentCell>("UGUI/Record/DungeonRecordPlayersContentCell", parent);
}
void DungeonRecordPlayersContentCell::Widgets(Template& t) {
  t(_resultImage, "_resultImage"), t(_nameText, "_nameText"), t.list(_scores, "_scores");
  t(_addFriendButton, "_addFriendButton");
}
void DungeonRecordPlayersContentCell::OnCreated() {
  ButtonControlBase2::OnCreated();
  _addFriendButton->SetText(Text::ProfileUI20);
  _addFriendButton->button()->clicked.Add(this, [this] { OnClick(); });
}
void DungeonRecordPlayersContentCell::SetPlayer(const std::string& name, bool canBefriend, bool sameTeam) {
  _nameText->text(name);
  _addFriendButton->object().active(canBefriend);
  button()->look(sameTeam ? "row-on" : "row");
}
void DungeonRecordPlayersContentCell::SetResult(Atlas atlas, const std::string& sprite) {
  ShowMark(*_resultImage, atlas, sprite);
}
void DungeonRecordPlayersContentCell::SetScores(std::vector<std::string> texts) {
  // Makes the texts fit the fields: missing ones become empty, which clears old scores, and
  // surplus ones are cut.
  texts.resize(_scores.size());
  for (size_t i = 0; i < texts.size(); ++i) {
    _scores[i]->SetText(texts[i]);
    _scores[i]->image->object().active(false);
  }
}

// 754 seconds give "12:34". Whole hours drop out, so 3725 gives "02:05".
std::string records::Minutes(int32_t seconds) { return fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60); }
// Sorts by the rules of the current language rather than by bytes.
int records::CompareNames(const std::string& a, const std::string& b) { return Collate(a, b, Culture::current->name); }

void records::ShowPlayer(FrameWindowControllerAbstract& window, int32_t character, bool isBot) {
  // Nothing opens for the player's own row, and a bot gets a toast in place of a profile.
  if (character == OwnNumber()) return;
  if (isBot) return Toast(Text::BattleRecordUI8);
  ProfileWindowController::Push(window, character);
}
Task records::Push(FrameWindowControllerAbstract& below, FrameContentViewAbstract* page) {
  Ref window = FrameWindowSingleView::Create(page, {.title = Say(Text::Label_Detail)});
  below.frameWindowNavigation().PushFrameWindow(window);
  // Ends when the window is closed, so a caller that holds a block keeps it for as long as the
  // page is open.
  co_await Gone(window);
}

// --- battles royal

void DungeonRecordContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(_cautionText, "_cautionText");
}

Task DungeonRecordContentViewController::OnStarted() {
  auto& view = *contentView();
  view._cautionText->text(Say(Text::BattleRecordUI2));
  view.NoneContentText(Say(Text::BattleRecordUI3));
  view.SetBars<DungeonRecordContentCell>(
      this, [this](auto& cell, int32_t index) { SetBarInfo(cell, index); },
      [this](int32_t index) {
        // Presses are ignored while a load, a detail page or the choice of an item is under way.
        if (!taskBlockGroup.isBlocking()) StartTask(ShowDetail(index));
      });
  // Held until the first load is done, since rows can't be opened before the records are there.
  auto busy = taskBlockGroup.Block("StartContentInternal");
  co_await Load(false);
  view.ScrollReset();
}

// With all false, expired records are left out. AddGold passes true, so that its record is still
// found if it expired during the choice.
Task DungeonRecordContentViewController::Load(bool all) {
  Connecting overlay;
  auto answer = co_await CommonApi::PvPvEBattleRoyalGetBattleRecordsRequest();
  // If the request fails, the earlier records stay.
  if (answer) records = answer->records;
  DateTime now = SceneManager::serverTimeManager->SeverTimeInSeconds();
  // Compared with the server's time, not the device's. A record that expires at this very second
  // stays.
  if (!all) std::erase_if(records, [now](auto& record) { return record.expire_date < now; });
  contentView()->UpdateListView(0, static_cast<int32_t>(records.size()));
}

void DungeonRecordContentViewController::SetBarInfo(DungeonRecordContentCell& cell, int32_t index) {
  const auto& record = records[index];
  auto* mode = gr().pvPvEBattleRoyalData.Find(record.battle_royal_id);
  // A record whose mode is not in the table still gets a row, but ShowDetail opens nothing for it.
  cell._dungeonNameText->text(mode ? mode->name : "???");
  cell.SetResult(Atlas::D, Mark(record.win));
  cell.SetDates(record.join_date, record.expire_date);
  cell._moneyValueText->text(Gold(record.total_gold));
  // Offered just on the first row, if the mode allows it, gold was won and no such item was used
  // on the battle yet.
  bool goddess = index == 0 && mode && !mode->disableGoddessItem && record.total_gold > 0 && !record.goddess_item_used;
  cell._goddessButton->object().active(goddess);
  // A cell can be filled more than once; without this, one press would start the task once per
  // filling.
  cell.onClick2.Clear();
  cell.onClick2.Add(this, [this](int32_t place) {
    if (!taskBlockGroup.isBlocking()) StartTask(AddGold(place));
  });
}

Task DungeonRecordContentViewController::AddGold(int32_t index) {
  auto busy = taskBlockGroup.Block("AddBuffTask");
  // A copy, because Load replaces the records and a reference into them would dangle.
  const PvPvEBattleRoyalBattleRecord before = records[index];
  auto used = co_await AnswerOf<int32_t>([&](auto answer) { return GoddessSelectController::Create(answer, before); });
  co_await Load(true);
  CommonApi::GetCharaMoneyStart();
  // Looked up by room number, since the index may point at another battle after the reload.
  auto after = std::ranges::find(records, before.room_no, &PvPvEBattleRoyalBattleRecord::room_no);
  auto* item = gr().itemData.Find(used);
  // Stays silent if no known item came back or the gold did not grow, as after a failed reload.
  // From 1000 to 1500 the message names 500.
  if (!item || after == records.end() || after->total_gold <= before.total_gold) co_return;
  InformTextWindow::ShowText(
      Say(Text::BattleRecordUI14, item->fullName(), Gold(after->total_gold - before.total_gold)));
}

Task DungeonRecordContentViewController::ShowDetail(int32_t index) {
  auto* mode = gr().pvPvEBattleRoyalData.Find(records[index].battle_royal_id);
  if (!mode) co_return;
  auto busy = taskBlockGroup.Block("DetailTask");
  auto* page = UIUtil::CreateUI<DungeonRecordPlayersContentView>(DungeonRecordPlayersContentView::templatePath);
  auto* players = page->object().Add<DungeonRecordPlayersContentController>();
  // OnStarted of the page reads both, so they are set before the page is pushed.
  players->mode = mode, players->roomNo = records[index].room_no;
  co_await records::Push(*frameWindowController, page);
}

Task DungeonRecordContentViewController::GetDungeonResultDisped() {
  auto* field = SceneManager::currentField();
  const auto& seen = PopUpConditionConfig::ResultDispedDungeonNo;
  // Runs just in the home or lobby, outside the tutorial, and once a room number has been stored.
  if (!field || !field->isHomeOrLobby() || TutorialManager::isInTutorialMap() || !seen()) co_return;
  auto answer = co_await CommonApi::PvPvEBattleRoyalGetBattleRecordsRequest();
  if (!answer || answer->records.empty()) co_return;
  // The highest room number counts as the latest battle: with 40 stored and rooms 38, 41 and 45,
  // just 45 is looked at.
  const auto& last = *std::ranges::max_element(answer->records, {}, &PvPvEBattleRoyalBattleRecord::room_no);
  if (last.room_no <= seen()) co_return;
  DateTime now = SceneManager::serverTimeManager->SeverTimeInSeconds();
  if (last.is_disconnect && !last.win && now <= last.expire_date) {
    bool rank = last.is_rank_down, durability = last.is_decrease_equip_durability;
    // Four cases: rank and durability lost, rank alone, durability alone, or neither.
    Toast(rank         ? durability ? Text::DResultUI29 : Text::DResultUI30
          : durability ? Text::DResultUI31
                       : Text::DResultUI32);
  }
  // Stored even when there was no toast, so the same battle isn't considered again.
  seen(last.room_no);
}

// --- the players of one

using Players = DungeonRecordPlayersContentController;

void DungeonRecordPlayersContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(m_pullDownMenu, "m_pullDownMenu");
}

std::string Players::ConvertForIDtoName(SortType type) {
  static constexpr TextKey names[] = {Text::BattleRecordUI9, Text::BattleRecordUI10, Text::BattleRecordUI11,
                                      Text::BattleRecordUI12, Text::BattleRecordUI13};
  // Types count from 1, so type 1 takes the first name. A 0 wraps to a huge index and gives an
  // empty text, as does a type past the fifth.
  auto index = static_cast<size_t>(type) - 1;
  return index < std::size(names) ? Say(names[index]) : "";
}

// The greater value comes first, so 300 gold stands before 200 and winners before losers. Equal
// values go to ByName, which keeps the order from depending on how the answer was sorted.
bool Players::Before(SortType type, const Player& a, const Player& b) {
  auto key = [type](const Player& player) -> int64_t {
    switch (type) {
      case SortType::AliveTime:
        return player.survival_time;
      case SortType::AP:
        return player.rp;
      case SortType::Relic:
        return player.artifact;
      case SortType::Gold:
        return player.total_gold;
      default:
        return player.win;
    }
  };
  return key(a) != key(b) ? key(a) > key(b) : records::ByName(a, b);
}

Task Players::OnStarted() {
  auto& view = *contentView();
  std::vector<SortType> sortTypes{SortType::Result, SortType::AliveTime, SortType::Relic, SortType::Gold};
  // Goes in at place 2: Result, AliveTime, AP, Relic, Gold. Modes that don't reward it have four
  // choices.
  if (mode->isRewardAP) sortTypes.insert(sortTypes.begin() + 2, SortType::AP);
  std::vector<std::string> names;
  for (SortType type : sortTypes) names.push_back(ConvertForIDtoName(type));
  view.m_pullDownMenu->options(names);
  // The menu reports a place, which is valid because names were built from sortTypes in the same
  // order. The list is captured by value, as the handler outlives this task.
  view.m_pullDownMenu->changed.Add(this, [this, sortTypes](int32_t place) {
    if (sortTypes[place] != currentSortType) SortExec(sortTypes[place]);
  });
  PrepareRows();
  Connecting overlay;
  Take(co_await CommonApi::PvPvEBattleRoyalGetBattleRecordDetailRequest(roomNo));
  // Needs the players, so it follows the answer; it also draws the rows.
  SortExec(SortType::Result);
}

void Players::SortExec(SortType type) {
  currentSortType = type;
  // Sorts the players themselves, so ShowRows must follow for the rows to match.
  std::ranges::sort(players, [type](const Player& a, const Player& b) { return Before(type, a, b); });
  ShowRows();
}

void Players::ShowResult(DungeonRecordPlayersContentCell& cell, const Player& player) {
  cell.SetResult(Atlas::D, Mark(player.win));
  cell.SetScores(
      {Say(Text::BattleRecordUI6) + ": " + records::Minutes(player.survival_time),
       Say(Text::BattleRecordUI7) + ": " + std::to_string(player.artifact),
       mode->isRewardAP ? CommonUtil::GetColoredAmountText(player.rp) + " " + Say(Text::Common_RankPoint) : "",
       Gold(player.total_gold)});
}
