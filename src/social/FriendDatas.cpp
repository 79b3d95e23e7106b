#include "social/FriendDatas.h"

#include "api/Friends.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "field/FieldPlayerController.h"
#include "field/OPCManager.h"
#include "field/SceneManager.h"
#include "social/FriendManager.h"
#include "ui/framework/AskLoss.h"

void FriendDatas::AddFriend(FriendInfo info) {
  if (!IsFriend(info.inCharaNo)) friendInfoList.push_back(std::move(info));
}
void FriendDatas::DeleteFriend(int32_t playerNo) {
  std::erase_if(friendInfoList, [=](auto& info) { return info.inCharaNo == playerNo; });
}

Task FriendDatas::Update(bool forceUpdate) {
  if (!forceUpdate && lastUpdatedTime && frameClock.realTime < *lastUpdatedTime + UpdateInterval) co_return;
  if (auto answer = co_await CommonApi::ListingFriend(true)) friendInfoList = answer->infoS;
  if (auto answer = co_await CommonApi::FriendSentInviteList()) sentInviteList = answer->infos;
  if (auto answer = co_await CommonApi::FriendReceivedInvitesList()) {
    receivedInvitesList = answer->infos;
    // Who has an answer may ask again.
    std::erase_if(SceneManager::friendManager->GetApplyList(FriendManager::ApplyKind::Friend),
                  [this](auto& request) { return !IsReceivedInvites(request.playerNo); });
  }
  lastUpdatedTime = frameClock.realTime;
}

TaskOf<ServerApiResult> FriendDatas::Answer(int32_t playerNo, bool accepts) {
  auto result = ResultOf(co_await CommonApi::AnswerApplicationFriend(playerNo, accepts));
  if (result != GAMEAPIRESULT_TIMEOUT) co_return result;
  co_await Update(true);
  co_return IsReceivedInvites(playerNo) ? result : GAMEAPIRESULT_OK;
}

TaskOf<bool> FriendDatas::Remove(int32_t playerNo, std::string name) {
  if (!co_await AskLoss({.title = Say(Text::FriendRemoveUI1), .message = Say(Text::FriendRemoveUI2, name)})) {
    co_return false;
  }
  ServerApiResult result;
  {
    Connecting overlay;
    result = ResultOf(co_await CommonApi::DelFriend(playerNo));
    if (result == GAMEAPIRESULT_OK) DeleteFriend(playerNo);
    if (result == GAMEAPIRESULT_TIMEOUT) co_await Update(true);  // it may be done
  }
  bool done = !IsFriend(playerNo);
  // Friends may be drawn better than others.
  auto* character = done && OPCManager::inst ? OPCManager::inst->GetOPCByPlayerNo(playerNo) : nullptr;
  if (character) character->UpdateGraphicsQualityByOptionSetting();
  co_await ShowOk({.title = Say(done ? Text::FriendRemoveUI1 : Text::FriendRemoveUI6),
                   .message = done ? Say(Text::FriendRemoveUI5, name) : Say(ReasonOf(result, Text::FriendRemoveUI7))});
  co_return true;
}
