#include "social/Chat.h"

void Chat::AddSystemMessage(const std::string&) { NotBuilt("the chat log"); }
void Chat::AddMessage(const ChatResponsePacket&) { NotBuilt("the chat log"); }
void Chat::AddPartyLogMessage(const std::string&) { NotBuilt("the chat log"); }
