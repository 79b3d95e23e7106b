#pragma once

/// Preset phrases: 15 for home and lobby, 15 for dungeons.
class FixedChatMessageList {
 public:
  void LoadAll() { NotBuilt("preset phrases"); }
};
class FixedChatMessageListLobby : public FixedChatMessageList {};
class FixedChatMessageListDungeon : public FixedChatMessageList {};
