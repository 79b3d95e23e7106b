/*
 * Checks messages between players: friends, guilds, chat, mail and profiles. Many of these answers
 * have tails that hold one column for all entries, or that may be absent, so the tests read the
 * same start with different endings and see which entry gets what. Where a list refers to earlier
 * entries by index or position, a reference beyond them must be refused.
 */
#include "net/Bodies.h"
#include "net/messages/Chat.h"
#include "net/messages/Friend.h"
#include "net/messages/Guild.h"
#include "net/messages/GuildBoard.h"
#include "net/messages/Mail.h"
#include "net/messages/Profile.h"

TEST(net_messages, FriendList) {
  std::string two = "02 00000001 03'Ann' 0014 2C 05 03 00000002 03'Bob' 0015 01 00 00";
  auto friends = Read<FriendInfoResponsePacket>(two).infoS;
  EXPECT_FALSE(friends[0].inLogined);
  EXPECT_EQ(friends[0].inJobNo, 44);
  EXPECT_EQ(friends[0].rank, 3);

  std::string texts = "0002'hi' 0000 0000 0000";
  // After the 00 come one flag per friend, the texts, and the wide job numbers. 0x12C replaces
  // Ann's 44; for Bob the bytes have run out, so he keeps his one-byte number.
  friends = Read<FriendInfoResponsePacket>(two + "00 01 02" + texts + "0000012C").infoS;
  EXPECT_EQ(friends[1].autohunt_flag, 2) << "no block about who is there";
  EXPECT_EQ(friends[0].message, "hi");
  EXPECT_EQ(friends[0].inJobNo, 300);
  EXPECT_EQ(friends[1].inJobNo, 1) << "its wider number did not arrive";

  // The leading 01 announces the block about who is there, in columns: both login flags, both
  // channels, both dates. This date is in seconds, so 1 is nine hours and one second, and zero
  // stays an empty date.
  friends = Read<FriendInfoResponsePacket>(two + "01 01 00 07 00 0000000000000001 0000000000000000").infoS;
  EXPECT_TRUE(friends[0].inLogined);
  EXPECT_EQ(friends[0].login_channel, 7);
  EXPECT_EQ(friends[0].login_date, DateTime(std::chrono::hours(9) + std::chrono::seconds(1)));
  EXPECT_EQ(friends[1].login_date, DateTime());
}

TEST(net_messages, Guild) {
  auto request = Written(GuildInfoSetRequest(1, 2, GuildAuthType_Anyone, GuildPolicy_SilenceOk, "", {}));
  EXPECT_EQ(request, Hex(Bytes("00000001 0002 01 05 0000 0000 01 00"))) << "an empty text is set, an absent one isn't";
  EXPECT_TRUE(Written(GuildApplicationSetRequest{}).ends_with("FF "));
  // The last byte has three meanings: 80 is no result at all, which must not be mistaken for a
  // refusal.
  EXPECT_FALSE(Read<GuildApplicationGetRespons>("01 00000007 80").last_result.has_value());
  EXPECT_EQ(Read<GuildApplicationGetRespons>("01 00000007 02").last_result, true);

  std::string guild = "01 00000007 02'Us' 00000009 0000 00000001 02 03 0005 0000 0001 00000009 03'Ann' 0014 00 0000";
  std::string none = "0000000000000000";
  // The member's rank, 0003, comes after the dates at the very end, far from the rest of the
  // member.
  auto info = Read<GuildInfoGetRespons>(guild + "00 01" + none + "0000000000000005" + none + "0003");
  EXPECT_EQ(info.info.create_date, 5);
  EXPECT_EQ(info.guild_master_info().name, "Ann");
  EXPECT_EQ(info.member_infoS[0].sub_leader_flg, 1);
  EXPECT_EQ(info.member_infoS[0].rank, 3);
  EXPECT_EQ(info.last_quit_guild_date, DateTime());
}

TEST(net_messages, GuildSkillsInUse) {
  frameClock = {.realTime = 100};
  std::string skills = "0002 00000007 00000008";
  // The first tail names a skill by index: skill 1 has 0xEA60, 60000 milliseconds left, which on
  // the clock set to 100 gives 160. The member counts go by position, so the 5 belongs to skill 0.
  auto infos = Read<GuildSkillListResponse>(skills + "0001 0001 0000EA60 0001 00000005").infoS;
  EXPECT_EQ(infos[0].enable_time, 0);
  EXPECT_EQ(infos[1].enable_time, 160);
  EXPECT_EQ(infos[0].member_cnt, 5);
  // Index 2 lies beyond the two skills, and in the next line three counts are too many for them.
  EXPECT_THROW(Read<GuildSkillListResponse>(skills + "0001 0002 0000EA60"), BadMessage);
  EXPECT_THROW(Read<GuildSkillListResponse>(skills + "0000 0003 00000001 00000001 00000001"), BadMessage);

  // The first byte of each condition decides which fields follow: 01 has a member count, 02 has
  // three numbers ending with the learn count, and 04 has only its text.
  auto conditions = Read<GuildLevelUpCheckResponse>("00000010 03 01 0005 01'a' 02 00000001 00000007 02 01'b' 04 01'c'");
  EXPECT_EQ(conditions.infoS[0].member_cnt, 5);
  EXPECT_EQ(conditions.infoS[1].skill_learn_cnt, 2);
  EXPECT_EQ(conditions.infoS[2].wordingTitle, "c");
}

TEST(net_messages, Chat) {
  auto line = Read<ChatResponsePacket>("03 00 34 03'Ann' 0002'hi' 03 00000009 12");
  EXPECT_TRUE(line.inCharacterIsGm);
  EXPECT_EQ(line.inChatType, ChatType::PARTY);
  // The seat number is split: its low byte 34 stands near the start, its high byte 12 at the very
  // end.
  EXPECT_EQ(line.inSeatNumber, 0x1234);
  EXPECT_FALSE(Read<ChatResponsePacket>("02 00 34 00 0000 01").inCharacterIsGm);

  // time is only the upper seven bytes of a date; the byte appended to it below completes the
  // eight.
  std::string rest = "0000 00000001 00000001 00000001 00", time = "00000000000000";
  // Entries start with 0001 or 0002, and only the 0002 one holds its date. The two dates at the
  // end therefore go to the first and third entries, not to the first two.
  auto members = Read<ChatGroupMemberListResponsePacket>("00000010 0000000000000005 00000003 0001 00000001" + rest +
                                                         "0002 00000002" + rest + time + "02 0001 00000003" + rest +
                                                         time + "01" + time + "03");
  EXPECT_EQ(members.memberInfo[0].last_login_date, 1) << "at the end, for the entries that don't hold their own";
  EXPECT_EQ(members.memberInfo[1].last_login_date, 2);
  EXPECT_EQ(members.memberInfo[2].last_login_date, 3);
}

TEST(net_messages, Mail) {
  std::string text = Record(0, "00000001 0005'Hello'");
  std::string item = Record(0, "00000007 00000002 00");
  std::string mail =
      "0000000000000029" + text + text + "0000000000000000 00000001" + item + "01 0000000000000000 00000000000003E8";
  auto old = ReadRecord<MailBoxData>(0, mail);
  EXPECT_EQ(old.title_data.text, "Hello");
  EXPECT_EQ(old.item_data_array.at(0).item_stack, 2);
  EXPECT_FALSE(old.item_data_array[0].item_data);
  EXPECT_EQ(old.create_span_ms, 1000);
  // The same bytes get a money list behind them, read under record number 1 instead of 0.
  auto withMoney = ReadRecord<MailBoxData>(1, mail + "00000001" + Record(0, "00000001 0000000000000005"));
  EXPECT_EQ(withMoney.money_data_array.at(0).money_type, MoneyType::ArenaCoin);
  // Written uses three characters per byte, and 26 bytes are a two-byte count and three ids of
  // eight bytes.
  EXPECT_EQ(Written(MailBoxDeleteRequestPacket{{1, 2, 3}}).size(), 26 * 3);
}

TEST(net_messages, Profile) {
  auto profile = Read<GetCharacterProfileRespons>(
      "00000010 00000009 03'Ann' 0014 00000000 00 0000 00000000 0000"
      "00000000 01 00000007");
  EXPECT_EQ(profile.info.level, 20);
  EXPECT_EQ(profile.info.inspection_index, 7);
  EXPECT_FALSE(profile.info.is_login);
  // 0x9C40 must be read unsigned: as a signed two-byte number it would be negative.
  EXPECT_EQ(Read<CharacterTitleGetResponsePacket>("00000001 9C40 01").titles.at(0).title_id, 40000);
  EXPECT_EQ(Written(PushNotificationSetupRequestPacket("", 3)), "00 02 00 03 00 00 ");
}
