/*
 * Checks technical battle rankings and results, where the width of the job number depends on the
 * server's version and on whether the bytes are there. The version is global, so the first test
 * sets it aside, tries its cases and puts it back for the tests that run later.
 */
#include "net/messages/Technical.h"

#include "app/GameSystemBase.h"
#include "net/Bodies.h"

TEST(net_messages, TechnicalRankings) {
  auto before = std::exchange(GameSystemBase::serverVersion, std::nullopt);
  std::string member = "00000001 02 0003 02'Al'", party = "01 0001 00000005" + member;
  // Without a known version the four bytes at the end are not taken, and the one-byte job number 2
  // stays.
  EXPECT_EQ(Read<TechnicalBattleRankingResponsePacket>(party + "00000102").single_dataS.at(0).job_no, 2);

  GameSystemBase::serverVersion = Version{8, 0, 1, 0};
  EXPECT_EQ(Read<TechnicalBattleRankingResponsePacket>(party + "00000102").single_dataS.at(0).job_no, 0x102);
  EXPECT_EQ(Read<TechnicalBattleRankingResponsePacket>(party).single_dataS.at(0).job_no, 2);
  // With several parties the wide job numbers follow the members of their own party, not the whole
  // list. Read elsewhere, they would be taken for the score of the second party, which is 6.
  auto parties = Read<TechnicalBattleRankingResponsePacket>("02 0002 00000005 02" + member + member +
                                                            "00000102 00000103 00000006 00")
                     .multi_dataS;
  EXPECT_EQ(parties.at(0).memberS.at(1).job_no, 0x103);
  EXPECT_EQ(parties.at(1).score, 6);
  EXPECT_EQ(Read<TechnicalBattleRankingResponsePacket>("05 0001 00000005").alliance_dataS.size(), 0);
  GameSystemBase::serverVersion = before;
}

TEST(net_messages, TechnicalResult) {
  std::string kills = "00000010 00000001 0000000000000002 00000003";
  EXPECT_EQ(Read<TechnicalBattleResultResponsePacket>(kills).info.best_score, 3);
  auto result = Read<TechnicalBattleResultResponsePacket>(kills + "00000004 00000005 00000006 0001 00000007 00000008");
  EXPECT_EQ(result.info.reward_itemS.at(0).cnt, 8);
  // The message ends after its one reward, so the campaign part keeps its zeros.
  EXPECT_EQ(result.info.addCampaignReward.exp, 0);
}
