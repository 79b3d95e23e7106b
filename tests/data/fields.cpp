/*
 * Checks the tables that describe a field and what stands in it: rules, music, objects, portals,
 * monsters and people, and also looks and colours. Rows that refer to other tables find them
 * through gr(), so those tests fill the shared tables. Times are handed in rather than taken from
 * the clock, which lets the tests ask for the exact edges of a period.
 */
#include "data/tables/AvatarsData.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "tests/data/FillTable.h"

using namespace std::chrono_literals;

namespace {

// Midnight in local time. Adding 10h gives the moment that a row writes as "2030/1/1 10:00".
constexpr DateTime day = std::chrono::local_days{2030y / 1 / 1};

}  // namespace

TEST(data_fields, RowsTellRulesMusicAndColours) {
  FieldData fields;
  FillTable(fields, {{{"field_no", 1},
                      {"field_type", 4},
                      {"bgmNames", "a/Prefab/x,,y"},
                      {"isManualRevive", "true"},
                      {"fogColors", "#ff0000,none,#00ff00"}},
                     {{"field_no", 2},
                      {"field_type", 2},
                      {"no_death_penalty", "true"},
                      {"isManualRevive", "true"},
                      {"reviveItemMo", 5001}}});
  auto *dungeon = fields.Find(1), *room = fields.Find(2);
  // The folder "Prefab" is cut out of the path and the gap between the commas is dropped.
  EXPECT_EQ(dungeon->bgmNames, (std::vector<std::string>{"a/x", "y"}));
  // The colour that can't be read is dropped and the next one moves up, so places in this list
  // don't match those in the text.
  EXPECT_EQ(dungeon->fogColors, (std::vector{colors::red, colors::green}));
  // Both rows set isManualRevive, yet only the second, which also names an item for reviving,
  // gives up the automatic one.
  EXPECT_TRUE(dungeon->is_random_dungeon() && dungeon->is_death_Penalty && dungeon->isAutoRevive());
  EXPECT_FALSE(room->isHomeOrLobby() || room->is_death_Penalty || room->isAutoRevive());
  EXPECT_EQ(room->bgmName_Randomized(), "");
  FillTable(gr().constData,
            {{{"const_name", "NonRuleMap"}, {"value", "x"}}, {{"const_name", "NonRuleMap"}, {"value", 2}}});
  // The constants are filled after the fields were fetched, so the rule is looked up when asked.
  // Rows of the same name are all read: "x" is passed over and 2 fits the room.
  EXPECT_TRUE(room->is_non_rule_map());
  EXPECT_FALSE(dungeon->is_non_rule_map());
}

TEST(data_fields, TheLobbyIsTheLastOneNamedSo) {
  FieldSpecialData points;
  // An empty table still has a lobby, the built-in 10002.
  EXPECT_EQ(points.SystemFieldLoby().fieldId, 10002);
  FillTable(points, {{{"fieldId", 20001}, {"type_name", "SystemFieldLoby"}},
                     {{"fieldId", 20002}, {"type_name", "SystemFieldLoby"}},
                     {{"fieldId", 20001}, {"type", 8}, {"hightMapPath", "cave"}}});
  EXPECT_EQ(points.SystemFieldLoby().fieldId, 20002);
  // The number 20001 appears twice. The type tells the rows apart, and the path leads to the same
  // row as type and number.
  EXPECT_EQ(points.Find(8, 20001), points.Find("cave"));
  EXPECT_EQ(points.Find(""), nullptr);
}

TEST(data_fields, ObjectsStandForATime) {
  FieldObjectData objects;
  // Object 1 has a period, object 2 has none and so stands at any of the times below. Object 3 is
  // for Korean only, so the counts need another current language.
  FillTable(objects, {{{"id", 1},
                       {"map_no", 5},
                       {"start_date_time", "2030/1/1 10:00"},
                       {"end_date_time", "2030/1/1 12:00"},
                       {"resource_path", "tree"},
                       {"quest_id", 7}},
                      {{"id", 2}, {"map_no", 5}, {"resource_path", "tree"}, {"quest_id", 7}},
                      {{"id", 3}, {"map_no", 5}, {"resource_path", "flag"}, {"permitLanguage", "kr"}}});
  struct {
    std::chrono::minutes time;
    // Both ends belong to the period: at 10:00 and at 12:00 object 1 still stands. Before it
    // begins the object is listed among those that might come; a minute after the end it is in
    // neither list.
    size_t now, later;
  } cases[] = {{9h + 59min, 1, 1}, {10h, 2, 0}, {12h, 2, 0}, {12h + 1min, 1, 0}};
  for (auto& [time, now, later] : cases) {
    auto placement = objects.FindAll(5, day + time);
    EXPECT_EQ(placement.placement_elements.size(), now) << time.count();
    EXPECT_EQ(placement.might_elements.size(), later) << time.count();
    // Both objects name quest 7, but it is listed once, and it stays listed outside the period of
    // object 1.
    EXPECT_EQ(placement.quest_ids, std::vector{7});
  }
  // Two trees need one path, so doubles are removed. The ending is added to the path as it is.
  EXPECT_EQ(objects.GetResourcePaths(5, day, "_low"), std::vector<std::string>{"tree_low"});
}

TEST(data_fields, PortalsHaveNamesAndConditions) {
  FieldPortalData portals;
  FillTable(portals, {{{"field_no", 5},
                       {"portal_id", 50},
                       {"disp_name", "To the cave"},
                       {"triggerAchieve", ",5,x"},
                       {"dispStartDate", "2030/1/1", "9:00"}},
                      {{"field_no", 5}, {"portal_id", 51}}});
  // The key is the table's file name, the portal's number and the number of the text. It is set
  // after the filling, so this text has to win over the name in the row.
  StringTable::XlsDataDictionary[{"FieldPortals", 50, 1}] = "Zur Höhle";
  auto* portal = portals.FindFromPortalId(50);
  EXPECT_EQ(portal->disp_name, "Zur Höhle");
  // The gap is dropped but the x is kept as 0, unlike in the item list of the constants, where
  // both are dropped.
  EXPECT_EQ(portal->triggerAchieve, (std::vector{5, 0}));
  // Date and time stand in two cells and are joined into one moment.
  EXPECT_EQ(portal->dispStartDate, day + 9h);
  EXPECT_TRUE(portal->isDispTimeLimit());
  EXPECT_FALSE(portals.FindFieldIDList(5)[1]->isDispTimeLimit());
}

TEST(data_fields, MonstersDropKeys) {
  FillTable(gr().monsterData,
            {{{"monster_no", 5}, {"monsteraction_no", 2}, {"atk_element_no", -1}}, {{"monster_no", 7}}});
  // The way to a key leads from field and monster to the drop tables, from there to their items,
  // and ends at an item that an object asks for as a condition. Item 899 is in a drop table too
  // but opens nothing, so it is passed over for 900.
  FillTable(gr().fieldMonsterData,
            {{{"field_no", 100}, {"monster_no", 5}, {"mobstatus_no", 9}, {"dropTableId1", 1}, {"dropTableId2", 2}},
             {{"field_no", 100}, {"monster_no", 7}, {"dropTableId1", 1}},
             {{"field_no", 101}, {"monster_no", 5}}});
  FillTable(gr().fieldMonsterStatusData, {{{"mobstatus_no", 9}, {"monsteraction_no", 4}}});
  FillTable(gr().monsterDropData,
            {{{"id", 1}, {"itemNo", 899}}, {{"id", 1}, {"itemNo", 900}}, {{"id", 2}, {"itemNo", 901}}});
  FillTable(gr().pvPvEBattleRoyalObjectData,
            {{{"id", 1}, {"interactCondition1", 900}}, {{"id", 2}, {"interactCondition2", 901}}});
  EXPECT_EQ(gr().monsterDropData.GetDropKeyItem(100, 5), 901) << "the second table counts more";
  EXPECT_EQ(gr().monsterDropData.GetDropKeyItem(100, 7), 900);
  // Monster 7 has no row in field 101, which gives 0 for no key.
  EXPECT_EQ(gr().monsterDropData.GetDropKeyItem(101, 7), 0);
  auto* monster = gr().monsterData.Find(5);
  // The -1 from the file becomes 0.
  EXPECT_EQ(monster->atk_element_no, 0);
  using Action = MonsterElement::ActionType;
  // Field 100 points to status 9, whose action 4 goes before the monster's own 2. Field 0 has no
  // row for this monster and doesn't stop the search. In field 101 no status is named, so the
  // monster's own action holds.
  EXPECT_EQ(gr().fieldMonsterStatusData.GetActionType(monster, std::vector{0, 100}), Action::NonactiveMove);
  EXPECT_EQ(gr().fieldMonsterStatusData.GetActionType(monster, 101), Action::ActiveMove);
  EXPECT_EQ(gr().fieldMonsterData.GetFieldListInMobNo(5), (std::vector{100, 101}));
}

TEST(data_fields, NpcsShowWithinTheirTime) {
  NPCElement npc;
  // Without dates the person shows at any time. With an end date the very last second still
  // counts, and the next one doesn't.
  EXPECT_TRUE(npc.CheckDispTime(day));
  npc.dispEndDate = day;
  EXPECT_TRUE(npc.CheckDispTime(day));
  EXPECT_FALSE(npc.CheckDispTime(day + 1s));
}

TEST(data_fields, HairAndFacesDifferInTheirNumbers) {
  FillTable(gr().charaHairTypeList, {{{"id", 300}, {"sex", 1}, {"defaultColors", "ff0000", "#ff0000"}}, {{"id", 2}}});
  FillTable(gr().charaFaceTypeList, {{{"id", 3}, {"name", "Calm"}}});
  auto* hair = gr().charaHairTypeList.Find(300);
  EXPECT_FALSE(hair->defaultColors[0]) << "digits count only behind their sign";
  EXPECT_EQ(hair->defaultColors[1], (Color32{255, 0, 0, 255}));
  EXPECT_EQ(gr().charaHairTypeList.FindAll(1).size(), 1u);
  EXPECT_EQ(gr().charaFaceTypeList.Find(3)->name, "Calm");

  AvatarDisplay look;
  look.hair_id_org = 300;
  // Hair 300 was filled with sex 1, so the answer is yes for 1 and no for 2.
  EXPECT_TRUE(look.IsChangeable(AvatarObjectParts::Hair, 1));
  EXPECT_FALSE(look.IsChangeable(AvatarObjectParts::Hair, 2));
  // Two parts have colours of their own. After the head item has changed, only one of them is
  // left.
  look.colorList = {{AvatarObjectParts::Head}, {AvatarObjectParts::Tops}};
  look.SetEquipItemId(9, EquipSite::Head);
  look.SetEquipItemId(9, EquipSite::Jewel);
  EXPECT_EQ(look.head_id_org, 9);
  EXPECT_EQ(look.colorList.size(), 1u);
}

TEST(data_fields, PalettesAreSorted) {
  ColorData colors;
  FillTable(colors,
            {{{"id", 1}, {"index", 3}, {"color", 255, 128, 0, 10}}, {{"id", 1}, {"index", 1}, {"color", 1, 2, 3, 4}}});
  // The order is that of "index", not that of the rows.
  EXPECT_EQ(colors.GetColorList(1), (std::vector<Color32>{{1, 2, 3, 4}, {255, 128, 0, 10}}));
  // The code holds red, green and blue as two hex digits each: 255, 128 and 0 give FF, 80 and 00.
  // The fourth value, 10, is left out.
  EXPECT_EQ(colors.Find(1, 3)->colorCode(), "FF8000");
}
