#pragma once

/// The players whom the player has blocked.
class BlackListDatas {
 public:
  bool Contains(int32_t /*characterNo*/) const { return false; }
  /// Asks for them, unless they are known.
  Task GetBlackListInfo(bool /*force*/) { return NotBuilt("blocked players"), Task(); }
};
