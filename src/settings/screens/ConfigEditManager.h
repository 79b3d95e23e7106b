#pragma once
#include "settings/screens/ConfigComponent.h"
#include "settings/screens/ConfigSetting.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class ConfigWindowContentView : public FrameContentViewAbstract {
 public:
  Ref<ScrollView> _scrollRect;
  void Widgets(Template& t) override { t(_scrollRect, "_scrollRect"); }
};

/// The window of the settings, with a tab for each page.
class ConfigWindowController : public FrameWindowControllerAbstract {
 public:
  static ConfigWindowController* Create() {
    return FrameWindowControllerAbstract::Create<ConfigWindowController>("ConfigWindowController");
  }
  void SetPages(std::span<const ConfigPage* const> pages);
  /// The player wants to leave; whoever listens closes the window.
  Event<> onClickClose;
  void DestroyWindow() { FrameWindowControllerAbstract::GoBack(); }
  UIManagerKind uiManagerKind() const override;

 protected:
  void GoBack() override { onClickClose(); }
  void OnStartContent(CategoryInfo& category) override;

 private:
  std::vector<const ConfigPage*> pages;
};

/// Runs while the player changes the settings. The options of the game stay as they are until the player leaves; only
/// the music can be heard at once.
class ConfigEditManager : public Component {
 public:
  /// `fromTitle`: before a login, so that no server has to know.
  static ConfigWindowController* Create(Function<void()> destAction, bool fromTitle);

  void OnClickClose() {
    Run([this] { return Close(true); });
  }
  void OnClickCancel() {
    Run([this] { return Close(false); });
  }
  void OnClickHelpbook();
  void OnClickDefault(ConfigSetting::ResetType type);
  void OnClickPadEdit(PadInput::ActionType action, int index);
  void OnClickControlPad();

 private:
  /// One flow at a time.
  void Run(Function<Task()> flow);
  Task Load();
  Task Close(bool save);
  Task Apply();
  Task ResetAll();
  Task ClearCache();
  Task ResetKeys();
  Task ShowKey(PadInput::ActionType action, int index);
  Task CaptureKey(PadInput::ActionType action);

  Ref<ConfigWindowController> windowMain;
  std::unique_ptr<ConfigSetting> setting;
  Function<void()> destAction;
  bool isBusy = false;
};
