#pragma once
#include <deque>

#include "types/ServerApiResult.h"

/// Asks others for friendship, and shows what they ask of the player: one after the other, when the player is at home.
class FriendManager : public Component {
 public:
  enum class ApplyKind : int32_t { Party, Friend, Guild };
  struct ApplyInfo {
    int32_t playerNo = 0;  ///< who asks
    std::string name, message;
    int64_t party_no = 0;  ///< the party or the guild
    int32_t guild_no() const { return static_cast<int32_t>(party_no); }
  };
  static inline int32_t FRIEND_MEMBER_MAX = 100;
  std::optional<int32_t> applyingPlayerNoPlayerNo;  ///< whom the player has asked, as long as the answer is awaited

  /// Those that were put off.
  std::vector<ApplyInfo>& GetApplyList(ApplyKind kind) { return applyList[static_cast<size_t>(kind)]; }
  /// Declines at once when too many wait already, or when nobody wants to hear of it.
  void ApplyListAdd(int32_t playerNo, std::string name, std::string message, ApplyKind kind, int64_t party_no = 0);
  /// To a party. False when there was none.
  bool ForgetInvitation(int32_t playerNo);
  void AddGuildInviteInfo(int32_t chr_no, std::string chr_name, int32_t guild_no, std::string message);
  void ApplyListReset();
  /// Looks for requests that wait, and marks the menu. `exist` hears whether there are any.
  static Task UpdateFriendNotification(Function<void(bool)> exist = {});

  /// Whether the player wants to ask somebody for friendship, and may.
  static TaskOf<bool> AskToApply(std::string name, int32_t rank, int32_t level);
  /// `act` runs at the end.
  TaskHandle<void> FriendApply(int32_t playerNo, std::string name, std::string message, Function<void()> act = {});
  /// How somebody answered while nobody waited for it.
  void FriendResult(ServerApiResult result, bool userResult, int32_t playerNo);

  Task OnStarted() override;
  void OnUpdate() override;

 private:
  bool IsWaiting(ApplyKind kind, int32_t playerNo);
  bool CanPopUp() const;
  Task StartApply(ApplyKind kind, ApplyInfo info);
  /// False when the invitation is settled.
  TaskOf<bool> PartyApplyTask(ApplyInfo info);
  Task FriendApplyTask(int32_t playerNo, std::string name, std::string message, Function<void()> act);
  static Task FriendResultTask(ServerApiResult result, bool userResult, int32_t playerNo, std::string charaName);
  std::array<std::vector<ApplyInfo>, 3> applyList;
  std::deque<std::pair<ApplyKind, ApplyInfo>> popupReserveApplys;
  bool isPopupOpen = false;
};
