#pragma once
#include "net/messages/Chat.h"

/// The way of a typed line into the chat.
class RemarkWindow {
 public:
  /// No longer than lines may be.
  void ChatMessageSend(ChatType type, const std::string& in_message, int32_t targetCharacterNo = 0);
};
