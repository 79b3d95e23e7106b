#pragma once
#include "social/GuildSearchCell.h"
#include "ui/framework/InputDialogs.h"

/// A guild and its members. It may offer something to do, such as joining; without `activeYes` the dialog stays open
/// then, because the player learns why it can't be done.
class GuildDetailDialog : public YesNoDialog {
 public:
  static GuildDetailDialog* Create(Function<void()> resultAction, std::string title, std::string message,
                                   const GuildInfoGetRespons& respons);
  static GuildDetailDialog* Create(Function<void(bool)> resultAction, std::string title, std::string message,
                                   std::string yesText, bool activeYes, const GuildInfoGetRespons& respons);
  void SetInfo(const GuildInfoGetRespons& respons);
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  Ref<GuildSearchCell> cell;
  Ref<ScrollView> memberScrollRect;
  Function<void(bool)> report;
  bool activeYesButton = true;
};

enum class GuildAppointResult : uint8_t { Cancel, Leader, SubLeader, Fire };

/// What becomes of a member.
class GuildAppointDetailDialog : public MessageDialogBase_Rich<GuildAppointResult> {
 public:
  using Result = GuildAppointResult;
  static GuildAppointDetailDialog* Create(Function<void(Result)> resultAction, const GuildMemberInfo& info);
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _yesButton->button()->Select(); }
  void SelectCancelObject() override { _noButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  void Choose(size_t option, bool on);
  Result Chosen() const;
  Ref<Image> rankIcon;
  Ref<Label> nameText, lvText;
  std::vector<Ref<Toggle>> options;  // leader, sub-leader, out
  Ref<ButtonTextPair> _yesButton, _noButton;
};

/// Narrows the search for a guild: level, how to join, policy.
class GuildSearchDetailDialog : public MessageDialogBase_Rich<bool, int32_t, GuildAuthType, GuildPolicy> {
 public:
  static GuildSearchDetailDialog* Create(Function<void(bool, int32_t, GuildAuthType, GuildPolicy)> resultAction,
                                         int32_t currentLv, GuildAuthType currentAuthType, GuildPolicy currentPolicy);
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _yesButton->button()->Select(); }
  void SelectCancelObject() override { _noButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  void Report(bool yes);
  Ref<Label> lvLabel, joinTypeLabel, policyLabel;
  Ref<Dropdown> lvDropdown, joinTypeDropdown, policyDropdown;
  Ref<ButtonTextPair> _yesButton, _noButton;
};

/// A new name for the guild. It costs gems.
class GuildNameInputDialog : public TextInputDialog {
 public:
  static GuildNameInputDialog* Create(Function<void(TextInputResult)> resultAction, std::string title,
                                      std::string placeholderText, std::string preInputText);
  void Widgets(Template& t) override;

 private:
  Ref<Label> _gemText;
};
