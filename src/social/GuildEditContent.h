#pragma once
#include "social/GuildWindows.h"
#include "ui/framework/ButtonWidgets.h"

/// What the leader can change about the guild.
class GuildEditContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildEditContentView";
  Ref<Label> emblelemTitleText, nameTitleText, nameValueText, settingTitleText, lvTitleText, joinTypeTitleText,
      policyTitleText, messageTitleText;
  Ref<Button> emblemSelectButton, nameInputButton;
  Ref<Image> emblemImage;
  Ref<Dropdown> lvDropdown, joinTypeDropdown, policyDropdown;
  Ref<InputField> messageInputField;
  Ref<ButtonTextPair> saveButton;
  void Widgets(Template& t) override;
};

class GuildEditContentController : public GuildEmblemPage<GuildEditContentView> {
 public:
  Task OnStarted() override;

 private:
  Task SaveTask();
  Task NameChangeTask();
  Task Rename(std::string name);
  std::optional<std::string> editedRecruitMessage;
};
