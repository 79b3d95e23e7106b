#pragma once
#include "shop/UserMarketData.h"
#include "ui/framework/CategoryFrameWindow.h"

/// The way to the screens of the market. It first settles what the player has sold.
class UserMarketWindow : public CategoryFrameWindowController2Abstract {
 public:
  static UserMarketWindow* Create() {
    return FrameWindowControllerAbstract::Create<UserMarketWindow>("UserMarketWindow");
  }
  Task OnStarted() override;

 private:
  Ref<UserMarketData> userMarketData;
};
