#include "platform/DnmAuthService.h"

TaskOf<bool> DnmAuthService::RefreshToken() {
  NotBuilt("a new token for the account");
  co_return false;
}

std::string DnmAuthService::dunmereToken() { return NotBuilt("the account's token"), ""; }
