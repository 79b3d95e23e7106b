#pragma once
#include "ui/widgets/dialogs/ItemDetailWindow.h"

/// Shows a reward in detail when its icon is tapped: one at a time, and none for coupons. A member of the screen that
/// has the icons.
class RewardDetail {
 public:
  ~RewardDetail();
  /// Keeps the screen's `blocks` busy until the window closes.
  void Open(TaskBlockGroup& blocks, int32_t itemNo);

 private:
  static constexpr const char* key = "OnClickReward";
  Ref<ItemDetailWindow> itemDetailWindow;
  TaskBlockGroup::TaskBlockNode open;
};
