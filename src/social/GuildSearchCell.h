#pragma once
#include "engine/Controls.h"
#include "net/messages/Guild.h"
#include "ui/framework/ButtonWidgets.h"

/// A guild in a few words.
class GuildSearchCell : public ButtonControlBase2<int32_t> {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildSearchCell";
  void UpdateGuildInfo(const GuildRecruitListRespons::GuildRecruitInfo& info);
  void UpdateGuildInfo(const GuildInfoGetRespons& answer);
  /// Without an action the button can't be pressed.
  void AddCommand(const std::string& label, Function<void(int32_t)> action);
  void ResetCommand();
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> profileIconImage;
  Ref<Label> nameText, descText, memberLabel, memberCurrentText, policyLabel, policyText, joinLabel, joinText,
      rankLabel, rankText;
  Ref<ButtonTextPair> commandButton;
};
