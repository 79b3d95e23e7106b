#pragma once
#include "data/DataAbstract.h"

struct ItemElement;
struct MonsterDropTableElement;
struct PvPvEBattleRoyalElement;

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

using Finds = std::vector<const MonsterDropTableElement*>;
/// One from each of these tables, as far as they hold anything.
Finds DropsOf(std::initializer_list<int32_t> tables);
/// Of a chest: a relic, if there are any, and something else.
Finds ContentsOf(int32_t table);

/// What is in a relic: equipment of its tier. Half of the weapons are of the kind that the finder likes.
int32_t ContentOf(const ItemElement& relic, int32_t weaponCategory);

/// What the Appraiser pays for finds. Whoever may take them home gets no money for them.
int64_t PaidFor(const ItemElement& find, int32_t count);

struct Run {
  int32_t minutes = 0, rivals = 0, monsters = 0, chests = 0;  ///< lived through, beaten and opened
  bool isEscaped = false;
};
/// So many monsters of a cellar are worth something; to who holds out there come ever more.
constexpr int32_t cellarMonsters = 30;
int32_t MonstersThatCount(const PvPvEBattleRoyalElement& mode, int32_t beaten);
/// Who falls keeps half of what the run was worth until then.
int32_t ExperienceOf(const PvPvEBattleRoyalElement& mode, const Run& run);
/// By everything that is worn.
constexpr int32_t DurabilityLost(bool isEscaped) { return isEscaped ? 1 : 3; }

}  // namespace localworld
