#pragma once
#include <deque>

#include "net/messages/Chat.h"

/// A channel that is shown.
struct ChatTypeInfo {
  ChatType type;
  int32_t maskBit;  ///< in a display mask
  bool isSystem;
  /// Null for channels that are never shown.
  static const ChatTypeInfo* GetChatTypeInfo(ChatType type);
};

/// A line of the log.
struct ChatElement {
  const ChatTypeInfo* chat_type = nullptr;
  std::string name, message;
  int32_t character_id = 0, target_char_id = 0;
};

/// The logs of the chat channels, and the rules for writing.
class ChatDatas {
 public:
  static constexpr int32_t AllDispMask = 65535;
  const float shoutInputDelaySeconds;
  const int32_t shoutNeedPlayerLevel, chatCharacterMax, fixedChatCharacterMax;
  int32_t lastSentWhisperCharaNo = 0;
  Event<const ChatElement&> onLogAdded, onLogRemoved;
  Event<> onDispLogChanged;                 ///< the whole log
  Event<ChatType, float> onChangeBlackout;  ///< until then nothing can be written on the channel

  ChatDatas();
  const std::deque<ChatElement>& allLogDatas() const { return allLogList; }
  bool empty() const { return allLogList.empty(); }
  void AddLog(ChatElement element);
  void LogClear();
  void LogClear(ChatType type);

  /// How long a line may be. Commands of game masters may be longer.
  int32_t GetMaxCharacter(std::string_view text = "/") const;
  void StartInputDelaySeconds(ChatType chatType);
  float GetUnblockTime(ChatType chatType) const;
  bool CheckBlock(ChatType chatType) const { return GetUnblockTime(chatType) > frameClock.realTime; }
  // Why the player can't write now, or not at all; nothing when nothing hinders it.
  std::optional<std::string> GetSayFailedMessage(ChatType chatType) const;
  std::optional<std::string> GetLockedRemarkMessage(ChatType chatType) const;
  bool IsLockedRemark(ChatType chatType) const { return GetLockedRemarkMessage(chatType).has_value(); }
  bool IsBlackout(ChatType chatType) const { return IsLockedRemark(chatType) || GetSayFailedMessage(chatType); }

 private:
  std::deque<ChatElement> allLogList;
  std::map<ChatType, size_t> chatLogMaxList;
  std::map<ChatType, float> inputDelaySecondsDic;
};
