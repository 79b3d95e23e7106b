#pragma once
#include "data/DataAbstract.h"

namespace localworld {

/// What lies in a dungeon. Only this world reads it: clients hear of each object when it is there.
struct DungeonObjectElement {
  int32_t battleRoyalId = 0;
  int32_t objectId = 0;
  int32_t count = 0;                ///< at the start; 0 for what comes later
  float nearest = 0, farthest = 0;  ///< from the middle
  int32_t dropTableId = 0;          ///< what it holds here; 0: the same as anywhere
  int32_t behind = 0;               ///< the object in the strong room that it closes
  int32_t KeyGet() const { return battleRoyalId; }
  void Columns(TableRow& row);
};

class DungeonObjectData : public DataParseAllListAbstract<int32_t, DungeonObjectElement> {
 public:
  DungeonObjectData();
  /// The table of what an object holds in this dungeon, or 0.
  int32_t DropTableOf(int32_t battleRoyalId, int32_t objectId);
};
DungeonObjectData& dungeonObjects();

}  // namespace localworld
