/*
 * Checks the messages of the battle royal and the arena, mostly as records that carry a version. A
 * higher version adds fields at the end or changes a list's form, so the same start of a body is
 * read with different versions and lengths. What a version or a short message leaves out has to
 * keep its default or stay an empty optional, and records of different versions may stand side by
 * side in one message.
 */
#include "net/Bodies.h"
#include "net/messages/Arena.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalMatch.h"

TEST(net_messages, BattleRoyalPlayer) {
  std::string first = "00000005 00 01 00000002 00 01";
  std::string second = first + "01 00000002 FF 00000064 00000003 00000004 0002'Al'";
  std::string items = second + "00000002 0000000A 0000000B 00000006 00000007";
  // Version 2 ends with the name, so the kill count isn't looked for and stays 0.
  auto player = ReadRecord<PvPvEBattleRoyalGlobalsPlayerData>(2, second);
  EXPECT_EQ(player.character_name, "Al");
  EXPECT_EQ(player.d_level, 4);
  EXPECT_EQ(player.player_kill_count, 0);

  player = ReadRecord<PvPvEBattleRoyalGlobalsPlayerData>(5, items);
  EXPECT_EQ(player.player_kill_count, 7);
  EXPECT_EQ(player.have_key_item_array.at(1).item_no, 11);
  // The items arrive as columns, not rows: version 5 brings the numbers 10 and 11, which create
  // the entries, while the amounts stay 0.
  EXPECT_EQ(player.have_key_item_array[1].item_amount, 0);

  std::string dates = "0000000000000000 00000000000003E8";
  // Version 8 appends one column of amounts and one of dates, matched to the items by position:
  // the second item gets amount 2 and the date 0x3E8. A date of zero reads as a default DateTime.
  player = ReadRecord<PvPvEBattleRoyalGlobalsPlayerData>(8, items + "00000001 00000002" + dates + "0000003C");
  EXPECT_EQ(player.have_key_item_array[1].item_amount, 2);
  EXPECT_EQ(player.have_key_item_array[0].get_date, DateTime());
  EXPECT_NE(player.have_key_item_array[1].get_date, DateTime());
  EXPECT_EQ(player.alive_sec, 60);
}

TEST(net_messages, BattleRoyalSets) {
  std::string set = "00000001 00000002 00000003 00000004 00000005 00000006 00000007";
  auto sets =
      ReadRecord<PvPvEBattleRoyalEquipAndSkillInfoList>(1, "00000009 0000000A" + set + "00000001 0000000B" + set);
  EXPECT_EQ(sets.current.equips, (std::vector{1, 2, 3, 4}));
  EXPECT_EQ(sets.mysets.at(0).shortcut_ids, (std::vector{5, 6, 7}));
  // In version 3 two-byte counts stand before both lists: 0001 with one piece of equipment, then
  // 0002 with shortcuts 5 and 6. The zero after them means no saved sets.
  std::string newer = "00000009 0000000A 0001 00000001 0002 00000005 00000006 00000000 00000001 00000008";
  sets = ReadRecord<PvPvEBattleRoyalEquipAndSkillInfoList>(3, newer);
  EXPECT_EQ(sets.current.shortcut_ids, (std::vector{5, 6}));
  EXPECT_EQ(sets.current_item_attribute_id_array, std::vector{8});
}

TEST(net_messages, BattleRoyalObjects) {
  std::string first = "00000001 00000002 0065 3F800000 40000000 40400000";
  auto object = ReadRecord<PvPvEBattleRoyalObjectData>(3, first + "0001 00000007 42B40000 02 00000008");
  EXPECT_EQ(object.object_status, PvPvEBattleRoyalObjectStatus_DoorLocked);
  // Numbers with fractions travel as 32-bit floats, and 42B40000 is 90.
  EXPECT_EQ(object.angle, 90);
  EXPECT_EQ(object.dead_box_owner_character_no, 8);
  auto finished = Read<PvPvEBattleRoyalObjectInteractFinishResponsePacket>("00000001 00000002 FF 34 12");
  EXPECT_EQ(finished.teamType, TeamType::Mob);
  // Here the two bytes of the seat stand together, but still low before high: 34 12.
  EXPECT_EQ(finished.seatNo, 0x1234);
  PvPvEBattleRoyalMapPinRequestPacket pin{2, 7, 1, 2};
  // The order on the wire differs from that of the fields: the first field, 2, is written last,
  // after 7 and the floats 1 and 2.
  EXPECT_EQ(Written(pin), Hex(Bytes("00000007 3F800000 40000000 00000002")));
}

TEST(net_messages, BattleRoyalResult) {
  std::string start =
      "00000010 01 00000001 00000002 0000000000000003 0000000000000004 00000005 00000006 00000007 00000008";
  auto result = Read<PvPvEBattleRoyalResultResponsePacket>(start);
  EXPECT_EQ(result.alive_sec, 8);
  // When the message ends after the seconds, the optional is empty, which tells "not sent" from
  // "sent without entries".
  EXPECT_FALSE(result.apprisal_data_array);

  std::string worn = Record(0, "0000000000000009 00000001 00000002 00000003 00000004 01");
  std::string ranks =
      Record(1, "00000001 00000002 00000003 0004 0005") + Record(2, "00000001 00000006 00000003 0004 0005 0007");
  result = Read<PvPvEBattleRoyalResultResponsePacket>(start + "0000000A 000000000000000B 00000000 00000001" + worn +
                                                      "01" + ranks + "0000000C");
  EXPECT_TRUE(result.apprisal_data_array);
  EXPECT_TRUE(result.new_old_durability_info.value().at(0).taken_off);
  EXPECT_EQ(result.old_rankinfo.num_stars, 5);
  EXPECT_EQ(result.new_rankinfo.ranking, 7);
  // The points come after both ranks, so 12 is reached only if the two records, of different
  // length, were read to their exact ends.
  EXPECT_EQ(result.treasure_point, 12);

  auto gold = Read<PvPvEBattleRoyalSubbagToGoldResponsePacket>("00000010 0000000000000001 01 0000000000000002");
  EXPECT_EQ(gold.gain_gold_pass_gold, 2);
  // The body ends after the gold of the pass, so the last gain keeps its 0.
  EXPECT_EQ(gold.gain_goddess_gold, 0);
}

TEST(net_messages, BattleRoyalRecords) {
  std::string match = "0000000000000001 00000002 01 00 0000000000000003 0000000000000000 0000000000000000";
  std::string newer = Record(1, match + "01 00 01 0000000000000004 3F800000 40000000 40400000");
  // A version 1 record stands before a version 0 record; the second can be read only if the
  // version is taken from each record, not from the message.
  auto records = Read<PvPvEBattleRoyalGetBattleRecordsResponsePacket>("0002" + newer + Record(0, match)).records;
  EXPECT_EQ(records.at(0).base_gold, 4);
  EXPECT_TRUE(records[0].is_decrease_equip_durability);
  EXPECT_EQ(records.at(1).total_gold, 3);
  EXPECT_FALSE(records[1].is_disconnect) << "the message is over";
}

TEST(net_messages, Arena) {
  std::string old = "00000001 00000002 0003 00 01 00000004";
  auto players = Read<ArenaPlayerInfoResponsePacket>("00000010 00000002" +
                                                     Record(2, old + "02'Al' 00000005 00000006 FFFF") + Record(0, old));
  EXPECT_EQ(players.arena_player_info_list.at(0).hp_per, 6);
  EXPECT_EQ(players.arena_player_info_list.at(1).potion_num, 4);
  EXPECT_EQ(players.arena_player_info_list[1].character_name, "");

  std::string round = "00000010" + Record(0, "02 00 00000003 0000000000000000 0000000000000000 00");
  // The team list is optional: a body that ends after the round leaves it unset, and the longer
  // one below fills it with one team that has won 2 rounds.
  EXPECT_FALSE(Read<ArenaRoundInfoResponsePacket>(round).arena_team_info_list);
  auto state = Read<ArenaRoundInfoResponsePacket>(round + "00000001" + Record(0, "00000001 00000002"));
  EXPECT_EQ(state.arena_round_info.round_state, ArenaRoundState::Fighting);
  EXPECT_EQ(state.arena_team_info_list.value().at(0).round_win_count, 2);

  std::string damage = "0000000000000003 0000000000000004 0000000000000005";
  auto end = Read<ArenaResultEventPacket>("01 00 01 00000001 00000002" + damage + "01 00000000 00000000 00000000" +
                                          "00000006 00000007 00000008 00000009 0000000A 0000000B");
  EXPECT_EQ(end.arena_result, ArenaResultEventPacket::ArenaResult::WIN);
  // The seconds are the last number of the body, 0xB, so a field misread before them would shift
  // this value.
  EXPECT_EQ(end.battle_time_sec, 11);
  EXPECT_EQ(end.arena_coin_daily_limit, 0);
}
