#include "social/Chat.h"

void Chat::AddSystemMessage(const std::string&) { NotBuilt("the chat log"); }
