#include "localworld/Dungeons.h"

#include "core/Collections.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "items/ItemUtil.h"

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

Finds DropsOf(std::initializer_list<int32_t> tables) {
  Finds drops;
  for (int32_t table : tables) {
    auto& items = gr().monsterDropData.Find(table);
    if (!items.empty()) drops.push_back(OneOf(items));
  }
  return drops;
}

Finds ContentsOf(int32_t table) {
  Finds relics = gr().monsterDropData.Find(table), found = DropsOf({table});
  std::erase_if(relics, [](auto* drop) {
    auto* item = gr().itemData.Find(drop->itemNo);
    return !item || !item->relicItemValueId;
  });
  if (relics.empty()) relics = DropsOf({table});
  if (!relics.empty()) found.push_back(OneOf(relics));
  return found;
}

int32_t ContentOf(const ItemElement& relic, int32_t weaponCategory) {
  constexpr int32_t weaponRelics = 10001, trinketRelics = 10003;
  bool ofTheKind = Random::Range(0, 2) == 0;
  std::vector<int32_t> possible;
  for (auto* item : gr().itemData.values()) {
    bool fits = relic.itemFilterGroup == weaponRelics    ? item->isWeapon()
                : relic.itemFilterGroup == trinketRelics ? item->isArmor() && item->isAccessory()
                                                         : item->isArmor() && !item->isAccessory();
    if (!fits || item->tier != relic.tier || item->rarity > relic.rarity) continue;
    bool suits = !item->isWeapon() || ItemUtil::GetWeaponCategoryNo(item->itemNo) == weaponCategory;
    if (suits || !ofTheKind) possible.push_back(item->itemNo);
  }
  std::ranges::sort(possible);  // the table gives first what was read first, and the same luck should find the same
  return possible.empty() ? relic.itemNo : OneOf(possible);
}

int64_t PaidFor(const ItemElement& find, int32_t count) {
  return find.canToInventory ? 0 : int64_t{find.sellPriceGold} * count;
}

int32_t MonstersThatCount(const PvPvEBattleRoyalElement& mode, int32_t beaten) {
  bool isCellar = mode.type == PvPvEBattleRoyalElement::Type::Solo_Gold;
  return isCellar ? std::min(beaten, cellarMonsters) : beaten;
}

int32_t ExperienceOf(const PvPvEBattleRoyalElement& mode, const Run& run) {
  if (!mode.isRewardExp) return 0;
  int32_t gained = run.minutes * mode.TimeExpToFailPerMin + run.rivals * mode.playerKillExp +
                   MonstersThatCount(mode, run.monsters) * mode.mobKillAP + run.chests * mode.treasureBoxExp;
  return run.isEscaped ? mode.successExp + gained : gained / 2;
}

}  // namespace localworld
