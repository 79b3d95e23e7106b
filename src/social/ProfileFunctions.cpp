#include "social/ProfileFunctions.h"

#include "api/Friends.h"
#include "api/Guilds.h"
#include "api/Results.h"
#include "api/WebPages.h"
#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "net/AskServer.h"
#include "platform/WWWUtil.h"
#include "social/BlackListDatas.h"
#include "social/FriendDatas.h"
#include "social/FriendManager.h"
#include "social/PartyManager.h"
#include "ui/framework/AskLoss.h"
#include "ui/widgets/dialogs/ApplyResponseDialog.h"

using Self = ProfileFunctionContentViewController;

namespace {

FriendDatas& Friends() { return *GameSystem::inst->friendDatas; }

}  // namespace

void ProfileFunctionCell::Widgets(Template& t) { t(_desc, "_desc"), t(_button, "_button"); }
void ProfileFunctionContentView::Widgets(Template& t) {
  t(_functionCellRoot, "_functionCellRoot"), t(_functionCellTemplate, "_functionCellTemplate");
}

// --- which there are

Self::Functions Self::GetFunctions(const ProfileParam& param) {
  using enum FunctionType;
  Functions functions;
  if (param.isMyProfile()) return functions;
  int32_t number = param.info().character_no;
  bool isFriend = Friends().IsFriend(number), isInParty = PartyManager::inst->IsPartyMember(number);
  if (isFriend || !GameSystem::inst->blackListDatas->Contains(number)) {
    functions.push_back(isFriend ? RemoveFriend : InviteFriend);
  }
  auto* field = SceneManager::currentField();
  if (isFriend && !isInParty && !(field && field->isSoloOnly)) functions.push_back(InviteParty);
  PlayerController* player = PlayerController::inst;
  if (isInParty && player && PartyManager::inst->leaderCharaNo() == player->playerStatus.charaNo) {
    functions.push_back(KickParty);
  }
  return functions;
}
Self::Functions ProfileNegativeFunctionContentViewController::GetFunctions(const ProfileParam& param) {
  using enum FunctionType;
  if (param.isMyProfile()) return {};
  int32_t number = param.info().character_no;
  if (Friends().IsFriend(number)) return {FunctionType::Report};
  bool blocked = GameSystem::inst->blackListDatas->Contains(number);
  return {blocked ? FunctionType::RemoveBlackList : FunctionType::AddBlackList, FunctionType::Report};
}

Task Self::OnStarted() {
  contentView()->_functionCellTemplate->object().active(false);
  for (FunctionType type : Suitable()) AddFunction(type);
  return {};
}

void Self::AddFunction(FunctionType type) {
  struct Row {
    TextKey description;
    Action action;
  };
  static const std::map<FunctionType, Row> rows{
      {FunctionType::InviteFriend, {Text::FriendProfileUI10, &Self::InviteFriend}},
      {FunctionType::RemoveFriend, {Text::FriendProfileUI5, &Self::RemoveFriend}},
      {FunctionType::InviteParty, {Text::FriendProfileUI4, &Self::InviteParty}},
      {FunctionType::KickParty, {Text::PartyMemberSelectUI2, &Self::KickParty}},
      {FunctionType::Report, {Text::BlackListReportUI1, &Self::Report}},
      {FunctionType::AddBlackList, {Text::BlackListRegistUI3, &Self::AddBlackList}},
      {FunctionType::RemoveBlackList, {Text::BlackListMainUI8, &Self::RemoveBlackList}}};
  const Row& row = rows.at(type);
  SceneObject* object = contentView()->_functionCellTemplate->object().Copy(contentView()->_functionCellRoot);
  object->active(true);
  auto* cell = object->Get<ProfileFunctionCell>();
  cell->_desc->text(Say(row.description));
  cell->_button->SetText(Text::ProfileUI21);
  int32_t number = param().info().character_no;
  bool sent = Friends().IsSentInvites(number);
  if (type == FunctionType::InviteFriend && (sent || Friends().IsReceivedInvites(number))) {
    cell->_button->SetText(sent ? Text::FriendApplyUI16 : Text::FriendApplyUI17);
    cell->_button->interactable(false);
    return;
  }
  cell->_button->button()->clicked.Add(this, [this, action = row.action] {
    if (!taskBlockGroup.isBlocking()) StartTask((this->*action)());
  });
}

Task Self::Reload() {
  {
    Connecting overlay;
    co_await param().UpdateProfile(true);
    co_await param().UpdateGuild(true);
  }
  window().UpdateContent();  // this page is gone
}

// --- friends

Task Self::InviteFriend() {
  auto busy = taskBlockGroup.Block("OnClickInviteFriend");
  const ProfileParam::Info info = param().info();
  if (co_await FriendManager::AskToApply(info.character_name, info.pvpve_rank_info.rank, info.level)) {
    co_await SceneManager::friendManager->FriendApply(info.character_no, info.character_name, "");
    co_await Friends().Update(true);
  }
  co_await Reload();
}

Task Self::RemoveFriend() {
  auto busy = taskBlockGroup.Block("OnClickRemoveFriend");
  const ProfileParam::Info info = param().info();
  if (co_await Friends().Remove(info.character_no, info.character_name)) co_await Reload();
}

// --- the party

Task Self::InviteParty() {
  auto busy = taskBlockGroup.Block("OnClickPartyInvite");
  const ProfileParam::Info& info = param().info();
  if (PartyManager::inst->partyNum() >= PartyManager::PARTY_MEMBER_MAX) {
    co_await ShowOk({.title = Say(Text::PartyInviteUI1), .message = Say(Text::PartyInviteUI6)});
  } else if (!info.is_login) {
    co_await ShowOk({.title = Say(Text::PartyInviteUI1), .message = Say(Text::PartyInviteUI7, info.character_name)});
  } else {
    PartyManager::inst->Invite(info.character_no, info.character_name);
    co_await Reload();
  }
}

Task Self::KickParty() {
  auto busy = taskBlockGroup.Block("OnClickPartyKick");
  const ProfileParam::Info info = param().info();
  if (!co_await AskLoss(
          {.title = Say(Text::PartyMemberSelectUI7),
           .message = Say(Text::PartyMemberSelectUI8, info.character_name) + "\n" + Say(Text::PartyMemberSelectUI6)})) {
    co_return;
  }
  TellServer(PartyExpelRequest{info.character_no});
  co_await Seconds(1);
  co_await Reload();
}

// --- blocking and reporting

Task Self::Report() {
  const ProfileParam::Info& info = param().info();
  PlayerController* player = PlayerController::inst;
  std::string page = "/shop_contact/input/?contact_type_code=violation";
  auto add = [&page](const char* field, const std::string& value) {
    page += fmt::format("&{}={}", field, WWWUtil::Escaped(value));
  };
  add("sender_name", player ? player->playerName : "");
  add("sender_id", std::to_string(player ? player->playerStatus.charaNo : 0));
  add("reported_name", info.character_name);
  add("reported_id", std::to_string(info.character_no));
  co_await CommonUtil::LoginWebShop(WWWUtil::Escaped(page));
}

Task Self::AddBlackList() {
  auto busy = taskBlockGroup.Block("OnClickAddBlackList");
  co_await BlackListDatas::RegistTask(param().info().character_no, param().info().character_name);
  co_await Reload();
}

Task Self::RemoveBlackList() {
  auto busy = taskBlockGroup.Block("OnClickRemoveBlackList");
  int32_t number = param().info().character_no;
  auto& blocked = *GameSystem::inst->blackListDatas;
  ServerApiResult result{};
  {
    Connecting overlay;
    result = ResultOf(co_await CommonApi::BlackListChangeStart(number, false));
    if (result == GAMEAPIRESULT_OK) {
      blocked.Remove(number);
    } else {
      co_await blocked.GetBlackListInfo(true);  // without an answer it may be done
    }
  }
  bool done = !blocked.Contains(number);
  co_await ShowOk({.title = Say(Text::BlackListMainUI10),
                   .message = Say(done ? Text::BlackListMainUI11 : ReasonOf(result, Text::BlackListMainUI7))});
  co_await Reload();
}
