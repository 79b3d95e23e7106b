#pragma once

/// The shop for gems and money.
class PaidShopController {
 public:
  static inline bool isPurchasing = false;  ///< a purchase has not come to its end
  static Task GetRestockBadge() { return NotBuilt("the shop for gems"), Task(); }
  /// Has the server put what was bought into the mail box.
  static Task SendShopbox() { return NotBuilt("the shop for gems"), Task(); }
};
