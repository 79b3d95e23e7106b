#pragma once
#include "net/messages/CharacterStatus.h"

namespace localworld {

/// The parts of a field that a player has seen, in square cells.
class ExploredMap {
 public:
  MapFillGetResponsePacket All() const;
  /// All within so many metres; tells which are new.
  MapFillDiffEventPacket Uncover(Vector3 center, float reach);

 private:
  std::vector<uint8_t> seen;  // empty where there is nothing to explore
};

}  // namespace localworld
