/*
 * Runs the page where a team waits and gets ready before a match. Create builds the window,
 * selecting its category so that OnStartContent can set the view, and then Enter moves the player
 * to the waiting place and gives each member a panel. From then on statuses arrive from the
 * server's messages and from the answer to the player's own request, and both end in SetStatus.
 * OnUpdate watches the clock. When everybody is prepared or the time is gone, Close leads through
 * GoBack to CloseTask, which puts the player back behind a black screen.
 */
#include "battleroyale/PvPvEBattleRoyalPreparationController.h"

#include "api/Exchange.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalPreparationViews.h"
#include "core/Collections.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/tutorial.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "equipment/EquipSetManager.h"
#include "equipment/PreparationMyEquipmentSetViewController.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/FixedChat.h"
#include "hud/OverheadPanelFPC.h"
#include "net/NetManager.h"
#include "social/ChatDatas.h"
#include "tutorial/SceneStates.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/dialogs/DetailDialogs.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

using Controller = PvPvEBattleRoyalPreparationController;

namespace {

// Both are in seconds; from hurryTime downwards the clock is shown in the caution colour.
constexpr float fadeTime = 0.4f, hurryTime = 10;

// Used on the way in and on the way out; without a current field it does nothing.
void PlacePlayer(Vector3 position, Vector3 rotation) {
  if (auto* field = SceneManager::currentField()) NetManager::SetCharacterPosition(*field, position, rotation, false);
}

}  // namespace

// --- the page

void PvPvEBattleRoyalPreparationContentView::Widgets(Template& t) {
  t(fixedChat, "fixedChat");
  t(fixedChatButton, "fixedChatButton"), t(mySetButton, "mySetButton"), t(readyButton, "readyButton");
  t(readyButtonEmphasis, "readyButtonEmphasis"), t(attributeListView, "attributeListView");
  // The size of this list is also the limit on members: AddPlayerInfo takes nobody for whom no
  // anchor is left.
  t.list(equipUIAnchor, "equipUIAnchor", 3);
}

SceneObject* PvPvEBattleRoyalPreparationContentView::GetTutorialFocusObject(FocusObjectType type) {
  if (type == FocusObjectType::Preparation_Chat) return &fixedChatButton->object();
  if (type == FocusObjectType::Preparation_Myset) return &mySetButton->object();
  return type == FocusObjectType::Preparation_Ready ? &readyButton->object() : nullptr;
}

// --- opening

IPvPvEBattleRoyalPreparationController* Controller::Create(Function<void()> onClose,
                                                           const PvPvEBattleRoyalElement* battleRoyalElement,
                                                           bool isArena) {
  // Stays hidden for as long as the page lives; the last step of CloseTask shows it again.
  UIManager::MainUIVisible(false);
  auto* window = FrameWindowControllerAbstract::Create<Controller>("PreparationController");
  window->onClose = std::move(onClose);
  window->battleRoyalElement = battleRoyalElement;
  window->isArena = isArena;
  window->AddCategory<PvPvEBattleRoyalPreparationContentView>(1, "", PvPvEBattleRoyalPreparationContentView::path);
  window->SelectCategoryById(1);
  window->frameWindowNavigation().PushFrameWindow(window);
  // Has to come after the category is selected, because AddPlayerInfo hangs its panels on the
  // view's anchors.
  window->Enter();
  return window;
}

FrameWindowAbstract* Controller::CreateFrameWindow() {
  auto* window = FrameWindowAbstract::Create<FrameWindow>("UGUI/FrameWindow/PvPvEPreparationFrameWindow");
  // There is no leaving early: GoBack does nothing until the time is up or everybody is prepared.
  if (window->backButton) window->backButton->object().active(false);
  if (SceneObject* blur = window->object().FindBelow("#Blur")) blur->active(false);
  SceneObject* note = window->object().FindBelow("#TextNote");
  if (auto* label = note ? note->Get<Label>() : nullptr) label->text(Say(Text::DPreparationUI1));
  return window;
}

void Controller::OnStartContent(CategoryInfo& category) {
  view = category.contentView->object().Get<PvPvEBattleRoyalPreparationContentView>();
  view->fixedChatButton->SetText(Text::DPreparationUI2);
  view->mySetButton->SetText(Text::DPreparationUI3);
  view->readyButton->SetText(Text::DPreparationUI4);
  view->readyButtonEmphasis->active(false);
  // OpenMySetUI tests the same condition again before it opens anything.
  view->mySetButton->interactable(TutorialManager::isDoneCompel());
  view->readyButton->button()->clicked.Add(
      this, [this] { StartTask(SendStateTask(PvPvEBattleRoyalPreparationStatus_prepared)); });
  view->mySetButton->button()->clicked.Add(this, [this] { StartTask(OpenMySetUI()); });
  FixedChat& chat = *view->fixedChat;
  chat.isLobby = true;
  chat.Init();
  chat.RegistEvent();
  // The button toggles the chat, except while a request to the server is under way.
  view->fixedChatButton->button()->clicked.Add(this, [this, &chat] {
    if (!taskBlockGroup.isBlocking()) chat.isOpen() ? chat.CloseStart() : chat.OpenStart();
  });
  frame->firstSelectObject = view->readyButton->button();
  StartTutorialTalk();
}

// Only a tutorial match that has words for this moment gets the talk. The flag set here lets
// OnUpdate notice when the talk has gone, and hides the clock until then.
void Controller::StartTutorialTalk() {
  auto* match = GameSystem::battleRoyal();
  const std::string& words = Say(Text::TutorialDungeonText_Prepare);
  if (!match || !match->IsMode(PvPvEBattleRoyalElement::Type::Tutorial) || words.empty()) return;
  auto* talk = PagedMessageWindowControl2::Create();
  talk->SetMessageInfo(Voice(words));
  tutorialGuide = talk;
  isTutorialProgress = true;
}

void Controller::Enter() {
  GameSystem::inst->chatDatas->onLogAdded.Add(this, &Controller::OnChatReceive);
  // Teammates may appear after the page has opened. AddTeam then goes through the whole team
  // again, which is harmless because AddPlayerInfo skips those it already has.
  OPCManager::inst->onAdd.Add(this, [this](FieldPlayerController* player) {
    if (player->teamType == PlayerController::inst->teamType) AddTeam();
  });
  // Must be read before the player is moved, or CloseTask would put the player back at the waiting
  // place.
  playerPos = PlayerController::inst->object().position();
  PlacePlayer(gr().constData.pvPvEPreparationPlayerPosition(), gr().constData.pvPvEPreparationPlayerAngle());
  AddPlayerInfo(*PlayerController::inst);
  AddTeam();
}

// --- the team

Controller::Member* Controller::Find(int32_t playerNo) { return FindIn(members, playerNo, &Member::playerNo); }

// Gives the place in the order of joining, from 0, or -1 for somebody who is not in the list.
int32_t Controller::GetTeamIndex(int32_t playerNo) const {
  auto found = std::ranges::find(members, playerNo, &Member::playerNo);
  return found == members.end() ? -1 : static_cast<int32_t>(found - members.begin());
}

void Controller::AddTeam() {
  for (auto* player : OPCManager::inst->GetTeamMember()) AddPlayerInfo(*player);
}

// Ignores a player who is already listed or for whom no anchor is left. The index is taken before
// the member is added, so it picks both the anchor and the place in the field: with three anchors
// and two members the next one gets index 2, and a fourth is refused.
void Controller::AddPlayerInfo(FieldPlayerController& player) {
  size_t index = members.size();
  if (Find(player.playerNo) || index >= view->equipUIAnchor.size()) return;
  auto* equipView = PvPvEBattleRoyalPreparationEquipView::CreateUI(view->equipUIAnchor[index].get());
  equipView->Init(
      player.playerNo, [this](const SkillItemElement& skill) { OnSkillItemClick(skill); },
      [this](const std::vector<int32_t>& ids) {
        // Somebody without attributes does not open the list.
        if (!ids.empty()) view->attributeListView->Open(ids);
      });
  members.push_back({player.playerNo, {}, equipView});
  player.SetMoveImmediate(UIManager::GetPrepareTeamMemberPosition(static_cast<int32_t>(index)),
                          UIManager::playerRotation());
  // A bot counts as prepared from the start, so IsAllPrepared never waits for one.
  SetStatus(members.back(),
            player.IsBot ? PvPvEBattleRoyalPreparationStatus_prepared : PvPvEBattleRoyalPreparationStatus_Unprepared);
}

// The status is kept even when the panel is gone, since IsAllPrepared reads it from the member.
void Controller::SetStatus(Member& member, Status status) {
  member.status = status;
  if (member.view) member.view->SetStatus(status);
}

// An empty list must not count: all_of is true for no members, which would close the page before
// anybody was added.
bool Controller::IsAllPrepared() const {
  return !members.empty() && std::ranges::all_of(members, [](const Member& member) {
    return member.status == PvPvEBattleRoyalPreparationStatus_prepared;
  });
}

// The two arrays belong together by position. Only the shared length is read, so three statuses
// with two numbers give two changes, and unknown numbers are skipped.
void Controller::OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket& message) {
  for (size_t i = 0; i < std::min(message.status_array.size(), message.character_no_array.size()); ++i) {
    if (Member* member = Find(message.character_no_array[i])) SetStatus(*member, message.status_array[i]);
  }
  // Asked after the loop, so that the message is judged as a whole and not halfway through.
  if (IsAllPrepared()) Close();
}

// The set number serves as an index into the sets the panel has loaded, while the attributes come
// with the message itself.
void Controller::OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& message) {
  Member* member = Find(message.character_no);
  if (!member || !member->view) return;
  member->view->SetEquipUI(message.myset_no);
  member->view->SetSkillUI(message.myset_no);
  member->view->SetAttributeUI(message.item_attribute_id_array);
}

// --- the time

void Controller::OnUpdate() {
  ShowTimeLeft();
  // Waits until the talk is gone. Clearing the flag then makes this happen once, and the clock
  // shows real time again.
  if (!isTutorialProgress || tutorialGuide) return;
  isTutorialProgress = false;
  view->readyButtonEmphasis->active(true);
}

void Controller::ShowTimeLeft() {
  auto* room = GameSystem::dungeonController.get();
  if (!room) return;
  // The room's count runs down to countDownStartTime, not to zero. With a count of 25 and a start
  // of 20 there are 5 seconds left, shown in the caution colour; with a count of 18 the result is
  // -2, which is shown as 0 and closes the page.
  float left = room->GetCountTimeRaw() - room->countDownStartTime();
  std::string text = room->GetCountTimeText(std::max(left, 0.f));
  if (left <= hurryTime) text = UIUtil::SetColorTag(UIUtil::ColorTag::caution, text);
  // Only the text is replaced; the time goes on running and can still close the page.
  if (isTutorialProgress) text = "--:--";
  // The equipment window has a title of its own, so both show the time while it is open.
  for (auto* window : {frame.get(), mySetWindow ? mySetWindow->frameWindow() : nullptr}) {
    if (window && window->titleText) window->titleText->text(text);
  }
  // Close sets timeUp, which keeps the following frames from calling it again.
  if (left <= 0 && !timeUp) Close();
}

// --- getting ready

/// Only the server's word counts.
Task Controller::SendStateTask(Status status) {
  // A status asked for while another is on its way is dropped, not queued. The block lasts as long
  // as busy, that is to the end of this task.
  if (taskBlockGroup.isBlocking()) co_return;
  auto busy = taskBlockGroup.Block("PvPvEBattleRoyalPreparationController");
  auto answer = co_await Exchange<PvPvEBattleRoyalSetPreparationStatusResponsePacket>(
      PvPvEBattleRoyalSetPreparationStatusRequestPacket{status});
  // For any status but prepared the work ends here, and the member's own entry is left as it is.
  if (!answer || answer->result != GAMEAPIRESULT_OK || status != PvPvEBattleRoyalPreparationStatus_prepared) co_return;
  SetIsReady();
  // The player may have been the last one missing.
  if (IsAllPrepared()) Close();
}

// Being ready is final on this page: both buttons are locked, and isReady keeps OpenMySetUI from
// starting.
void Controller::SetIsReady() {
  isReady = true;
  if (Member* own = Find(PlayerController::inst->playerNo)) SetStatus(*own, PvPvEBattleRoyalPreparationStatus_prepared);
  view->readyButton->interactable(false);
  view->mySetButton->interactable(false);
  view->readyButtonEmphasis->active(false);
}

Task Controller::OpenMySetUI() {
  if (!TutorialManager::isDoneCompel() || taskBlockGroup.isBlocking() || isReady || mySetWindow) co_return;
  auto* window = dynamic_cast<PreparationMyEquipmentSetViewController*>(
      EquipSetManager::Create(EquipSetManager::UI_TYPE::PREPARATION_MY_SET));
  if (!window) co_return;
  // Remembered at once, because it blocks a second opening, receives the clock and is what the
  // wait below looks at.
  mySetWindow = window;
  window->battleRoyalElement = battleRoyalElement;
  window->SetArenaRankElement(isArena);
  // Shows the applied set right away. Its attributes are not known here, so the button for them is
  // hidden until OnReceiveEquipAndSkillChange brings them.
  window->onApplyMySet.Add(this, [this](int32_t index) {
    Member* own = Find(PlayerController::inst->playerNo);
    if (!own || !own->view) return;
    own->view->SetEquipUI(index);
    own->view->SetSkillUI(index);
    own->view->SetAttributeUI({});
  });
  frameWindowNavigation().PushFrameWindow(window);
  // Not awaited, so that the wait for the window begins while the request is still running.
  StartTask(SendStateTask(PvPvEBattleRoyalPreparationStatus_Preparing));
  co_await Gone(mySetWindow);
  // Back to unprepared once the window is gone, unless the player became ready or the page began
  // to close meanwhile.
  if (!isReady && !timeUp) co_await SendStateTask(PvPvEBattleRoyalPreparationStatus_Unprepared);
}

// The dialog is remembered so that CloseTask can close it and OnChatReceive knows that it covers
// the team.
void Controller::OnSkillItemClick(const SkillItemElement& skill) {
  detailsDialog = SkillDetailsDialog::CreateSkillDetailsDialog(
      &skill, {}, {.title = Say(Text::DPreparationUI6), .bgType = DialogBase::BackgroundType::InvisibleButton});
}

/// What the team says stands over its heads, and once more where a window hides them.
void Controller::OnChatReceive(const ChatElement& line) {
  bool isOwn = line.character_id == PlayerController::inst->playerNo;
  if (!line.chat_type || line.chat_type->type != ChatType::TEAM || isOwn) return;
  auto* speaker = OPCManager::inst->GetOPCByPlayerNo(line.character_id);
  if (!speaker || !speaker->overheadPanel) return;
  speaker->overheadPanel->AddChatMessage(line);
  if (detailsDialog || mySetWindow) InformTextWindow::ShowText(line.name + ": " + line.message, false);
}

// --- the end

void Controller::Close() {
  // Set also when everybody is ready and time remains: it marks the page as closing and lets
  // GoBack through.
  timeUp = true;
  GoBack();
}

void Controller::GoBack() {
  if (timeUp || IsAllPrepared()) CommonUtilBase::StartTask(CloseTask(Ref(this)));
}

// Static, with the window held by Ref, because steps remain after the window has shut itself down.
// The exchange lets only the first call through, however many reasons to close arrive together.
Task Controller::CloseTask(Ref<Controller> self) {
  if (!self || std::exchange(self->isClosingProgress, true)) co_return;
  Ref<IFadeView> cover = &IFadeView::instance();  // who takes the player elsewhere brings another
  cover->SetColor(colors::black);
  co_await cover->FadeOutTask(fadeTime);
  // The window may have gone during the fade, so it is tested again.
  if (self) {
    if (self->detailsDialog) self->detailsDialog->Close();
    // Emptied before it is called, so the callback cannot run a second time.
    std::exchange(self->onClose, {})();
    PlacePlayer(self->playerPos, {});
    self->ShutDown_Public();
  }
  if (cover) {
    cover->SetColor(colors::black);
    co_await cover->FadeInTask(fadeTime);
  }
  // Reached even if the window or the cover vanished on the way, so the main UI does not stay
  // hidden.
  UIManager::MainUIVisible(true);
}

void Controller::OnDestroyed() {
  // The talk is an object of its own and would outlive the page.
  if (tutorialGuide) Destroy(&tutorialGuide->object());
  FrameWindowControllerAbstract::OnDestroyed();
}
