/*
 * Fills the lobby's page and keeps it in step with the mode, the party, the matching and the
 * ranked season. OnStartContent sets the fixed texts and first states, RegistEvent connects the
 * page to its sources of change, and UnregistEvent undoes that. Buttons for modes, solo groups,
 * dungeons and party places are created at run time and kept in the view's lists, which later
 * updates walk through. Most taps leave through the controller's onClick events, so the listener
 * decides what follows and calls back to change the page.
 */
#include "battleroyale/LobbyContentView.h"

#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "battleroyale/LobbyDialogs.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/equipment.h"
#include "data/tables/ArenaData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "hud/DrawerControl.h"
#include "hud/HomeUI.h"
#include "hud/MaintenanceNotice.h"
#include "hud/PremiumPassPanel.h"
#include "items/ItemCellDispData.h"
#include "net/messages/Equipment.h"
#include "progress/BattlePassCells.h"
#include "settings/LocalRecords.h"
#include "skills/EmotionMenu.h"
#include "social/PartyManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/RankInfo.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/Toast.h"

using View = LobbyContentView;
using Controller = LobbyContentViewController;
using Kind = UIManagerKind;

namespace {

std::string Number(int64_t value) { return Format("{0:N0}", value); }
PlayerStatus& Status() { return PlayerController::inst->playerStatus; }
// SetSeasonInfo and RankedMatchText both take the time from here, so the season and its daily
// hours are judged by one clock.
DateTime Now() { return SceneManager::serverTimeManager->EmulationTime(); }

// A button that lacks the child is left as it is, so the layouts need not all have the same parts.
void Child(Button& button, const char* name, bool on) {
  if (SceneObject* child = button.object().FindBelow(name)) child->active(on);
}

}  // namespace

// The template gets the string, not the field's name, so renaming a field here does not rename
// what is looked up.
void LobbyArenaPanel::Widgets(Template& t) {
  t(_seasonValueText, "_seasonValueText"), t(_seasonOutofPeriodText, "_seasonOutofPeriodText");
  t(_seasonPeriod, "_seasonPeriod"), t(_exploreLevel, "_exploreLevel"), t(_needInspection, "_needInspection");
  t(_haveArenaCoin, "_haveArenaCoin"), t(_remainArenaCoin, "_remainArenaCoin");
  t(_rankInfo, "_rankInfo"), t(_rankDetailButton, "_rankDetailButton");
}

// Binds only what is part of the layout itself. The lists of buttons and cells are not here,
// because the controller's Add methods fill them later.
void View::Widgets(Template& t) {
  t(startButton, "startButton"), t(exitButton, "exitButton"), t(readyButton, "readyButton");
  t(seasonEquipRoot, "seasonEquipRoot"), t(seasonEquipInfoText, "seasonEquipInfoText");
  t(seasonEquipUpperRow, "seasonEquipUpperRow"), t(seasonEquipLowerRow, "seasonEquipLowerRow");
  t(arenaInfo, "arenaInfo"), t(arenaInfoButton, "arenaInfoButton");
  t(rankingButton, "rankingButton"), t(rankingButtonBadge, "rankingButtonBadge");
  t(missionButton, "missionButton"), t(missionButtonBadge, "missionButtonBadge");
  t(chatButton, "chatButton"), t(chatButtonBadge, "chatButtonBadge");
  t(emotionButton, "emotionButton"), t(emotionShortcutButtons, "emotionShortcutButtons");
  t(addPlayerRoot, "addPlayerRoot"), t(categoryRoot, "categoryRoot");
  t(partyIdPanel, "partyIdPanel"), t(partyIdButton, "partyIdButton"), t(partyIdCopyButton, "partyIdCopyButton");
  t(partyId, "partyId"), t(partyMatchText, "partyMatchText"), t(partyMatchToggle, "partyMatchToggle");
  t(characterControl, "characterControl"), t(soloShopButton, "soloShopButton");
  t(premiumPassPanel, "premiumPassPanel"), t(battlePassPanel, "battlePassPanel");
  t(arenaPanel, "arenaPanel"), t(normalPanel, "normalPanel"), t(normalDungeonCell, "normalDungeonCell");
  t(soloPanel, "soloPanel"), t(soloDungeonPanel, "soloDungeonPanel"), t(soloCategory2, "soloCategory2");
  t(soloDungeonCellRoot, "soloDungeonCellRoot");
  t(dungeonDescText, "dungeonDescText"), t(soloDungeonDescText, "soloDungeonDescText");
  t(maintenanceNotice, "maintenanceNotice"), t(dailyBonusButton, "dailyBonusButton");
}

// Finds the widget that a tutorial step points at. The buttons for added members come from
// addPlayerButtons, so AddPlayerButton must have run once for the first and twice for the second;
// before that, at() throws std::out_of_range.
SceneObject* View::GetTutorialFocusObject(FocusObjectType type) {
  using Type = FocusObjectType;
  // Mode buttons are searched by id, not by position, since their order depends on the calls of
  // AddCategory. A mode that was not added gives nullptr.
  auto category = [&](LobbyCategory id) -> SceneObject* {
    auto button = std::ranges::find(categoryButtons, static_cast<int32_t>(id), [](auto& shown) { return shown->id; });
    return button == categoryButtons.end() ? nullptr : &(*button)->object();
  };
  switch (type) {
    case Type::Lobby_Start:
      return &startButton->object();
    case Type::Lobby_DungeonLevel:
      return &normalDungeonCell->object();
    case Type::Lobby_RankPanel:
      return &arenaPanel->object();
    case Type::Lobby_NormalBattle:
      return category(LobbyCategory::Normal);
    case Type::Lobby_RankedBattle:
      return category(LobbyCategory::Arena);
    case Type::Lobby_SoloBattle:
      return category(LobbyCategory::Solo);
    case Type::Lobby_AutoParty:
      return &partyMatchToggle->object();
    case Type::Lobby_PartyID:
      return &partyIdButton->object();
    case Type::Lobby_AddMember1:
      return &addPlayerButtons.at(0)->object();
    case Type::Lobby_AddMember2:
      return &addPlayerButtons.at(1)->object();
    case Type::Lobby_Ranking:
      return &rankingButton->object();
    case Type::Lobby_RankedMission:
      return &missionButton->object();
    case Type::Lobby_Chat:
      return &chatButton->object();
    case Type::Lobby_Emotion:
      return &emotionButton->object();
    default:
      return FrameContentViewAbstract::GetTutorialFocusObject(type);
  }
}

// --- setting up

std::vector<MainUIPart*> Controller::Parts() {
  // Init, RegistEvent and UnregistEvent all go through this one list, so a part that is added here
  // gets all three calls and cannot be registered without being unregistered.
  View& view = *contentView();
  return {view.characterControl.get(), view.emotionButton.get(), view.premiumPassPanel.get(),
          view.battlePassPanel.get(), view.maintenanceNotice.get()};
}

// Texts that stay the same are set here once; values that change are left to the Set and Update
// methods. The ranked hours must be read before UpdateArenaInfo is of use, as an empty list gives
// it no text to show.
void Controller::OnStartContent() {
  View& view = *contentView();
  rankMatchTime = DateUtil::GetRankMatchTime();
  view.exitButton->SetText(Text::DLobbyUI16);
  view.partyMatchText->text(Say(Text::DLobbyUI13));
  // Shows the saved choice without the changed event, whose handler in RegistEvent would show a
  // toast and save the value again.
  view.partyMatchToggle->SetSilently(CharacterConfig::partyMatch());
  LobbyArenaPanel& arena = *view.arenaPanel;
  arena._exploreLevel->label->text(Say(Text::DLobbyUI30));
  arena._haveArenaCoin->label->text(Say(Text::Common_AremaCoinPrefix));
  arena._remainArenaCoin->label->text(Say(Text::DArenaUI2));
  arena._needInspection->label->text(Say(Text::DLobbyUI47));
  for (MainUIPart* part : Parts()) part->Init();
  // onNoticeChanged reports only later changes, so the counts of this moment are passed through
  // the same handler to give the badges their first state.
  for (Kind kind : {Kind::RANKING, Kind::RANKED_ACHIEVE, Kind::LOBBY_CHAT}) {
    OnNoticeChanged(kind, MainMenuExec::GetNoticeCount(kind));
  }
  for (auto& [button, kind] :
       {std::pair{view.soloShopButton, Kind::WEB_SHOP}, {view.dailyBonusButton, Kind::DAILY_BONUS}}) {
    button->SetText(gr().contentsData.GetName(kind));
    button->object().active(MainMenuExec::GetDisp(kind));
  }
  // The hours are read from the member at the tap, not copied when the handler is added.
  view.arenaInfoButton->clicked.Add(this, [this] { ArenaInfoDialog::Create(rankMatchTime); });
  ShowSeason();
  SetPartyIdButtonText();
  // With no dungeon chosen yet, this empties the description and hides the box around it.
  OnSelectSoloDungeon(nullptr);
}

// Connects the toggle after OnStartContent has given it the saved value. Each later change is
// saved at once, so the choice lasts beyond this page.
void Controller::RegistEvent() {
  for (MainUIPart* part : Parts()) part->RegistEvent();
  contentView()->partyMatchToggle->changed.Add(this, [](bool isOn) {
    Toast(isOn ? Text::DLobbyUI14 : Text::DLobbyUI15);
    CharacterConfig::partyMatch(isOn);
  });
  MainMenuExec::onNoticeChanged.Add(this, &Controller::OnNoticeChanged);
}
// The toggle belongs to this page, so all its handlers may go. MainMenuExec::onNoticeChanged is
// shared with others, so only the handler of this controller is removed; if it stayed, a notice
// could reach a controller that no longer exists.
void Controller::UnregistEvent() {
  for (MainUIPart* part : Parts()) part->UnregistEvent();
  contentView()->partyMatchToggle->changed.Clear();
  MainMenuExec::onNoticeChanged.Remove(this);
}

// Serves both the first counts and the later changes. A count of 0 hides the badge, and kinds
// other than these three change nothing.
void Controller::OnNoticeChanged(Kind kind, int32_t count) {
  View& view = *contentView();
  if (kind == Kind::RANKING) view.rankingButtonBadge->active(count > 0);
  if (kind == Kind::RANKED_ACHIEVE) view.missionButtonBadge->active(count > 0);
  if (kind == Kind::LOBBY_CHAT) view.chatButtonBadge->active(count > 0);
}

// --- modes

void Controller::AddCategory(Category category, const std::string& name) {
  View& view = *contentView();
  auto* button = UIUtil::CreateUI<LobbyCategoryButton>("UGUI/Lobby/CategoryButton", view.categoryRoot.get());
  // The button knows only a number, so the mode is cast to its id here and cast back in the click
  // handler. The same id serves SwitchCategoryPanel and the tutorial to find the button again.
  button->SetElement(static_cast<int32_t>(category), name);
  button->onClick.Add(this, [this](int32_t id) { onClickCategory(static_cast<Category>(id)); });
  view.categoryButtons.emplace_back(button);
}

// Every panel is set on each call, so nothing of the former mode stays visible whichever mode came
// before. None hides the panels of all modes.
void Controller::SwitchCategoryPanel(Category category) {
  View& view = *contentView();
  bool isArena = category == Category::Arena, isSolo = category == Category::Solo;
  view.arenaPanel->object().active(isArena);
  view.normalPanel->active(category == Category::Normal);
  view.soloPanel->object().active(isSolo);
  view.soloDungeonPanel->active(isSolo);
  // The party's id is shown for Arena and Normal only: Solo is played alone, and None has no mode
  // chosen.
  view.partyIdPanel->active(!isSolo && category != Category::None);
  for (auto& button : view.categoryButtons) {
    SelectBar::Select(button->button(), static_cast<Category>(button->id) == category);
  }
  view.missionButton->object().active(isArena);
  view.rankingButton->object().active(isArena);
  view.chatButton->object().active(!isSolo);
  view.emotionButton->object().active(!isSolo);
  // Comes with the switch so that the line of ranked hours is fresh when it appears, instead of
  // showing an old countdown until the next update.
  UpdateArenaInfo(isArena);
}

void Controller::SetCategoryUnlock() {
  for (auto& button : contentView()->categoryButtons) button->SetUnlock();
}

// Awaits the buttons one after another, so two celebrations do not overlap. The loop runs over a
// copy of the list, because the page may change while the coroutine is suspended, and a change to
// the original vector would invalidate its iterators.
Task Controller::UpdateCategoryUnlock(Category target) {
  for (auto& button : std::vector(contentView()->categoryButtons)) co_await button->UpdateUnlock(target);
}

void Controller::DungeonSelectInterval(float interval) {
  for (auto& button : contentView()->categoryButtons) TweenAlpha::Begin(button->object(), 0.5f, 1, 0.2f, interval);
}

// Locks the areas where a mode or dungeon is chosen and dims them to half. The arena's panel is
// not among them, and neither is the start button, which has its own state in
// SetStartInteractable.
void Controller::SetDungeonSettingEditable(bool on) {
  View& view = *contentView();
  for (SceneObject* area : {view.categoryRoot.get(), view.normalPanel.get(), &view.soloPanel->object(),
                            view.soloDungeonPanel.get(), view.partyIdPanel.get()}) {
    UIUtil::Interactable(area, on);
    UIExtension::CanvasGroup(*area).alpha(on ? 1 : 0.5f);
  }
}

// The box is the label's parent. It is hidden for an empty text, so that no empty frame remains.
void Controller::SetDungeonDetail(const std::string& text) {
  contentView()->dungeonDescText->text(text);
  contentView()->dungeonDescText->object().parent()->active(!text.empty());
}

// --- solo dungeons

void Controller::AddSoloCategory(int32_t id, const std::vector<Dungeons>& elements) {
  View& view = *contentView();
  auto* button =
      UIUtil::CreateUI<SoloCategoryButton>("UGUI/Lobby/SoloCategoryButton1", &view.soloPanel->content->object());
  // All dungeons of a group share the name of its first one, so the group needs at least one
  // subgroup with at least one dungeon; otherwise at() throws. The id must be the group's index in
  // the whole list, because UpdateSoloDungeonNotify compares the two.
  button->SetElement(id, elements.at(0).at(0)->categoryName);
  button->UpdateRewardNotify(elements);
  button->onClick.Add(this, [this](int32_t clicked) { onClickSoloCategory1(clicked); });
  view.soloCategoryButtons1.emplace_back(button);
}

void Controller::AddSoloCategory2(int32_t id, const Dungeons& elements) {
  View& view = *contentView();
  auto* button =
      UIUtil::CreateUI<SoloCategoryButton>("UGUI/Lobby/SoloCategoryButton2", &view.soloCategory2->content->object());
  // Here the id is the index within the chosen group, and the list must not be empty, since its
  // first dungeon gives the name.
  button->SetElement(id, elements.at(0)->categoryName2);
  button->UpdateRewardNotify(elements);
  button->onClick.Add(this, [this](int32_t clicked) { onClickSoloCategory2(clicked); });
  view.soloCategoryButtons2.emplace_back(button);
}

SoloDungeonCell* Controller::AddSoloDungeon(const Dungeon& element) {
  View& view = *contentView();
  auto* cell =
      UIUtil::CreateUI<SoloDungeonCell>("UGUI/Lobby/SoloDungeonCell", &view.soloDungeonCellRoot->content->object());
  cell->SetInfo(element);
  cell->UpdateRewardNotify();
  // Listeners get the dungeon and not the cell, so they hold nothing that ClearSoloDungeon
  // destroys.
  cell->onClick.Add(this, [this](auto* clicked) { onClickSoloDungeon(clicked->element); });
  cell->onClickDetail.Add(this, [this](auto* clicked) { onClickSoloDungeonDetail(clicked->element); });
  cell->onClickItem.Add(this, [this](auto* clicked) { onClickSoloDungeonItem(clicked->element); });
  view.soloDungeonCells.emplace_back(cell);
  return cell;
}

void Controller::Select(std::vector<Ref<SoloCategoryButton>>& buttons, int32_t id) {
  for (auto& button : buttons) SelectBar::Select(button->button(), button->id == id);
}

// Marks the cell of this dungeon and unmarks the others; null unmarks all. Ids are compared, not
// pointers, so an equal element from another list still finds its cell.
void Controller::OnSelectSoloDungeon(const Dungeon* element) {
  View& view = *contentView();
  for (auto& cell : view.soloDungeonCells) cell->SetSelect(element && cell->element->id == element->id);
  std::string description = element ? element->description2 : "";
  view.soloDungeonDescText->text(description);
  view.soloDungeonDescText->object().parent()->active(!description.empty());
}

void Controller::UpdateSoloEnterCount(InventoryAndMailItem& items) {
  for (auto& cell : contentView()->soloDungeonCells) {
    auto& targets = items.targetItems();
    auto item =
        std::ranges::find(targets, cell->element->enterItemNo, [](auto& target) { return target.itemElement->itemNo; });
    // A dungeon whose entry item is not in the list gets null, so its cell is updated too and does
    // not keep an old count.
    cell->UpdateEnterCount(nullptr, item == targets.end() ? nullptr : &*item);
  }
}

// Refreshes the marks on the path to one dungeon: its group, its subgroup and the cells shown.
// index1 must be valid even if no button has it, as -1 would become a huge size_t and at() would
// throw. index2 is looked up only once a button with that id is found.
void Controller::UpdateSoloDungeonNotify(const std::vector<std::vector<Dungeons>>& elements, int32_t index1,
                                         int32_t index2) {
  View& view = *contentView();
  auto& group = elements.at(static_cast<size_t>(index1));
  for (auto& button : view.soloCategoryButtons1) {
    if (button->id == index1) button->UpdateRewardNotify(group);
  }
  for (auto& button : view.soloCategoryButtons2) {
    if (button->id == index2) button->UpdateRewardNotify(group.at(static_cast<size_t>(index2)));
  }
  for (auto& cell : view.soloDungeonCells) cell->UpdateRewardNotify();
}

// --- the arena

void Controller::ShowSeason() {
  // A season id of 0 or less means that no season runs. The text set below then stays, because
  // UpdateArenaInfo returns early while isDuringSeason is false.
  isDuringSeason = PlayerController::inst->currentArenaSeasonId() > 0;
  contentView()->arenaInfoButton->object().active(isDuringSeason);
  if (!isDuringSeason) contentView()->arenaInfo->text->text(Say(Text::DLobbyUI69));
}

void Controller::SetSeasonInfo(const ArenaSeasonElement* season) {
  ShowSeason();
  LobbyArenaPanel& panel = *contentView()->arenaPanel;
  // Both ends belong to the season. Without season data runs is false, so the pointer is not read
  // for the limit below.
  bool runs = season && season->startDateTime <= Now() && Now() <= season->endDateTime;
  panel._seasonValueText->text(season ? season->title() : "");
  panel._seasonPeriod->SetText(runs ? Say(Text::DLobbyUI29) : "",
                               runs ? CommonUtil::GetLimitString(season->endDateTime) : "");
  panel._seasonOutofPeriodText->text(runs ? "" : Say(Text::DLobbyUI43));
  int64_t limit = Status().gxTodayEarnedLimit;
  // What can still be earned today. With a limit of 1000 and 300 earned, 700 remain; with 1200
  // earned, the result is 0 and not -200. The inner max keeps the upper bound from falling below
  // 0, because std::clamp is undefined when its bounds are reversed.
  int64_t remaining = std::clamp<int64_t>(limit - Status().gxTodayEarned, 0, std::max<int64_t>(limit, 0));
  panel._haveArenaCoin->text->text(Number(Status().gx()));
  panel._remainArenaCoin->text->text(Number(remaining) + "/" + Number(limit));
}

/// The time that is left of these hours, or when the next ones begin.
std::string Controller::RankedMatchText() const {
  DateTime now = Now();
  // The first hours that contain the present moment win. For hours from 12:00 to 13:00 at 12:45,
  // the text counts down from 00:15:00.
  for (auto& [from, to] : rankMatchTime) {
    if (DateUtil::IsInTimeTimeOfDay(now, from, to)) {
      return Say(Text::DLobbyUI58, FormatSpan(DateUtil::GetRemainingTimeOfDay(now, to), "hh:mm:ss"));
    }
  }
  // Picks the hours whose start is nearest. At 10:00, with starts at 12:00 and 20:00, the waits
  // are 2 and 10 hours, so 12:00 is chosen.
  auto next = std::ranges::min_element(rankMatchTime, {},
                                       [&](auto& hours) { return DateUtil::GetRemainingTimeOfDay(now, hours.first); });
  // min_element returns end() only for an empty list, which must not be dereferenced. The empty
  // string tells UpdateArenaInfo to leave its text alone.
  if (next == rankMatchTime.end()) return {};
  return Say(Text::DLobbyUI59) + "  " + DateUtil::GetLocalTimeString(next->first) + " - " +
         DateUtil::GetLocalTimeString(next->second);
}

// With a value it shows or hides the line first and then fills it; without one it only refreshes
// the text, so it can be called again and again for the countdown. A hidden line costs no
// formatting.
void Controller::UpdateArenaInfo(std::optional<bool> disp) {
  LabelTextPair& info = *contentView()->arenaInfo;
  if (disp) info.object().active(*disp);
  if (!isDuringSeason || !info.object().activeSelf()) return;
  if (std::string text = RankedMatchText(); !text.empty()) info.text->text(text);
}

// A rank that the table does not have leaves the old name standing and hides the requirement.
// Otherwise the requirement shows only while the player falls short of it: with 500 needed, 499
// shows it and 500 hides it.
void Controller::SetRankInfo(const PvPvEBattleRoyalCharacterRankInfo& rankInfo) {
  LobbyArenaPanel& panel = *contentView()->arenaPanel;
  auto* rank = gr().arenaRankData.Find(rankInfo);
  if (rank) panel._exploreLevel->text->text(rank->rankName);
  panel._rankInfo->SetInfo(rankInfo);
  panel._needInspection->object().active(rank && Status().MaxInspection() < rank->needInspection);
  if (rank) panel._needInspection->text->text(Number(rank->needInspection));
}

// Shows one icon for each part that the season asks for, and a hint while any of them does not
// fit. The place in equipItems must equal the number of the EquipParts value, since the part is
// used directly as the index.
void Controller::SetSeasonEquipInfo(int32_t needEquipSeasonId, const Items& equipItems) {
  View& view = *contentView();
  view.seasonEquipRoot->active(needEquipSeasonId >= 1);
  if (needEquipSeasonId < 1) return;
  bool complete = true;
  size_t place = 0;
  for (EquipParts part : EquipListResponsePacket::SeasonEquipParts) {
    // Places 0 to 3 go to the upper row, the rest to the lower. The counter rises for each part,
    // also when its icon exists already, so the rows do not depend on what was created before.
    SceneObject* row = (place++ < 4 ? view.seasonEquipUpperRow : view.seasonEquipLowerRow).get();
    auto& icon = seasonEquipIcons[part];
    // Icons are made on the first call and reused afterwards; without this check each update would
    // add another set to the rows.
    if (!icon) {
      icon = ItemDetailsIcon::Create(row);
      icon->SetIconSize(100, 100);
    }
    auto index = static_cast<size_t>(part);
    // A list that is too short and an entry without a unique number both count as nothing worn.
    auto* worn = index < equipItems.size() && equipItems[index].itemUniqueNo > 0 ? &equipItems[index] : nullptr;
    const ItemElement* item = worn ? worn->itemElement() : nullptr;
    bool fits = item && item->seasonId == needEquipSeasonId;
    // One part that does not fit makes this false for good, so the hint below disappears only when
    // all parts are of the season.
    complete &= fits;
    if (fits) {
      icon->Set(ItemCellDispData(*worn), {}, ItemDetailsIcon::ItemIcon);
    } else {
      icon->SetNoneEquipPartsIcon(part, 1, "UIframe_item_n", {});
    }
    UIExtension::CanvasGroup(icon->object()).alpha(fits ? 1 : 0.5f);
  }
  view.seasonEquipInfoText->text(Say(Text::DLobbyUI67));
  view.seasonEquipInfoText->object().parent()->active(!complete);
}

// --- the party

/// At the place of the lobby where somebody stands, a little above the feet.
void Controller::PlaceOverLobby(RectTransform& widget, Vector3 place) {
  widget.object().position(UIUtil::FromField(place + Vector3{0, 1.1f, 0}));
}

// Goes from the place to the player by asking for the index of each member, as the order of the
// member list need not be that of the places.
int32_t Controller::PlayerAt(int32_t place) {
  const PartyManager& party = *PartyManager::inst;
  for (auto& member : party.memberInfoS()) {
    if (party.GetPartyMemberIndex(member.playerNo) == place) return member.playerNo;
  }
  return 0;
}

// Must be called with 0, 1, 2 and so on: the handler and the position use index, while
// UpdateAddButton goes by the place in the vector, and the two have to agree.
void Controller::AddPlayerButton(int32_t index) {
  View& view = *contentView();
  auto* button = UIUtil::CreateUI<Button>("UGUI/Lobby/AddButton", view.addPlayerRoot.get());
  button->clicked.Add(this, [this, index] { onClickAddPlayer(index); });
  view.addPlayerButtons.emplace_back(button);
  // The button is placed only at the end of the frame. It may be destroyed before then, so the Ref
  // is checked first.
  UIExtension::DoEndOfFrame(*this, [this, index, button = Ref(button)] {
    if (button) PlaceOverLobby(RectTransform::Of(button->object()), UIManager::GetLobbyPartyMemberPosition(index + 1));
  });
}

// Matching or a solo field blocks only the free places. A place with a member stays clickable, and
// shows the loading image until that member is here.
void Controller::UpdateAddButton() {
  const MatchingManager& matching = *GameSystem::inst->matchingManager;
  const FieldElement* field = SceneManager::currentField();
  bool blocked = !matching.latestMatchingAvailable() || matching.latestMatchingNow() || (field && field->isSoloOnly);
  const PartyManager& party = *PartyManager::inst;
  auto& buttons = contentView()->addPlayerButtons;
  for (size_t i = 0; i < buttons.size(); ++i) {
    // Button 0 stands for place 1 of the lobby, button 1 for place 2.
    int32_t playerNo = PlayerAt(static_cast<int32_t>(i) + 1);
    bool isFree = playerNo < 1 && !blocked;
    buttons[i]->interactable(isFree || playerNo >= 1);
    Child(*buttons[i], "#PlusImage", isFree);
    Child(*buttons[i], "#Board", isFree);
    auto member = std::ranges::find(party.memberInfoS(), playerNo, &PartyMemberInfo::playerNo);
    bool isHere = member != party.memberInfoS().end() && PartyManager::IsHere(*member);
    Child(*buttons[i], "#LoadingImage", playerNo >= 1 && !isHere);
  }
}

// The text has three forms: no number yet, a number that is hidden, and the number itself. The
// copy button needs a number but not a visible one, so it can be copied while hidden.
void Controller::SetPartyIdButtonText() {
  View& view = *contentView();
  bool mayShow = !PartyManager::inst->isLed();
  auto number = PartyManager::partySearchID();
  view.partyIdButton->object().active(mayShow);
  view.partyIdCopyButton->object().active(mayShow && number);
  view.partyId->text(Say(Text::PartyMenuUI46) + ": " +
                     (!number             ? Say(Text::PartyMenuUI47)
                      : dispPartySearchId ? std::to_string(*number)
                                          : Say(Text::PartyMenuUI57)));
}

void Controller::TogglePartySearchIDDisp() {
  // Without a number there is nothing to reveal, and the choice to show it must not flip unseen.
  if (!PartyManager::partySearchID()) return;
  dispPartySearchId = !dispPartySearchId;
  SetPartyIdButtonText();
}

void Controller::SetPartyMatchInteractable(bool on) {
  contentView()->partyMatchToggle->interactable(on);
  UIExtension::CanvasGroup(contentView()->partyMatchToggle->object()).alpha(on ? 1 : 0.5f);
}

void Controller::SetChatButtonColor(bool enable) {
  auto* icon = contentView()->chatButton->object().GetBelow<Image>();
  if (icon) icon->color(enable ? UIUtil::DefaultAvailableColor : UIUtil::DefaultUnavailableColor);
}

// Only a member who does not lead gets this button. It is highlighted while the player is not
// ready, as a call to press it.
void Controller::SetReadyButton(bool isParty, bool isLeader, bool isReady) {
  ButtonTextPair& button = *contentView()->readyButton;
  button.object().active(isParty && !isLeader);
  SelectBar::Select(button.button(), !isReady);
  button.SetText(isReady ? Text::DLobbyUI56 : Text::DLobbyUI55);
}

// --- the start

void Controller::SetMatchingState(MatchingManager::MatchingState state) {
  // Every state but Idle counts as searching, so a state that is added later does too.
  bool searching = state != MatchingManager::MatchingState::Idle;
  contentView()->startButton->SetText(searching ? Text::DMatchingUI2 : Text::DMatchingUI1);
}

// Two callers can each report their own half, and the other half is remembered. If enable arrives
// as true while the party is not prepared, the button stays dim; a later call with only
// partyPreparation true makes it ready.
void Controller::SetStartInteractable(std::optional<bool> enable, std::optional<bool> partyPreparation) {
  // Read before the fields change, so that the button is selected only at the step from not ready
  // to ready.
  bool wasReady = startButtonEnable && startButtonPartyPreparation;
  startButtonEnable = enable.value_or(startButtonEnable);
  startButtonPartyPreparation = partyPreparation.value_or(startButtonPartyPreparation);
  bool ready = startButtonEnable && startButtonPartyPreparation;
  ButtonTextPair& button = *contentView()->startButton;
  CanvasGroup& group = UIExtension::CanvasGroup(button.object());
  group.interactable(ready), group.alpha(ready ? 1 : 0.5f);
  if (ready && !wasReady) button.button()->Select();  // later it would take the hand away from something else
}

// Only visibility changes. Both panels remain in Parts() and still take part in registering and
// unregistering.
void Controller::SetPremiumPassEnable(bool premium, bool battlePass) {
  contentView()->premiumPassPanel->object().active(premium);
  contentView()->battlePassPanel->object().active(battlePass);
}
