#pragma once
#include "net/messages/Chat.h"

/// A channel that is shown.
struct ChatTypeInfo {
  ChatType type;
  int32_t maskBit;  ///< in the mask of a window that shows only some
  bool isSystem;
};

/// One line.
struct ChatElement {
  const ChatTypeInfo* chat_type = nullptr;
  std::string name, message;
  int32_t character_id = 0, target_char_id = 0;
};

/// The logs of the chat channels, and the rules for writing.
class ChatDatas {
 public:
  Event<const ChatElement&> onLogAdded;
};
