#pragma once

struct ChatLog;

/// The logs of the chat channels, and the rules for writing.
class ChatDatas {
 public:
  Event<const ChatLog&> onLogAdded;
};
