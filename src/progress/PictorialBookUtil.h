#pragma once

/// What the collection book knows of items.
class PictorialBookUtil {
 public:
  /// The keepsakes that open its pages.
  static std::vector<int32_t> GetMemoryItemNos() { return NotBuilt("the collection book"), std::vector<int32_t>(); }
};
