#pragma once

/// Sentences that the player can say with one tap. They are kept on the device.
class FixedChatMessageList {
 public:
  static constexpr size_t FixedChatCount = 15;
  using Messages = std::array<std::string, FixedChatCount>;
  Messages data;
  Event<const Messages&> onEdited;

  Messages GetDefault() const;
  /// Until the first are stored, all follow the language.
  void LoadAll();
  /// Only as many as are given change.
  void SaveAll(std::span<const std::string> messages);

 protected:
  /// The wordings of the usual sentences follow each other.
  FixedChatMessageList(const char* PrefsKey, int firstDefault) : PrefsKey(PrefsKey), firstDefault(firstDefault) {}

 private:
  const char* PrefsKey;
  int firstDefault;  // the number in its wording's name
};

/// For home and lobby.
class FixedChatMessageListLobby : public FixedChatMessageList {
 public:
  FixedChatMessageListLobby() : FixedChatMessageList("FixedChatLobby", 40) {}
};
/// For fights in rooms.
class FixedChatMessageListDungeon : public FixedChatMessageList {
 public:
  FixedChatMessageListDungeon() : FixedChatMessageList("FixedChatDungeon", 17) {}
};
