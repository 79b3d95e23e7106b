#pragma once
#include "social/FriendListContent.h"
#include "social/PlayerListView.h"
#include "social/ProfileWindowController.h"

/// A window whose pages show the same friends.
class FriendWindow : public FrameWindowController {
 public:
  FriendListContent friendListContent;
  void OnStartContent(CategoryInfo& category) override;
};

/// The friends: a list, new ones, and requests of both kinds.
class FriendMenuController : public FriendWindow {
 public:
  enum class ContentType : int32_t { FriendList, AddFriend, SentInviteList, ReceivedInviteList };
  static FriendMenuController* Create() {
    return FrameWindowControllerAbstract::Create<FriendMenuController>("FriendMenuController");
  }
  Task OnStarted() override;
  void OnDestroyed() override;
};

/// Whom the player can invite into the party, for a battle (0: any).
class PartyFriendListController : public FriendWindow {
 public:
  static PartyFriendListController* Create(int32_t dungeonId);
  int32_t dungeonId = 0;
  std::string frameTitle() const override;
  Task OnStarted() override;
};

/// What all pages of these windows do: they ask the server when they open, and when the window above them closes.
class IFriendPage {
 public:
  virtual ~IFriendPage() = default;
  virtual Task ContentUpdate() = 0;
};

template <class View>
class FriendPage : public FrameContentViewControllerAbstract<View>, public IFriendPage {
 public:
  void OnBecomeActive() override { this->StartTask(ContentUpdate()); }

 protected:
  FriendListContent& content() { return static_cast<FriendWindow&>(*this->frameWindowController).friendListContent; }
  void ShowProfile(int32_t characterNo);
  void ShowInvite(CharacterDetailBarWithButton& bar, const FriendInviteInfo& info);
};

class FriendListController : public FriendPage<FriendListContentView> {
 public:
  Task ContentUpdate() override;
  void OnCreated() override;

 protected:
  virtual bool Exclusion(const FriendInfo&) const { return false; }
  virtual void SetBarInfo(CharacterDetailBarWithButton& bar, int32_t index);
  virtual void OnClickButton(int32_t index);
  virtual std::string CountText();
  void SortExec(FriendListContent::SortID id, bool desc);
  void UpdateListView();

 private:
  Task Remove(FriendInfo info);
};

class PartyInviteFriendListController : public FriendListController {
 protected:
  bool Exclusion(const FriendInfo& info) const override;
  void SetBarInfo(CharacterDetailBarWithButton& bar, int32_t index) override;
  void OnClickButton(int32_t index) override;
  std::string CountText() override;

 private:
  int32_t dungeonId() const { return static_cast<PartyFriendListController&>(*frameWindowController).dungeonId; }
  bool Fits(int32_t rank) const;
  std::set<int32_t> invitedIds;
};

/// Players whom the player has met, and a search for others.
class AddFriendController : public FriendPage<AddFriendContentView> {
 public:
  Task ContentUpdate() override;
  void OnCreated() override;

 private:
  void UpdateView();
  void SetBarInfo(CharacterDetailBarWithButton& bar, int32_t index);
  void OpenFriendApplyWindow(int32_t index);
  Task SendFriendRequest(int32_t playerNo, std::string name);
  Task FriendSearchTask();
  std::vector<FriendInviteInfo> playerList;
};

class SentInviteListController : public FriendPage<AddFriendContentView> {
 public:
  Task ContentUpdate() override;
  void OnCreated() override;

 private:
  Task SendCancelRequest(FriendInviteInfo info);
};

class ReceivedInviteListController : public FriendPage<AddFriendContentView> {
 public:
  Task ContentUpdate() override;
  void OnCreated() override;

 private:
  Task SendAnswerApplicationFriend(FriendInviteInfo info, bool answer);
  Task BulkAnswerTask(bool answer);
};
