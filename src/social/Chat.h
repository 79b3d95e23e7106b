#pragma once
#include "net/messages/Chat.h"

struct ChatElement;

/// Adds lines to the chat log.
class Chat {
 public:
  static constexpr const char* SystemName = "";
  static void AddSystemMessage(std::string message) { AddMessage(SystemName, std::move(message), ChatType::SYSTEM); }
  static void AddMessage(std::string name, std::string message, ChatType chatType, int32_t charaNo = 0,
                         bool isGm = false, int32_t targetCharaNo = 0);
  static void AddMessage(const ChatResponsePacket& message) {
    AddMessage(message.inName, message.inMessage, message.inChatType, message.inCharacterNo, message.inCharacterIsGm,
               message.inTargetCharacterNo);
  }
  /// Shown as a toast, and not kept.
  static void AddPartyLogMessage(const std::string& message);
  /// Shows a new line where it can be seen without the chat window.
  static void OnChatLog(const ChatElement& line);
};
