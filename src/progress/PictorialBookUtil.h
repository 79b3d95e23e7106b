#pragma once

/// What the collection book knows of items.
class PictorialBookUtil {
 public:
  /// Whether the menu tells of new pages.
  static void UpdateBadge() { NotBuilt("the collection book"); }
  /// The keepsakes that open its pages.
  static std::vector<int32_t> GetMemoryItemNos() { return NotBuilt("the collection book"), std::vector<int32_t>(); }
};
