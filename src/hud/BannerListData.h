#pragma once
#include <deque>

#include "data/tables/BannerData.h"

/// The banners for this player, and those that pop up at login.
class BannerListData {
 public:
  using Banners = std::vector<const BannerElement*>;
  Banners data;
  Event<const Banners&> onUpdate;
  /// Chooses them anew, once at each login.
  Task Update();
  /// Shows those that pop up, one after the other, until the player follows one.
  Task PopupDispTask();
  void OnClickBanner(const BannerElement& element);
  /// Short addresses lie on the game's own web server.
  static std::string AddressOf(const std::string& picture);

 private:
  void OnClick(const BannerElement& element);
  Task OpenNotice(int32_t id);
  Task ClickBannerTask(const BannerElement* element);
  TaskOf<bool> ShowPopup(const BannerElement* element, std::shared_ptr<const Texture> picture,
                         std::optional<DateTime> limit);
  static TaskOf<bool> IsForPlayer(const BannerElement* banner, DateTime created);
  static bool IsPopupDue(const BannerElement& banner, DateTime now);
  std::deque<const BannerElement*> popupQueue;
  bool isProcessing = false;
};
