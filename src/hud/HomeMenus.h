#pragma once
#include "hud/MainMenuSetting.h"
#include "ui/framework/CategoryFrameWindow.h"

/// Hubs that are reached from home: large buttons that come in one after the other.
class HomeHubWindow : public CategoryFrameWindowController2Abstract {
 public:
  /// Of the character, the equipment, the shops, the blacksmith or the gallery.
  static HomeHubWindow* Create(UIManagerKind kind);
  UIManagerKind uiManagerKind() const override { return kind; }
  Task OnStarted() override;

 protected:
  void OnBackController() override;

 private:
  UIManagerKind kind{};
};

/// Settings, help, the maker's pages, and the way out.
class HomeEtcMenu : public CategoryFrameWindowControllerAbstract {
 public:
  static HomeEtcMenu* Create() { return FrameWindowControllerAbstract::Create<HomeEtcMenu>("HomeEtcMenu"); }
  Task OnStarted() override;

 private:
  Task LogoutTask();
  Task WebViewTask(std::string url, bool login);
};
