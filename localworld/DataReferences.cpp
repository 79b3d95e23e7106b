/*
 * Finds out what the numbers and names in the cells of one table mean in another, both for remarks
 * on printed records and for a list of references that lead nowhere. A fixed list says which
 * column of which table points to which target. Remark and Dangling both go through Pointers,
 * which looks the cell's column up in that list, takes its values apart and asks NamesOf for the
 * records of the target. NamesOf decodes a target once and keeps the result as long as the object
 * lives, so the DataSet behind it must stay alive and unchanged meanwhile.
 */
#include "localworld/DataReferences.h"

#include "data/DataText.h"

namespace localworld {
namespace {

// Entries with the same target text share one decoded set of names, since that text is the key of
// the cache in NamesOf. The step counts positions in the cell's list of values: with 3, as for the
// constant GoddessItem, positions 0, 3 and 6 are looked up and those between are passed over. It
// must not be 0, or the loop in Pointers would not advance.
struct Reference {
  std::string_view table, column;
  const char* target;  ///< a table, by its first column, or "Table.column"
  size_t every = 1;    ///< 2: every second value, as of items with their amounts
};

// Sorted by table and then by column in byte order, where capitals come before small letters:
// FieldStatus stands before Fields because S comes before s. Pointers searches by halving and
// takes the first match, so a column has one target; a second entry for the same pair would pass
// the check below but never be reached. Under Consts the second text is the name of a constant
// instead of a column.
constexpr Reference references[] = {
    {"AISkillSet", "skill_id", "Skills.skill_id"},
    {"Acheivements", "characterTitleId", "CharacterTitle"},
    {"Acheivements", "items", "Items", 2},
    {"Acheivements", "rewardConditionAchieveIds", "Acheivements"},
    {"Acheivements", "showConditionAchieveIds", "Acheivements"},
    {"ArenaField", "rank", "PvPvEBattleRoyalRank"},
    {"AttackCollisionGroup", "hit_area_no", "AttackCollisions"},
    {"AttackCollisions", "damage_effect_id", "Effects"},
    {"AttackCollisions", "display_effect_id_ally", "Effects"},
    {"AttackCollisions", "display_effect_id_enemy", "Effects"},
    {"Avatars", "accessories", "Items"},
    {"Avatars", "bottoms_id_org", "Items"},
    {"Avatars", "face_id_org", "Facetypes"},
    {"Avatars", "hair_id_org", "Hairtypes"},
    {"Avatars", "head_id_org", "Items"},
    {"Avatars", "leftweapon_id_org", "Items"},
    {"Avatars", "rightweapon_id_org", "Items"},
    {"Avatars", "tops_id_org", "Items"},
    {"Banner", "achieveIds", "Acheivements"},
    {"BattlePassSeason", "levelTableId", "BattlePassSeasonLevels"},
    {"BattlePassSeasonLevels", "premiumRewardItems", "Items", 2},
    {"BattlePassSeasonLevels", "rewardItem", "Items", 2},
    {"CharaCreateWeaponTypes", "skillItemNo", "SkillItems"},
    {"CharaCreateWeaponTypes", "weaponCategoryNo", "WeaponCategories"},
    {"CharaCreateWeaponTypes", "weaponItemNo", "Items"},
    {"Charm", "charmCategoryId", "CharmBonus"},
    {"Charm", "evolutionItemNo", "Items"},
    {"Consts", "Arcana_BuildCoinItemNo", "Items"},
    {"Consts", "Arena_ReceptionFieldNo", "Fields"},
    {"Consts", "AvatarAccessoryExtendItemNo", "Items"},
    {"Consts", "BattlePassShopSellItemNo", "Items"},
    {"Consts", "CharmPieceItemNo", "Items"},
    {"Consts", "DecomposePieceItemNo", "Items"},
    {"Consts", "DefaultItemsSetNo", "DefaultItems.setNo"},
    {"Consts", "DungeonShortcutItems", "Items"},
    {"Consts", "ForceMakingHome", "Fields"},
    {"Consts", "GoddessItem", "Items", 3},
    {"Consts", "GuardiansMemoryItem", "Items", 3},
    {"Consts", "LuckyBox_OpenItem", "Items"},
    {"Consts", "NonRuleMap", "Fields"},
    {"Consts", "RandomStatusRelotteryRecoverItem", "Items", 3},
    {"Consts", "RepairMaterialItemNo", "Items"},
    {"Consts", "RestosMemoryItem", "Items", 3},
    {"Consts", "SalonGenderChangeItemNo", "Items"},
    {"Consts", "TreasuresMemoryItem", "Items", 3},
    {"Consts", "Tutorial_UpgradeRequireItemID", "Items"},
    {"Contents", "unlockAchieves", "Acheivements"},
    {"DefaultItems", "itemNo", "Items"},
    {"DungeonObjects", "battleRoyalId", "PvPvEBattleRoyal"},
    {"DungeonObjects", "behind", "PvPvEBattleRoyalObject"},
    {"DungeonObjects", "dropTableId", "MonsterDropTable"},
    {"DungeonObjects", "objectId", "PvPvEBattleRoyalObject"},
    {"Emotion", "effect", "EmotionEffects"},
    {"Emotion", "itemNumber", "Items"},
    {"Emotion", "motion_type1", "Sysmotions.motion_type"},
    {"Emotion", "motion_type2", "Sysmotions.motion_type"},
    {"Emotion", "motion_type3", "Sysmotions.motion_type"},
    {"EmotionEffects", "effect_id", "Effects"},
    {"FieldEntrances", "field_no", "Fields"},
    {"FieldMonsters", "dropTableId1", "MonsterDropTable"},
    {"FieldMonsters", "dropTableId2", "MonsterDropTable"},
    {"FieldMonsters", "field_no", "Fields"},
    {"FieldMonsters", "mobstatus_no", "FieldMonsterStatus"},
    {"FieldMonsters", "monster_no", "Monsters"},
    {"FieldObject", "map_no", "Fields"},
    {"FieldPortals", "field_no", "Fields"},
    {"FieldPortals", "to_field_no", "Fields"},
    {"FieldPortals", "triggerAchieve", "Acheivements"},
    {"FieldSpecials", "fieldId", "Fields"},
    {"FieldStatus", "field_id", "Fields"},
    {"Fields", "reviveItemMo", "Items"},
    {"FixedCameraSettings", "mapId", "Fields"},
    {"HairSalonFaceList", "face_type_id", "Facetypes"},
    {"HairSalonTypeList", "hair_type_id", "Hairtypes"},
    {"ItemAttribute", "defaultAttackSkillItemNo", "SkillItems"},
    {"ItemAttribute", "elementEffectID", "PvPvEBattleRoyalArcanaElement"},
    {"ItemAttributeLottery", "itemAttributeID", "ItemAttribute"},
    {"ItemBuildUpMaterial", "itemId", "Items"},
    {"ItemGarbageConvert", "convertItemNo", "Items"},
    {"ItemRandomStatus", "statusType", "ItemRandomStatusTypes"},
    {"ItemRandomStatus", "valueId", "ItemRandomStatusValue"},
    {"ItemRandomStatusRelottery", "materialItemNo", "Items"},
    {"ItemRarity", "dropEffect", "Effects"},
    {"Items", "attributeTableId", "ItemAttributeLottery"},
    {"Items", "buildStatusRateId", "ItemBuildStatusRate"},
    {"Items", "buildUpMaterialTableId", "ItemBuildUpMaterial"},
    {"Items", "charmTableId", "Charm"},
    {"Items", "itemFilterGroup", "ItemFilterGroup"},
    {"Items", "itemSetId", "ItemEquipSet"},
    {"Items", "randomStatusId", "ItemRandomStatus"},
    {"Items", "rarity", "ItemRarity"},
    {"Items", "relicItemValueId", "RelicItemValue"},
    {"Items", "relotteryCostId", "ItemRandomStatusRelottery"},
    {"Items", "relotteryRandomstatusId", "ItemRandomStatus"},
    {"Items", "tier", "ItemTier"},
    {"Items", "upgTableId", "ItemLevels.tableId"},
    {"LoginBonusDetail", "bonus_id", "LoginBonusEvent.bonus_id"},
    {"LoginBonusDetail", "item_no_1", "Items"},
    {"LoginBonusDetail", "item_no_2", "Items"},
    {"LoginBonusDetail", "item_no_3", "Items"},
    {"LoginBonusDetail", "item_no_4", "Items"},
    {"LuckyBoxApprisalIcon", "itemId", "Items"},
    {"MonsterDropTable", "itemNo", "Items"},
    {"Monsters", "ai_skill_set_id", "AISkillSet"},
    {"Monsters", "aura_id", "Items"},
    {"Monsters", "ingameEventBuffEffectId", "Effects"},
    {"Monsters", "shadowEffectId", "Effects"},
    {"Monsters", "spawnEffectId", "Effects"},
    {"Monsters", "systemKillEffectId", "Effects"},
    {"Motions", "motionMoveElements", "MotionMoves"},
    {"NPCs", "avatarId", "Avatars"},
    {"NPCs", "fieldNo", "Fields"},
    {"NPCs", "menuType", "Contents"},
    {"PictorialBookObjectLevel", "id", "PictorialBookObject"},
    {"PictorialBookObjectLevel", "rewardItems", "Items", 2},
    {"PvPvEBattleRoyal", "enterCountGroupId", "PvPvEBattleRoyalEnterCountGroup"},
    {"PvPvEBattleRoyal", "enterItemNo", "Items"},
    {"PvPvEBattleRoyal", "levelTableId", "PvPvEBattleRoyalDLevel"},
    {"PvPvEBattleRoyal", "openAchieveID", "Acheivements"},
    {"PvPvEBattleRoyal", "receptionFieldNo", "Fields"},
    {"PvPvEBattleRoyal", "useWeaponCategoryNo", "WeaponCategories"},
    {"PvPvEBattleRoyalArcana", "effectId", "PvPvEBattleRoyalArcanaElement"},
    {"PvPvEBattleRoyalArcana", "need_id", "PvPvEBattleRoyalArcana"},
    {"PvPvEBattleRoyalArcana", "need_support_id", "PvPvEBattleRoyalArcana"},
    {"PvPvEBattleRoyalField", "battleRoyalId", "PvPvEBattleRoyal"},
    {"PvPvEBattleRoyalField", "extMobNo", "Monsters"},
    {"PvPvEBattleRoyalField", "fieldNo", "Fields"},
    {"PvPvEBattleRoyalFieldArea", "fieldNo", "Fields"},
    {"PvPvEBattleRoyalInGameEvent", "messageId", "PvPvEBattleRoyalInGameEventMessage"},
    {"PvPvEBattleRoyalInGameMessage", "field_no", "Fields"},
    {"PvPvEBattleRoyalItemBoost", "dungeonID", "PvPvEBattleRoyal"},
    {"PvPvEBattleRoyalItemBoost", "itemNo", "Items"},
    {"PvPvEBattleRoyalObject", "circleEffectIdInteracted", "Effects"},
    {"PvPvEBattleRoyalObject", "circleEffectIdInteracting", "Effects"},
    {"PvPvEBattleRoyalObject", "circleEffectIdUninteract", "Effects"},
    {"PvPvEBattleRoyalObject", "disappearEffectId", "Effects"},
    {"PvPvEBattleRoyalObject", "dropTableId", "MonsterDropTable"},
    {"PvPvEBattleRoyalObject", "interactCondition1", "Items"},
    {"PvPvEBattleRoyalObject", "interactCondition2", "Items"},
    {"PvPvEBattleRoyalObject", "interactFinishEffectId_Ally", "Effects"},
    {"PvPvEBattleRoyalObject", "interactFinishEffectId_Object", "Effects"},
    {"PvPvEBattleRoyalObject", "interactFinishEffectId_Player", "Effects"},
    {"PvPvEBattleRoyalObject", "keeperId", "PvPvEBattleRoyalObjectKeeper"},
    {"PvPvEBattleRoyalObject", "shadowEffectId", "Effects"},
    {"PvPvEBattleRoyalObject", "spawnEffectId", "Effects"},
    {"PvPvEBattleRoyalObjectKeeper", "guideEffectId", "Effects"},
    {"PvPvEBattleRoyalRankingReward", "rewards", "Items", 2},
    {"PvPvEBattleRoyalSeason", "resetRank", "PvPvEBattleRoyalRank"},
    {"PvPvEBattleRoyalSeason", "rewardGroupId", "PvPvEBattleRoyalRankingReward.id"},
    {"PvPvEBattleRoyalShopObjectLineup", "arcanaId", "PvPvEBattleRoyalArcana"},
    {"PvRules", "mapNo", "Fields"},
    {"RandomBoxs", "boxId", "Items"},
    {"RandomBoxs", "itemNo", "Items"},
    {"Recipes", "category_id", "RecipesCategory"},
    {"Recipes", "failue_effect_id", "Effects"},
    {"Recipes", "key_material_info_item_no", "Items"},
    {"Recipes", "materialInfo_item_no", "Items"},
    {"Recipes", "productInfo_item_no", "Items"},
    {"Recipes", "success_effect_id", "Effects"},
    {"Recipes", "triggerAchieveIds", "Acheivements"},
    {"ScoreAttackArena", "fieldNo", "Fields"},
    {"ShopItems", "itemNo", "Items"},
    {"ShopItems", "triggerAchieveIds", "Acheivements"},
    {"SkillItems", "aoeEffectId", "Effects"},
    {"SkillItems", "charge0_normal_skill_id", "Skills.skill_id"},
    {"SkillItems", "precondition_skill_item_no", "SkillItems"},
    {"SkillMotions", "adjustment_effect_id", "Effects"},
    {"SkillMotions", "adjustment_motion_id", "Motions"},
    {"SkillMotions", "invoke_effect_id", "Effects"},
    {"SkillMotions", "invoke_motion_id", "Motions"},
    {"SkillMotions", "spellcasting_effect_id", "Effects"},
    {"SkillMotions", "spellcasting_motion_id", "Motions"},
    {"SkillTreeNodes", "skillItemNo", "SkillItems"},
    {"Skills", "derivation_skill_id", "Skills.skill_id"},
    {"Skills", "hit_group_no", "AttackCollisionGroup"},
    {"Skills", "skill_motion_nos", "SkillMotions"},
    {"StandbyEmotion", "emotionNo", "Emotion.emotion_no"},
    {"StandbyEmotion", "poseId", "StandbyPose"},
    {"StandbyPose", "itemNo", "Items"},
    {"SummonEvents", "effectId", "Effects"},
    {"SummonEvents", "monsterNo", "Monsters"},
    {"TacticalItem", "castEmotion", "Emotion.emotion_no"},
    {"Tutorial", "nextMapNo", "Fields"},
    {"Tutorial", "rewardItems", "Items", 2},
    {"WeaponCategories", "avoidSkillItemNo", "SkillItems"},
    {"WeaponCategories", "defaultSkillItemNo", "SkillItems"},
};

// The check at compile time and the search in Pointers both compare by this pair, so they agree on
// the order. An entry put in the wrong place stops the build instead of making lookups miss.
constexpr auto Place(const Reference& reference) { return std::pair(reference.table, reference.column); }
static_assert(std::ranges::is_sorted(references, {}, Place));

}  // namespace

// Gives the names of a target's records by the value that others point with. A record without a
// name is kept with an empty one, so that callers can tell it from a record that is missing. A
// table the data set doesn't hold gives an empty map, and then all that points to it counts as
// missing. The map isn't changed once it is filled, and std::map doesn't move its elements, so
// pointers into it hold as long as this object.
const DataReferences::Names& DataReferences::NamesOf(const char* target) const {
  auto [place, isNew] = names.try_emplace(target);
  if (!isNew) return place->second;
  // "Emotion.emotion_no" becomes the table Emotion and the column emotion_no. In "Items" there is
  // no point, so find gives npos, the table takes the whole text, and the equal sizes leave the
  // column empty.
  std::string_view text = target, table = text.substr(0, text.find('.'));
  std::string_view column = table.size() < text.size() ? text.substr(table.size() + 1) : "";
  for (auto& record : data.Records(std::string(table))) {
    auto key = column.empty() ? record.begin() : std::ranges::find(record, column, &TableCell::name);
    // The first quoted cell with some text in it serves as the name, whatever its column is
    // called.
    auto name = std::ranges::find_if(record, [](auto& cell) { return cell.quoted && !cell.values[0].empty(); });
    // A quoted key is a text that already speaks for itself, so it gets no name beside it. Where
    // several records share a key, as the levels of one table id may, the first one gives the
    // name, because try_emplace leaves an existing entry alone.
    place->second.try_emplace(key->values[0], name == record.end() || key->quoted ? "" : name->values[0]);
  }
  return place->second;
}

// Lists what one cell points to, in the order of its values, and nothing for a column that isn't
// in the list of references. The names in the result point into the maps that NamesOf keeps, so
// the result must not outlive this object.
std::vector<DataReferences::Pointer> DataReferences::Pointers(const std::string& table, const Cells& record,
                                                              const TableCell& cell) const {
  // A constant's values mean what its name says.
  std::string_view column = table == "Consts" && cell.name == "value" ? record[0].values[0] : cell.name;
  // For the constant DungeonShortcutItems the search is for Consts and DungeonShortcutItems, not
  // for Consts and value. The constant's name comes from the first value of the record's first
  // cell, so callers must pass the whole record with that value still in it.
  std::pair<std::string_view, std::string_view> place(table, column);
  // The search gives the first entry that isn't less than the place. That is the end for a place
  // behind the last entry, and a mere neighbour for a column that isn't listed, so the end has to
  // be ruled out before the entry is compared.
  auto reference = std::ranges::lower_bound(references, place, {}, Place);
  if (reference == std::end(references) || Place(*reference) != place) return {};
  std::vector<Pointer> pointers;
  // With a step of 2 the values 1001, 5, 1002, 1 give pointers for 1001 and 1002, while the
  // amounts 5 and 1 are not looked up. One value may itself hold several numbers; SplitText takes
  // them apart and each gets its own pointer.
  for (size_t i = 0; i < cell.values.size(); i += reference->every) {
    for (auto& value : SplitText(cell.values[i])) {
      // A 0 means that there is no reference, so it is neither named nor reported as missing.
      if (value == "0") continue;
      auto& known = NamesOf(reference->target);
      auto found = known.find(value);
      // Null says that no such record exists; a pointer to an empty string says that it exists but
      // has no name to show. Dangling reports only the first kind.
      pointers.push_back({value, reference->target, found == known.end() ? nullptr : &found->second});
    }
  }
  return pointers;
}

// Joins the names with commas. A record that exists without a name adds nothing, so a cell that
// points to Sword, to a nameless record and to one that doesn't exist gives "Sword, missing". A
// cell without references gives an empty remark.
std::string DataReferences::Remark(const std::string& table, const Cells& record, const TableCell& cell) const {
  std::string remark;
  for (auto& pointer : Pointers(table, record, cell)) {
    std::string name = pointer.name ? *pointer.name : "missing";
    if (!name.empty()) remark += (remark.empty() ? "" : ", ") + name;
  }
  return remark;
}

// Decodes every table of the data set and puts each cell through Pointers. The tables pointed to
// are decoded once more by NamesOf, but only on their first use.
std::string DataReferences::Dangling() const {
  std::string lines;
  for (auto& [table, file] : data.tables) {
    for (auto& record : data.Records(table)) {
      for (auto& cell : record) {
        for (auto& [value, target, name] : Pointers(table, record, cell)) {
          if (name) continue;
          // A line reads like "ShopItems 12: itemNo 999 is not in Items". The record goes by its
          // first value, and the target is printed as it is listed, so with its column where it
          // has one.
          lines += fmt::format("{} {}: {} {} is not in {}\n", table, record[0].values[0], cell.name, value, target);
        }
      }
    }
  }
  return lines;
}

// Mistakes in the folder make the DataSet constructor throw, and then nothing is written.
// References that lead nowhere are only printed to stderr, and the archive is packed all the same.
void PackData(const std::filesystem::path& folder, const std::filesystem::path& archive) {
  DataSet data(folder);
  fmt::print(stderr, "{}", DataReferences(data).Dangling());
  data.Pack(archive);
}

}  // namespace localworld
