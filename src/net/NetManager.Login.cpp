/*
 * Takes the arguments for entering the game and hands NotBuilt a text; ReloginStart() uses the
 * overload with a LoginSequence instead.
 */
#include "net/NetManager.h"

TaskHandle<void> NetManager::StartLogin(std::shared_ptr<PlayerInfo>, bool, bool, int32_t, int32_t, bool, bool) {
  return NotBuilt("entering the game with a character"), TaskHandle<void>();
}
