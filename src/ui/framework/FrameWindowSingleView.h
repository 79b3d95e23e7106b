#pragma once
#include "ui/framework/FrameWindowControllerAbstract.h"

/// A menu window with one page that its maker has made, and no tabs. Open it with `MainMenuExec::Open`.
class FrameWindowSingleView : public FrameWindowController {
 public:
  struct Options {
    std::string title;                             ///< empty: the name that the master data gives to `kind`
    Ref<FrameWindowAbstract> overrideFrameWindow;  ///< a frame that the maker has made
    UIManagerKind kind{};                          ///< for help and the sound behind the menu
  };
  static FrameWindowSingleView* Create(FrameContentViewAbstract* content, Options options);

  UIManagerKind uiManagerKind() const override { return options.kind; }
  std::string frameTitle() const override;
  void OnCreated() override {}  // the frame comes when the options are known

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  FrameContentViewAbstract* CreateContent(CategoryInfo&) override { return content.get(); }

 private:
  Options options;
  Ref<FrameContentViewAbstract> content;
};
