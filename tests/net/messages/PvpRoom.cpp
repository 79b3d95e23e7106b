/*
 * Checks the messages of player battles: rooms, rankings, official teams, forts and batches of
 * binary commands. Most tests read a literal and look at fields whose value is easy to get wrong,
 * such as negative two-byte numbers, derived times, and numbers sent again in a wider form at the
 * end. Others make sure that a list that doesn't fit the entries before it is refused, and that
 * one message type serves several packet numbers.
 */
#include "net/messages/PvpRoom.h"

#include "net/Bodies.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/Matching.h"
#include "net/messages/OfficialPvp.h"
#include "net/messages/Siege.h"

TEST(net_messages, RoomList) {
  std::string room =
      "0000000000000001 00000002 00000003 00000004 00000005 00000006 0002'Hi' 00000007 01 00000004 00000000";
  auto row = Read<PvpListRoomResponsePacket>("0000000000000009 0001" + room + "00 08 09").infoS.at(0);
  // No byte holds 11: the remaining time is worked out from what was read.
  EXPECT_EQ(row.rest_time_sec, 11);
  EXPECT_EQ(row.rule, FieldVsRule::Deathmatch);
  EXPECT_EQ(row.mission_no, 0) << "a flag said that none come";
  EXPECT_EQ(row.team_capacity, 8);
  EXPECT_EQ(row.team_amount, 9);
}

TEST(net_messages, RoomDetail) {
  EXPECT_FALSE(Read<PvpRoomDetailResponsePacket>("00").info);

  std::string start =
      "01 0000000000000001 00000002 00000003 00000001 00000005 000009C4 0000 02'pw' 00000002 00000000 00 00000000";
  std::string teams = "01 0001 0002 0003 FFFF 00000004 00000005", players = "01 00000006 0001 00000007 00000008 02'Al'";
  auto room = Read<PvpRoomDetailResponsePacket>(start + teams + players).info.value();
  // 0x9C4 is 2500 milliseconds, kept here as seconds.
  EXPECT_EQ(room.waitTime_sec, 2.5f);
  EXPECT_EQ(room.finished_time, -1);
  EXPECT_EQ(room.teamInfoS.at(0).rankingScore, -1);
  EXPECT_TRUE(room.isMaxMember());

  // Of a mission that still runs there is no time yet.
  room = *Read<PvpRoomDetailResponsePacket>(start + teams + players + "01 00000009 0001 0063 0000000A 00012345").info;
  EXPECT_EQ(room.mission_no, 9);
  EXPECT_EQ(room.limit_lv_max, 99);
  // The team's first score has two bytes; the four-byte number that closes the longer message
  // replaces it.
  EXPECT_EQ(room.teamInfoS[0].score, 0x12345) << "more than fits the first time";
}

TEST(net_messages, RoomPlayers) {
  std::string player = "01 00000001 0002 0003 0004 02'Al' 0005 0006 00000007 00000000 00";
  // Two lists follow the players, each with its own count. The scores have count 00, so the score
  // becomes -1; the one wide feature number, 0x10000, would not fit two bytes.
  auto al = Read<PvpRoomPlayerDetailResponsePacket>(player + "00 01 00010000").infoS.at(0);
  EXPECT_EQ(al.rankingScore, -1);
  EXPECT_EQ(al.feature_no, 0x10000);
  // Two scores for a single player can't be assigned.
  EXPECT_THROW(Read<PvpRoomPlayerDetailResponsePacket>(player + "02 00000001 00000002"), BadMessage);
}

TEST(net_messages, PvpRanking) {
  EXPECT_EQ(Written(PvpTotalRankingRequest(PvpTotalRankingCorse::OPvP, 5, 6)), Hex(Bytes("03 00000005 00000006 00")));
  // With the flag set, the 5 is not sent: its place holds 0, and the flag itself goes last.
  EXPECT_EQ(Written(PvpTotalRankingRequest(PvpTotalRankingCorse::OPvP, 5, 6, true)),
            Hex(Bytes("03 00000000 00000006 01")));
  auto ranking = Read<PvpTotalRankingResponsePacket>(
      "0001 00000001 00000002 03 0004 02'Al' 00 01 00000005 0000000000003039 00000103");
  EXPECT_EQ(ranking.infoS.at(0).rankingRank, -1);
  // 0x3039 is 12345, and its short form is 1.
  EXPECT_EQ(ranking.infoS[0].short_sub_score(), 1);
  EXPECT_EQ(ranking.infoS[0].job_no, 0x103);
  EXPECT_EQ(Read<PvpMakeRoomResponsePacket>("00000003").result(), GAMEAPIRESULT_FAIL);
}

TEST(net_messages, SomeAnswerSeveralNumbers) {
  // The factory is asked directly here, since Read names a type and would not show which packet
  // numbers lead to it.
  for (int id : {1808, 1809, 1810}) {
    auto rest = MessageIn<DungeonEnemyRest>(ResponsePacket::CreatePacket(id, Bytes("00000003 00000008")));
    ASSERT_TRUE(rest) << id;
    EXPECT_EQ(rest->maxCount, 8);
  }
  EXPECT_TRUE(MessageIn<OffisialPvPMakeTeamResponse>(ResponsePacket::CreatePacket(214)));
  EXPECT_TRUE(MessageIn<OffisialPvPMakeTeamResponse>(ResponsePacket::CreatePacket(227)));
}

TEST(net_messages, OfficialTeams) {
  auto team = [](std::string no) { return no + "01'T' 00000002 01'L' 00000003 00000004 00000005 00000006"; };
  // The message holds two teams in a row, and the later one overwrites the first.
  EXPECT_EQ(Read<OffisialPvPGetTeaminfoResponse>(team("00000001") + team("00000009")).infoS.team_no, 9);
  auto member = Read<OPvPTeamMemberInfoResponse>("01 00000007 02'Al' 00000069 00000028").infoS.at(0);
  EXPECT_EQ(member.featureNo, 105);
  EXPECT_EQ(member.level, 40);
  EXPECT_EQ(Written(OPvPTeamMemberRequest{5}), Hex(Bytes("00000005 FFFFFFFF")));
}

TEST(net_messages, Forts) {
  // 0x5A is the elapsed time, 90 as it stands. The rest time comes after all forts and dates in
  // milliseconds: 0x15F90 is 90000, so also 90.
  std::string fort = "FFFF 01 000000000000005A 00000002 00000003 01'G'";
  std::string dates = "00000000000003E8 00000000000007D0";
  auto forts =
      Read<FortInfoListResponse>("0002 00000001" + fort + "00000002" + fort + dates + "00015F90 00000000").infoS;
  EXPECT_EQ(forts.at(0).channel_no, -1);
  EXPECT_EQ(forts[0].battle_past_time, 90);
  EXPECT_EQ(forts[0].battle_rest_time, 90);
  EXPECT_EQ(forts.at(1).owner_change_time, DateTime(std::chrono::hours(9) + std::chrono::seconds(2)));
}

TEST(net_messages, BinaryCommands) {
  // Each command is a two-byte key and a body. Key 14 is not known, so its length 6 tells how many
  // bytes to pass over; otherwise key 0x19 and the session number would be read from the wrong
  // place.
  auto batch = Read<CommandBinaryPacket>("00000003 0007" + Record(0, "00000001 3FC00000") +
                                         "000E 00000006 010203040506" + "0019" + Record(0, "00000002") + "0102");
  EXPECT_EQ(std::get<Command_setMoveSpeed>(batch.commands.at(0)).MoveSpeedRate, 1.5f);
  EXPECT_EQ(std::get<Command_UNKNOWN>(batch.commands.at(1)).key, 14);
  EXPECT_FALSE(std::get<Command_setRageMode>(batch.commands.at(2)).in_rage_mode) << "only 1 turns it on";
  EXPECT_EQ(batch.session_no, 0x102);
  EXPECT_TRUE(Read<CommandBinaryPacket>("00000000").commands.empty());
}
