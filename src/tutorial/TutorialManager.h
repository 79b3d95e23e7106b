#pragma once
#include "net/messages/Inventory.h"

/// Leads new players through the game.
class TutorialManager : public Component {
 public:
  static bool enable() { return false; }
  static bool isDoneCompel() { return true; }  ///< what every player has to go through
  static bool isInTutorialMap() { return false; }
  /// The item that the running lesson is about.
  static bool IsKeyItem(const InventoryListResponsePacket::Bag&) {
    NotBuilt("the items of lessons");
    return false;
  }
};
