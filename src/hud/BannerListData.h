#pragma once

/// The banners of the home screen.
class BannerListData {
 public:
  Task Update() { return NotBuilt("banners"), Task(); }
  /// Shows those that pop up, one after the other.
  Task PopupDispTask() { return NotBuilt("banners"), Task(); }
};
