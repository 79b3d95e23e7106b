/*
 * Entry points for leaving a field, a channel, a lobby map or the game; each hands NotBuilt a
 * text, and those with a result give a default-made TaskHandle.
 */
#include "net/NetManager.h"

void NetManager::StartChangeField(const MobfieldChangeResponsePacket&) { NotBuilt("the change to another field"); }

// The comma operator runs NotBuilt first, then makes the empty handle the value returned.
TaskHandle<void> NetManager::ChannelChange(int32_t) { return NotBuilt("the change of channel"), TaskHandle<void>(); }

TaskHandle<void> NetManager::StartLobbyMapChange(int32_t, int32_t, bool) {
  return NotBuilt("the change between lobby maps"), TaskHandle<void>();
}

TaskHandle<void> NetManager::LoadHomeFieldNo() { return NotBuilt("the character's home field"), TaskHandle<void>(); }

TaskHandle<void> NetManager::StartReturnHomePointDialog() {
  return NotBuilt("the dialog after a death"), TaskHandle<void>();
}

TaskHandle<void> NetManager::LogoutStart() { return NotBuilt("the way back to the title"), TaskHandle<void>(); }
