#pragma once

struct ItemElement;

/// The points for the lucky box.
class TPManager {
 public:
  int64_t tp = 0, tpMax = 0;
  int64_t luckyBoxUnitPrice = 0;             ///< for opening one
  const ItemElement* lotteryItem = nullptr;  ///< what the box is in the bag; null when there is none
  Event<int64_t> onUpdate;
  /// Asks the server, and counts the boxes that can be opened on the menu's button.
  Task Update();
};
