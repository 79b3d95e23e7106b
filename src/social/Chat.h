#pragma once
#include "net/messages/Chat.h"

/// Adds lines to the chat log.
class Chat {
 public:
  static void AddSystemMessage(const std::string& message);
  static void AddMessage(const ChatResponsePacket& message);
  /// Shown as a toast, and not kept.
  static void AddPartyLogMessage(const std::string& message);
};
