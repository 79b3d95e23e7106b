#pragma once
#include "api/DateUtil.h"
#include "social/HomeChatContentViewController.h"
#include "ui/framework/Dialogs.h"

struct PvPvEBattleRoyalEnterCountInfo;

/// When ranked matches are open.
class ArenaInfoDialog : public OkDialog {
 public:
  using Hours = std::vector<std::pair<DateUtil::TimeOfDay, DateUtil::TimeOfDay>>;
  static ArenaInfoDialog* Create(const Hours& rankMatchTime);
  /// Two of them on each line.
  static std::string HoursText(const Hours& rankMatchTime);
  void Widgets(Template& t) override;

 private:
  Ref<Label> _timeInfoLabel, _timeInfoText, _subMessage;
};

/// Offers to enter a dungeon more often today, for gems.
class EnterCountRecoverDialog : public YesNoDialog {
 public:
  static EnterCountRecoverDialog* Create(Function<void(bool)> resultAction,
                                         const PvPvEBattleRoyalEnterCountInfo& enterInfo, int32_t recoverCount);
  void Widgets(Template& t) override;

 private:
  Ref<Label> _beforeGemValueText, _afterGemValueText, _recoverCountRemainText;
};

/// The party's chat, over the lobby.
class LobbyChatContentViewController : public HomeChatContentViewController {
 public:
  ChatType chatType() const override { return ChatType::PARTY; }
  bool fixedChat() const override { return true; }
  static FrameWindowSingleView* Create();
  Task OnStarted() override;
};
