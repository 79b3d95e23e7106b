#pragma once

/// Adds lines to the chat log.
class Chat {
 public:
  static void AddSystemMessage(const std::string& message);
};
