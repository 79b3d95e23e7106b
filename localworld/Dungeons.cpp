#include "localworld/Dungeons.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"

namespace localworld {

void DungeonObjectElement::Columns(TableRow& row) {
  row.int32(battleRoyalId, "battleRoyalId");
  row.int32(objectId, "objectId");
  row.int32(count, "count");
  row.float32(nearest, "nearest");
  row.float32(farthest, "farthest");
  row.int32(dropTableId, "dropTableId");
  row.int32(behind, "behind");
}

DungeonObjectData::DungeonObjectData() : DataParseAllListAbstract("DungeonObjects") {}

int32_t DungeonObjectData::DropTableOf(int32_t battleRoyalId, int32_t objectId) {
  auto* own = First(Find(battleRoyalId), [=](auto& lot) { return lot.objectId == objectId && lot.dropTableId; });
  return own ? own->dropTableId
             : FieldOf(gr().pvPvEBattleRoyalObjectData.Find(objectId, 0), &PvPvEBattleRoyalObjectElement::dropTableId);
}

DungeonObjectData& dungeonObjects() {
  static DungeonObjectData data;
  return data;
}

}  // namespace localworld
