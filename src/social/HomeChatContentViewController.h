#pragma once
#include "net/messages/Chat.h"
#include "social/GuildBulletinBoardView.h"

class FrameWindowSingleView;
struct ChatElement;

/// The chat window of the home screen. The lobby has one of its own, with the party's channel.
class HomeChatContentViewController : public FrameContentViewControllerAbstract<GuildBulletinBoardContentView> {
 public:
  static constexpr size_t LogDispMaxCount = 30;
  virtual ChatType chatType() const { return ChatType::SHOUT; }
  virtual bool fixedChat() const { return false; }

  static FrameWindowSingleView* Create();
  void UpdateLocked();
  Task OnStarted() override;
  void OnUpdate() override { UpdateBlocked(); }

 protected:
  virtual void OnAddLog(const ChatElement& line);

 private:
  void UpdateBlocked();
  void OnClickRemark();
  void ShowPhrases();
  int32_t dispMask = 0;
  bool isLockedRemark = false;
};
