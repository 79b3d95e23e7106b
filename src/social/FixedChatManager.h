#pragma once

/// Sends preset phrases, not too often.
class FixedChatManager {
 public:
  void Update() {}
};
