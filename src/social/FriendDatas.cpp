#include "social/FriendDatas.h"

#include "api/Friends.h"
#include "field/SceneManager.h"
#include "social/FriendManager.h"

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
