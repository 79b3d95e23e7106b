#include "social/FriendMenuController.h"

#include "api/Guilds.h"
#include "app/GameSystem.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "social/FriendDatas.h"
#include "social/FriendManager.h"
#include "social/GuildData.h"
#include "social/PartyManager.h"
#include "ui/framework/CategoryIcons.h"

using SortID = FriendListContent::SortID;

// --- the windows

void FriendWindow::OnStartContent(CategoryInfo& category) {
  if (auto* page = dynamic_cast<IFriendPage*>(category.contentViewController.get())) {
    category.contentViewController->StartTask(page->ContentUpdate());
  }
}

Task FriendMenuController::OnStarted() {
  using enum ContentType;
  AddCategory<FriendListContentView, FriendListController>(FriendList, Say(Text::FriendMenuUI10),
                                                           FriendListContentView::path);
  AddCategory<AddFriendContentView, AddFriendController>(AddFriend, Say(Text::FriendMenuUI11),
                                                         AddFriendContentView::path);
  AddCategory<AddFriendContentView, SentInviteListController>(SentInviteList, Say(Text::FriendApplyUI16),
                                                              AddFriendContentView::path);
  AddCategory<AddFriendContentView, ReceivedInviteListController>(ReceivedInviteList, Say(Text::FriendApplyUI17),
                                                                  AddFriendContentView::path);
  static constexpr const char* icons[] = {"friends", "search", "arrow", "mail"};
  SetCategoryIcons(*this, icons);
  SelectCategoryById(FriendList);
  return {};
}
void FriendMenuController::OnDestroyed() {
  CommonUtilBase::StartTask(FriendManager::UpdateFriendNotification());
  FrameWindowController::OnDestroyed();
}

PartyFriendListController* PartyFriendListController::Create(int32_t dungeonId) {
  auto* window = FrameWindowControllerAbstract::Create<PartyFriendListController>("PartyFriendListController");
  window->dungeonId = dungeonId;
  window->friendListContent.CurrentSortID = SortID::LAST_LOGIN;
  return window;
}
std::string PartyFriendListController::frameTitle() const { return Say(Text::PartyInviteUI8); }
Task PartyFriendListController::OnStarted() {
  AddCategory<FriendListContentView, PartyInviteFriendListController>(0, "", FriendListContentView::path);
  SelectCategoryById(0);
  return {};
}

// --- the friends

static constexpr SortID sortIds[] = {SortID::ENTRY, SortID::LAST_LOGIN, SortID::LV_ASCENDING, SortID::NAME};

void FriendListController::OnCreated() {
  auto& view = *contentView();
  std::vector<std::string> names;
  for (SortID id : sortIds) names.push_back(FriendListContent::ConvertForIDtoName(id));
  view.m_pullDownMenu->options(std::move(names));
  view.m_pullDownMenu->changed.Add(this, [this](int place) {
    if (sortIds[place] != content().CurrentSortID) SortExec(sortIds[place], content().isOrderDesc);
    contentView()->ScrollReset();
  });
  view.orderButton->clicked.Add(this, [this] {
    SortExec(content().CurrentSortID, !content().isOrderDesc);
    contentView()->ScrollReset();
  });
  view.SetBars<CharacterDetailBarWithButton>(
      this, [this](auto& bar, int32_t index) { SetBarInfo(bar, index); },
      [this](int32_t index) {
        ProfileWindowController::Push(*frameWindowController, content().GetFriendInfo(index).inCharaNo);
      });
  view.NoneContentText(Say(Text::ChatWindowUI25));
  view.m_friendCountText->text("");
}

Task FriendListController::ContentUpdate() {
  auto place = std::ranges::find(sortIds, content().CurrentSortID) - sortIds;
  contentView()->m_pullDownMenu->SetSilently(static_cast<int>(place));
  co_await content().UpdateInfo();
  content().ExceptForAll([this](const FriendInfo& info) { return Exclusion(info); });
  SortExec(content().CurrentSortID, content().isOrderDesc);
}
void FriendListController::SortExec(SortID id, bool desc) {
  content().SortFriendList(id, desc);
  contentView()->ShowOrder(desc);
  UpdateListView();
}
void FriendListController::UpdateListView() {
  contentView()->UpdateListView(0, content().FriendNum());
  contentView()->m_friendCountText->text(CountText());
}
std::string FriendListController::CountText() {
  return fmt::format("{}: {}/{}", Say(Text::FriendMenuUI4), content().FriendNum(), FriendManager::FRIEND_MEMBER_MAX);
}

void FriendListController::SetBarInfo(CharacterDetailBarWithButton& bar, int32_t index) {
  FriendInfo info = content().GetFriendInfo(index);
  bar.nameText->text(info.inCharaName);
  bar.SetLevel(info.inLevel);
  bar.SetLoginInfo(info.inLogined, info.login_date);
  bar.SetRankIcon(info.rank);
  bar.ClearButtons();
  bar.AddCancelButtonListener([this](int32_t id) { OnClickButton(id); }, Say(Text::FriendRemoveUI8));
}

void FriendListController::OnClickButton(int32_t index) { StartTask(Remove(content().GetFriendInfo(index))); }

Task FriendListController::Remove(FriendInfo info) {
  if (co_await GameSystem::inst->friendDatas->Remove(info.inCharaNo, info.inCharaName)) co_await ContentUpdate();
}

// --- whom the player can invite

bool PartyInviteFriendListController::Exclusion(const FriendInfo& info) const {
  return PartyManager::inst && PartyManager::inst->IsPartyMember(info.inCharaNo);
}
bool PartyInviteFriendListController::Fits(int32_t rank) const {
  auto* mode = gr().pvPvEBattleRoyalData.Find(dungeonId());
  if (!mode || mode->type != PvPvEBattleRoyalElement::Type::Normal) return true;
  return rank >= mode->rankLimitMin && rank <= mode->rankLimitMax;
}

void PartyInviteFriendListController::SetBarInfo(CharacterDetailBarWithButton& bar, int32_t index) {
  FriendInfo info = content().GetFriendInfo(index);
  bar.nameText->text(info.inCharaName);
  bar.SetLevel(info.inLevel);
  bar.SetRankIcon(info.rank);
  bar.ClearButtons();
  if (invitedIds.contains(info.inCharaNo)) {
    bar.AddMessage(Say(Text::PartyInviteUI5));
  } else if (!info.inLogined) {
    bar.AddMessage(GuildUtil::GetLastLoginTimeString(info.login_date));
  } else if (!Fits(info.rank)) {
    bar.AddMessage(Say(Text::DLobbyUI18));
  } else {
    bar.AddInvitePartyButtonListener([this](int32_t id) { OnClickButton(id); }, Say(Text::PartyInviteUI4));
  }
}

void PartyInviteFriendListController::OnClickButton(int32_t index) {
  FriendInfo info = content().GetFriendInfo(index);
  if (!info.inCharaNo) return;
  invitedIds.insert(info.inCharaNo);
  UpdateListView();
  StartTask([this, info]() -> Task {
    if (co_await PartyManager::inst->Invite(info.inCharaNo, info.inCharaName, std::to_string(dungeonId()))) co_return;
    invitedIds.erase(info.inCharaNo);
    UpdateListView();
  });
}

std::string PartyInviteFriendListController::CountText() {
  return fmt::format("{}: {:3}/{}", Say(Text::FriendMenuUI9),
                     std::ranges::count(content().Friends(), true, &FriendInfo::inLogined), content().FriendNum());
}
