/*
 * Checks the messages of hits, skills, traps and conditions. Seat numbers are often split, with
 * the low byte near the start and the high byte further on, and an area number is sent first as
 * its low half and at the end in full. Times arrive as what is left or has to pass, and are added
 * to the shared frameClock while reading, so the clock has to be set beforehand.
 */
#include "net/messages/Combat.h"

#include "net/Bodies.h"

TEST(net_messages, Hits) {
  std::string length = "3F800000", skill = "00000007", place = "40000000 00000000 00000000",
              angles = "00000000 42B40000 00000000";
  // A number beyond 32 bits tells the halves apart: the front shows 00000002, the end
  // 0000000100000002.
  int64_t area = (int64_t{1} << 32) + 2;
  EXPECT_EQ(Written(HitAttackRequestPacket{7, area, 0x1234, 1, {2, 0, 0}, {0, 90, 0}, 5}),
            Hex(Bytes("00000002 34" + length + skill + place + "12" + angles + "00000005 0000000100000002")));
  // The order of the two seats changes with the message. Here the low and the high bytes of 0x5678
  // both go before those of 0x1234; in the third attack they go after them.
  EXPECT_EQ(Written(SummonAttackRequestPacket{7, area, 0x1234, 0x5678, 1, {2, 0, 0}, {0, 90, 0}, 5}),
            Hex(Bytes("00000002 78 34" + length + skill + place + "56 12" + angles + "00000005 0000000100000002")));
  // In this one 0x5678 isn't split but written whole near the end.
  EXPECT_EQ(Written(SummonHitRequestPacket{7, area, 0x1234, 0x5678, 1, {2, 0, 0}, {0, 90, 0}}),
            Hex(Bytes("00000002 34" + length + skill + place + "12" + angles + "5678 0000000100000002")));
  EXPECT_EQ(Written(ThirdAttackRequestPacket{7, area, 0x1234, 0x5678, 1, {2, 0, 0}, {0, 90, 0}}),
            Hex(Bytes("00000002 34 78" + length + skill + place + "12 56" + angles + "0000000100000002")));

  // The high bytes 12 and 56 follow each other and complete the low bytes 34 and 78 sent earlier.
  auto hit = Read<HitSkillResponsePacket>("34 FFFFFFFF 00000064 32 01 01 02 03 78 12 56 0000000000000007 04");
  EXPECT_EQ(hit.inHitSeatNumber, 0x1234);
  EXPECT_EQ(hit.res_owner_seat_no, 0x5678);
  EXPECT_EQ(hit.inHitAreaNo, 7);
  EXPECT_EQ(hit.hit_attribute_type, 4);
}

TEST(net_messages, Skills) {
  std::string skill = "34 00000007 00000000 00000000 00000000 00000000 00000000 00000000";
  EXPECT_EQ(Read<InvokeSkillResponsePacket>(skill + "00 12 01").inSeatNumber, 0x1234);
  // One target of six bytes stands before the seat's high byte; if its length were taken wrongly,
  // 12 would not be found.
  auto invoked = Read<InvokeSkillResponsePacket>(skill + "01 000100020003 12 01 00 01");
  EXPECT_EQ(invoked.inSeatNumber, 0x1234);
  EXPECT_TRUE(invoked.targetPostSelected);
  EXPECT_TRUE(invoked.force_prefer);

  frameClock = {.realTime = 100};
  auto areas = Read<LongTimeSkillInfoPacket>("34 01 00000007 000000000000001E 00000000 00000000 00000000 12");
  // 0x1E is 30 seconds left, so with the clock at 100 the end is 130.
  EXPECT_EQ(areas.infoS[0].endTime, 130);
  auto traps = Read<TrapInfoResponsePacket>("0001 00000001 01 34 00000007 00000000 00000000 00000000 3F800000 12 01");
  // The float 3F800000 is one second, which gives 100 + 1.
  EXPECT_EQ(traps.trapInfoS[0].invokeStartTime, 101);
  EXPECT_EQ(traps.trapInfoS[0].owner_seatId, 0x1234);

  EXPECT_EQ(Read<EmotionResponsePacket>("05 09 01").emotion_no, 9);
  EXPECT_EQ(Read<EmotionResponsePacket>("05 09 01 00 00000000 0000012C").emotion_no, 300);
}

TEST(net_messages, Conditions) {
  std::string restricted = "00000003 00000001 40200000 00000002 40E00000 00000003 3F800000";
  std::string seconds = "3F800000 40000000 40400000 40800000 40A00000";
  auto condition =
      Read<CharConditionPacket>("34" + seconds + "12 00000000" + restricted + "00000000 41000000 00000000");
  EXPECT_EQ(condition.seatNo, 0x1234);
  EXPECT_EQ(condition.info.burn_restTime, 4);
  EXPECT_EQ(condition.info.silence_restTime, 5);
  EXPECT_EQ(condition.info.freeze_restTime, 8);
  // The three restrictions last 2.5, 7 and 1; the longest counts.
  EXPECT_EQ(condition.info.longest_restrict_skill_rest_time(), 7);
  EXPECT_TRUE(condition.info.is_sealed_skill());
  // An entry whose time has run out to 0 doesn't seal any more.
  EXPECT_FALSE((ConditionInfo{.restrictSkills = {{1, 0}}}).is_sealed_skill());
}
