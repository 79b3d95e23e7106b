#pragma once
#include "social/GuildWindows.h"
#include "ui/framework/ButtonWidgets.h"

/// Founds a guild.
class GuildCreateContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildCreateContentView";
  Ref<Label> emblemTitleText, nameTitleText, cautionText;
  Ref<Button> emblemSelectButton;
  Ref<Image> emblemImage;
  Ref<InputField> nameInputField;
  Ref<ButtonGemText> createButton;
  void Widgets(Template& t) override;
};

class GuildCreateContentController : public GuildEmblemPage<GuildCreateContentView> {
 public:
  Task OnStarted() override;
  void OnBecomeActive() override { UpdateCreateButtonActive(); }

 private:
  void UpdateCreateButtonActive();
  /// Until another guild may be founded; below zero when it may.
  std::chrono::seconds WaitLeft();
  /// Why it can't be founded now, or nothing.
  std::optional<std::string> Obstacle(const std::string& name);
  Task CreateTask();
};
