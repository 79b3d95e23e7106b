#pragma once

/// The place of a shortcut, both counted from 0.
struct PageSlotIndex {
  int32_t page = 0;
  int32_t slot = 0;
  bool operator==(const PageSlotIndex&) const = default;
};
