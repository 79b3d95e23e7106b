#pragma once
#include "social/GuildWindows.h"
#include "ui/framework/ButtonWidgets.h"

/// The guild at a glance.
class GuildWholeContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildWholeContentView";
  Ref<Image> emblemIcon;
  Ref<Label> nameText, leaderTitleText, leaderValueText, memberTitleText, memberValueText, joinTypeTitleText,
      joinTypeValueText, styleTitleText, styleValueText, idTitleText, idValueText;
  Ref<Button> idCopyButton;
  Ref<InputField> boardInputField;  ///< the notice, which the leader writes
  Ref<ButtonTextPair> breakUpButton;
  void Widgets(Template& t) override;
};

class GuildWholeContentController : public GuildPage<GuildWholeContentView> {
 public:
  Task OnStarted() override;
  void OnBecomeActive() override { ShowInfo(); }

 private:
  void ShowInfo();
  Task SaveNotice(std::string message);
  Task BreakUp();
};
