#include "core/CommonApiBase.h"

Task CommonApiBase::MessageBoxTask(std::string, std::string, std::string) {
  NotBuilt("a message to the player");
  co_return;
}
