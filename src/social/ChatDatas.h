#pragma once
#include "net/messages/Chat.h"

struct ChatLog;

/// The logs of the chat channels, and the rules for writing.
class ChatDatas {
 public:
  Event<const ChatLog&> onLogAdded;
  bool empty() const { return true; }
  /// After a line was said there, the next one has to wait.
  void StartInputDelaySeconds(ChatType) {}
  void LogClear() {}
  void LogClear(ChatType) {}
};
