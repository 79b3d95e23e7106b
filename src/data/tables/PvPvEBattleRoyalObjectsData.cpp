/*
 * Reads the objects that stand in a battle royale, their keepers, the arcanas and what shops offer
 * of them. Some columns are converted while they are read, so that the fields hold seconds, a
 * radius and a squared distance instead of the table's values. Objects are keyed by id and target,
 * with target 0 as the fallback for the others. The items that objects ask for are gathered from
 * the whole object table into two lists, which IsKey searches.
 */
#include "data/tables/PvPvEBattleRoyalObjectsData.h"

void PvPvEBattleRoyalObjectElement::Columns(TableRow& row) {
  // The table has whole milliseconds and the field has seconds: 1500 becomes 1.5. The cast comes
  // before the division, as dividing integers would cut this down to 1.
  auto seconds = [&](float& field, const char* name) {
    int32_t milliseconds = 0;
    row.int32(milliseconds, name);
    field = static_cast<float>(milliseconds) / 1000;
  };
  row.int32(id, "id");
  row.int32(type, "type");
  seconds(interactTimeSec, "interactTimeSec");
  row.skipLongText();
  row.text(modelPath, "modelPath");
  row.text(minimapIcon, "minimapIcon");
  row.float32(collisionSize, "collisionSize");
  seconds(coolTimeSec, "coolTimeSec");
  row.skip(4);
  row.text(shadowEffectId, "shadowEffectId");
  row.translated(overheadName, "overheadName", 1);
  row.float32(overheadHeight, "overheadHeight");
  row.text(circleEffectIdUninteract, "circleEffectIdUninteract");
  row.text(circleEffectIdInteracting, "circleEffectIdInteracting");
  row.text(circleEffectIdInteracted, "circleEffectIdInteracted");
  row.int32(dropTableId, "dropTableId");
  row.int32(interactCondition1, "interactCondition1");
  seconds(dropDelaySec, "dropDelaySec");
  row.text(interactFinishSEPath, "interactFinishSEPath");
  row.text(interactFinishEffectId_Object, "interactFinishEffectId_Object");
  row.translated(interactFinishMessage_Player, "interactFinishMessage_Player", 2);
  row.skip(1);
  row.text(interactFinishEffectId_Player, "interactFinishEffectId_Player");
  row.text(interactFinishEffectId_Ally, "interactFinishEffectId_Ally");
  row.translated(interactFinishMessage_Ally, "interactFinishMessage_Ally", 3);
  row.float32(circleEffectScale, "circleEffectScale");
  row.boolean(alwaysMinimapDisp, "alwaysMinimapDisp");
  row.float32(shadowEffectScale, "shadowEffectScale");
  row.int32(interactCondition2, "interactCondition2");
  row.skip(6);
  row.uint8(target, "target");
  row.text(spawnEffectId, "spawnEffectId");
  row.text(spawnSe, "spawnSe");
  row.boolean(isFixAngle, "isFixAngle");
  row.float32(modelScale, "modelScale");
  row.text(minimapIcon_Unopened, "minimapIcon_Unopened");
  float distance = 0;
  row.float32(distance, "overheadDispDist");
  // Squared once here, so that it can be compared with a squared distance without a root: 15 is
  // kept as 225. Do not compare it with a plain distance.
  overheadDispDistSqr = distance * distance;
  row.int32(keeperId, "keeperId");
  row.skip(4);
  row.text(disappearEffectId, "disappearEffectId");
  float diameter = 0;
  row.float32(diameter, "sonarDiameter");
  // The table gives the diameter, so 30 is kept as 15.
  sonarRaidus = diameter / 2;
  row.text(minimapIcon_Interacted_Ally, "minimapIcon_Interacted_Ally");
  row.text(minimapIcon_Interacted, "minimapIcon_Interacted");
  row.skip(8);
  // Older rows lack this column, and the field keeps its default.
  if (row.revision() >= 32) row.boolean(appearanceNotification, "appearanceNotification");
}

// One icon for any state is enough, and an object that is always on the map needs none of its own.
bool PvPvEBattleRoyalObjectElement::isCreateMinimapIcon() const {
  return alwaysMinimapDisp || !minimapIcon.empty() || !minimapIcon_Unopened.empty() ||
         !minimapIcon_Interacted.empty() || !minimapIcon_Interacted_Ally.empty();
}

PvPvEBattleRoyalObjectsData::PvPvEBattleRoyalObjectsData() : DataParseImmediateDicAbstract("PvPvEBattleRoyalObject") {}

// A row made for this target comes first; the row with target 0 serves those that have none. Null
// if neither exists.
const PvPvEBattleRoyalObjectElement* PvPvEBattleRoyalObjectsData::Find(int32_t id, uint8_t target) {
  auto* object = Find(PvPvEBattleRoyalObjectElement::Key(id, target));
  return object ? object : Find(PvPvEBattleRoyalObjectElement::Key(id, 0));
}

// Passes _keys a function that builds the lists from all objects, and returns a reference to what
// _keys holds, so callers get no copy.
const PvPvEBattleRoyalObjectsData::Keys& PvPvEBattleRoyalObjectsData::keys() {
  return _keys.Get(*this, [this] {
    Keys made;
    auto add = [](std::vector<int32_t>& items, int32_t item) {
      // 0 means that the object asks for no item. Many objects may ask for the same item, which is
      // listed once.
      if (item != 0 && !std::ranges::count(items, item)) items.push_back(item);
    };
    for (auto* object : values()) {
      // The first condition's item goes to the consumed keys, the second one's to those that are
      // not used up. An item may be in both lists.
      add(made.consumed, object->interactCondition1);
      add(made.infinite, object->interactCondition2);
    }
    return made;
  });
}

// 0 is never a key, as it is kept out of both lists.
bool PvPvEBattleRoyalObjectsData::IsKey(int32_t itemNo) {
  return std::ranges::count(keys().consumed, itemNo) || std::ranges::count(keys().infinite, itemNo);
}

void PvPvEBattleRoyalObjectKeeperElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.skip(16);
  row.skipLongText();
  row.skip(16);
  row.text(guideEffectId, "guideEffectId");
}

PvPvEBattleRoyalObjectKeeperData::PvPvEBattleRoyalObjectKeeperData()
    : DataParseAllDicAbstract("PvPvEBattleRoyalObjectKeeper") {}

void PvPvEBattleRoyalArcanaElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(lv, "lv");
  row.translated(name, "name", 1);
  row.int32(need_id, "need_id");
  row.int32(need_lv, "need_lv");
  row.skipLongText();
  row.skipLongText();
  row.int32(need_support_id, "need_support_id");
  row.int32(type, "type");
  row.text(iconName, "iconName");
  row.translatedLong(description, "description", 2);
  row.int32(effectId, "effectId");
  row.skip(8);
  row.text(card_effect, "card_effect");
  int32_t textId = 0;
  row.int32(textId, "textId");
  // The number is handed to the row and kept in no field of the arcana.
  row.textId(textId);
  row.int32(rarity, "rarity");
}

PvPvEBattleRoyalArcanasData::PvPvEBattleRoyalArcanasData() : DataParseImmediateDicAbstract("PvPvEBattleRoyalArcana") {}

void PvPvEBattleRoyalArcanaEffectElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.text(name, "name");
  row.text(effectFooter, "effectFooter");
}

// The table's name ends in Element, unlike the class; it has to match the table, so do not align
// the two.
PvPvEBattleRoyalArcanaEffectData::PvPvEBattleRoyalArcanaEffectData()
    : DataParseImmediateDicAbstract("PvPvEBattleRoyalArcanaElement") {}

void PvPvEBattleRoyalShopObjectLineupElement::Columns(TableRow& row) {
  row.int32(lineupId, "lineupId");
  row.int32(arcanaId, "arcanaId");
  row.int32(arcanaLv, "arcanaLv");
  row.int32(price, "price");
  row.int32(weight, "weight");
}

PvPvEBattleRoyalShopObjectLineupData::PvPvEBattleRoyalShopObjectLineupData()
    : DataParseAllListAbstract("PvPvEBattleRoyalShopObjectLineup") {}

// A lineup has several cards, and the same arcana may be offered at more than one level, so id and
// level must both match. Null if the lineup lacks that card.
const PvPvEBattleRoyalShopObjectLineupElement* PvPvEBattleRoyalShopObjectLineupData::Find(int32_t lineupId,
                                                                                          int32_t arcanaId,
                                                                                          int32_t arcanaLv) {
  return First(Find(lineupId), [=](auto& card) { return card.arcanaId == arcanaId && card.arcanaLv == arcanaLv; });
}
