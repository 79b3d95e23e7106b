#pragma once
#include "social/GuildWindows.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/widgets/SmartScrollController.h"

class GuildSearchCell;

/// Guilds that look for members.
class GuildSearchContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildSearchContentView";
  Ref<Label> noneText, searchKeywordLabel;
  Ref<SmartScrollController> smartScrollRect;
  Ref<InputField> searchKeywordInput;
  Ref<ButtonTextPair> detailSearchButton;
  Ref<Button> updateButton;
  void Widgets(Template& t) override;
};

class GuildSearchContentViewController : public GuildPage<GuildSearchContentView> {
 public:
  using Found = GuildRecruitListRespons::GuildRecruitInfo;
  static constexpr double UpdateIntervalTime = 3;  ///< between two searches with the same conditions
  /// What a guild must be like; nothing at first, which shows a few at random.
  struct SearchInfo {
    std::string keyword;  ///< number or name
    int32_t minLv = 0;
    GuildAuthType authType{};
    GuildPolicy policyId{};
    bool isRecommend() const { return keyword.empty() && !minLv && !authType && !policyId; }
  };
  Task OnStarted() override;

 private:
  void ShowGuild(GuildSearchCell& cell, const Found& info);
  Task SearchTask();
  Task DetailSearchTask();
  Task JoinRequiestTask(Found info);
  /// Opens the guild; true when the player wants to join, or to withdraw the application.
  TaskOf<bool> AskToJoin(Found info, bool applied);
  Task Join(Found info);
  SearchInfo currentSearchInfo;
  std::vector<Found> guildList;
  double lastUpdateTime = 0;
};
