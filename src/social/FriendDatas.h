#pragma once
#include "net/messages/Friend.h"
#include "types/ServerApiResult.h"

/// The player's friends, and requests for friendship that wait for an answer.
class FriendDatas {
 public:
  static constexpr double UpdateInterval = 30;  ///< seconds; more often only when forced
  std::vector<FriendInfo> friendInfoList;
  std::vector<FriendInviteInfo> sentInviteList, receivedInvitesList;

  int32_t FriendNum() const { return static_cast<int32_t>(friendInfoList.size()); }
  bool IsFriend(int32_t playerNo) const { return Has(friendInfoList, &FriendInfo::inCharaNo, playerNo); }
  bool IsSentInvites(int32_t playerNo) const { return Has(sentInviteList, &FriendInviteInfo::character_no, playerNo); }
  bool IsReceivedInvites(int32_t playerNo) const {
    return Has(receivedInvitesList, &FriendInviteInfo::character_no, playerNo);
  }
  // Only what is known here changes, not the server's list.
  void AddFriend(FriendInfo info);
  void DeleteFriend(int32_t playerNo);
  void ClearFriendList() { friendInfoList.clear(); }

  Task Update(bool forceUpdate = false);
  /// Answers somebody's request.
  TaskOf<ServerApiResult> Answer(int32_t playerNo, bool accepts);
  /// Ends a friendship when the player is sure, and tells what became of it. False when he isn't.
  TaskOf<bool> Remove(int32_t playerNo, std::string name);

 private:
  template <class Info>
  static bool Has(const std::vector<Info>& list, int32_t Info::*number, int32_t playerNo) {
    return std::ranges::count(list, playerNo, number) > 0;
  }
  std::optional<double> lastUpdatedTime;
};
