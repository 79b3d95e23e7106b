/*
 * Checks messages about quests, achievements, the monster book and the battle pass. The largest of
 * them, the quest list, arrives as separate lists that reading joins into one entry per quest,
 * some by quest number and some by position. The other tests cover time limits, entries dropped on
 * writing and tails that depend on an earlier flag.
 */
#include "net/messages/Progress.h"

#include "net/Bodies.h"
#include "net/messages/BattlePass.h"

TEST(net_messages, AcceptedQuests) {
  std::string quest = "00000007 00000001 00000002 00000003 0000000000000000 01 00000004 00000005 00000006 00 01";
  // Both quests have number 7. Then come the accept counts (quest 7: 9) and the start flags (quest
  // 8: no, quest 7: yes).
  std::string lists = "00000010 0002" + quest + quest + "0001 00000007 00000009" + "0002 00000008 00 00000007 01";
  // Join numbers are matched by quest number, 99 with 1 and 7 with 5. The progress list goes by
  // position, so its single 0x0B reaches only the first quest.
  auto all = Read<QuestAcceptListResponse>(lists + "0002 00000063 00000001 00000007 00000005" + "0001 0000000B");
  ASSERT_EQ(all.infoS.size(), 2);
  EXPECT_EQ(all.infoS[0].world_item3_total_col, 6);
  EXPECT_EQ(all.infoS[1].world_accept_info.accept_cnt, 9) << "every quest of that number has it";
  EXPECT_EQ(all.infoS[0].world_server_info.graid_join_num, 5);
  EXPECT_TRUE(all.infoS[0].world_server_info.force_start);
  EXPECT_EQ(all.infoS[1].world_server_info.quest_id, 0) << "only the first has it";
  EXPECT_EQ(all.infoS[0].graid_quest_progress, 11);
  EXPECT_EQ(all.infoS[1].graid_quest_progress, 0);
  EXPECT_EQ(all.wld_server_infoS[1].graid_join_num, 5);

  // The start flag for quest 7 is in these bytes too, but it shows only when the join numbers
  // arrive as well.
  EXPECT_FALSE(Read<QuestAcceptListResponse>(lists).infoS[0].world_server_info.force_start);
  // Three progress numbers for two quests have no place to go, so the whole message is refused.
  EXPECT_THROW(Read<QuestAcceptListResponse>(lists + "0000 0003 00000001 00000002 00000003"), BadMessage);
}

TEST(net_messages, QuestsEnd) {
  QuestAcceptInfo quest{.enable_time = DateTime(std::chrono::hours(5))};
  EXPECT_TRUE(quest.IsEnableQuest(DateTime(std::chrono::hours(4))));
  // The end itself is already outside: a quest is enabled strictly before enable_time.
  EXPECT_FALSE(quest.IsEnableQuest(quest.enable_time));
  EXPECT_TRUE(QuestAcceptInfo().IsEnableQuest(quest.enable_time)) << "has no end";
}

TEST(net_messages, AchievementRequests) {
  EXPECT_EQ(Written(AchieveClearListRequest()), Hex(Bytes("00 00000000")));
  EXPECT_EQ(Written(AchieveStatusListRequest()), Hex(Bytes("0000")));
  EXPECT_EQ(Written(AchieveEventRequest{AchieveEvent::NPC_TALK, 5}), Hex(Bytes("0003 0000000000000005")));
  EXPECT_EQ(Written(AchieveGainRequest{9}), Hex(Bytes("00000009 01")));
}

TEST(net_messages, QuestItems) {
  QuestWorldItemSendRequest request{3, {{5, 1, true}, {6, 0}, {7, 2}}};
  // The entry with amount 0 is left out, and the count is 2, not 3, to match what is written.
  EXPECT_EQ(Written(request),
            Hex(Bytes("00000003 00000002 0000000000000005 00000001 01 0000000000000007 00000002 00")));
  auto finish = ReadBack<QuestFinishRequest>("00000003 0000000000000005 0000000000000006 01 00000000");
  EXPECT_EQ(finish.finishItemSelect, (std::vector<int64_t>{5, 6}));
  EXPECT_TRUE(finish.useOpenItem);
}

TEST(net_messages, MonsterBook) {
  EXPECT_EQ(Read<MobBookListGetResponse>("00000010 01 0001 00000002 00000003 00000004").data.offset, 4);
  // With the flag 00 the offset is not taken, although four bytes with a 4 are there.
  EXPECT_EQ(Read<MobBookListGetResponse>("00000010 00 0000 00000004").data.offset, 0) << "nothing follows";
  EXPECT_FALSE(Read<MobBookListGetResponse>("00000001 01 0000 00000004").data.hasNext);
}

TEST(net_messages, BattlePass) {
  std::string user = "00000002 0000000A 00000064 0000000A 00000003 00 00000007";
  auto data = Read<BattlePassInfoResponsePacket>("00000010" + Record(0, user)).user_data;
  EXPECT_EQ(data.weekly_gained_exp, 7);
  EXPECT_FALSE(data.IsExistRewards());
  data.is_premium = true;
  EXPECT_TRUE(data.IsExistRewards()) << "premium rewards from level 4 on";

  std::string days = Record(0, "0001 00000005 00000002");
  // 0x3E8 milliseconds become nine hours and one second, while zero means no date and must stay
  // DateTime() without the nine hours.
  auto bonus = Read<LoginBonusInfoGetResponsePacket>(days + "00000000000003E8");
  EXPECT_EQ(bonus.login_bonus_info.info[0].day, 2);
  EXPECT_EQ(bonus.checked_adjusted_time, DateTime(std::chrono::hours(9) + std::chrono::seconds(1)));
  EXPECT_EQ(Read<LoginBonusInfoGetResponsePacket>(days + "0000000000000000").checked_adjusted_time, DateTime());
}
