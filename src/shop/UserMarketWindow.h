#pragma once
#include "shop/UserMarketData.h"
#include "types/UIManagerKind.h"
#include "ui/framework/CategoryFrameWindow.h"

/// The way to the screens of the market. It first settles what the player has sold.
class UserMarketWindow : public CategoryFrameWindowController2Abstract {
 public:
  static UserMarketWindow* Create() {
    return FrameWindowControllerAbstract::Create<UserMarketWindow>("UserMarketWindow");
  }
  UIManagerKind uiManagerKind() const override { return UIManagerKind::STREET_STALL_MENU; }
  Task OnStarted() override;

 private:
  Ref<UserMarketData> userMarketData;
};
