/*
 * Checks the byte layout of the sign-in and party messages, and the text a message prints of
 * itself. Bodies are spelled as hex digits with quoted characters, high byte first, and go through
 * the shared helpers for reading and writing. The party test also mixes records of several
 * versions in one message.
 */
#include "net/Bodies.h"
#include "net/ToText.h"
#include "net/messages/Account.h"
#include "net/messages/Party.h"

TEST(net_messages, Auth) {
  AuthRequest request{._device_name = "phone", ._unique_id = "u1", ._token = "t", ._auth_pratform_type = 5};
  // Lengths differ by field: the device name and the id have one byte (05, 02), the token has two
  // (0001).
  EXPECT_EQ(Written(request), Hex(Bytes("01 05'phone' 00 00 0000 02'u1' 0001't' 00 00000000 00 0005 00000000 00000001 "
                                        "00 00")));

  auto answer = ReadBack<AuthResponse>("10 00 01 00 00000000 00000000 0000000000000000 00000002 00 00 00");
  EXPECT_EQ(answer.inResult, AuthResponse::RESULT_OK);
  EXPECT_TRUE(answer.gmFlag);
  EXPECT_EQ(answer.banLevel, 2);
  // An answer that stops after the result leaves the later fields at their defaults.
  EXPECT_FALSE(Read<AuthResponse>("03 00").gmFlag);
}

TEST(net_messages, PartyInfo) {
  std::string ann = "00000007 0102 03'Ann' 0000000B 00000063 64 32 01 02 00 000003E9";
  std::string all = ann + "00000009 0001 0002 0003 00000004";
  // The leader is sent as a number, 7, and leaderInfo is filled from the member with that
  // playerNo.
  auto party = ReadBack<PartyInfoResponse>("0000000000000005 00000007 00000000 01" + Record(4, all) + "00000001");
  EXPECT_EQ(party.party_id, 5);
  EXPECT_EQ(party.party_type, 1);
  EXPECT_EQ(party.leaderInfo.name, "Ann");
  EXPECT_EQ(party.leaderInfo.seatNo, 0x0102);
  // The rate travels as a percentage in one byte: 0x32 is 50, hence 0.5.
  EXPECT_FLOAT_EQ(party.leaderInfo.mpRate, 0.5f);
  EXPECT_EQ(party.leaderInfo.inspection, 4);

  // An old server's record ends earlier, a newer one's later; nobody here leads.
  party = Read<PartyInfoResponse>("0000000000000005 00000009 00000000 02" + Record(0, ann) + Record(5, all + "FFFF") +
                                  "00000001");
  EXPECT_EQ(party.memberInfoS[0].login_field_no, 1001);
  EXPECT_EQ(party.memberInfoS[0].rank, 0);
  EXPECT_EQ(party.memberInfoS[1].rank, 9);
  EXPECT_EQ(party.leaderInfo.playerNo, 0);
  // The type follows the records, so reading 1 proves that the surplus FFFF was skipped by the
  // record's length.
  EXPECT_EQ(party.party_type, 1);
}

TEST(net_messages, PrintsItself) {
  PartyInfoResponse party{.party_id = 5, .memberInfoS = {{.playerNo = 7, .name = "Ann"}}};
  std::string text = ToText(party);
  EXPECT_TRUE(text.starts_with("{party_id=5 memberInfoS=[{playerNo=7 seatNo=0 name=\"Ann\" jobNo=0")) << text;
  // A single brace before party_type, without a list's bracket, shows that the leader is printed
  // too, with zeros for what isn't set.
  EXPECT_TRUE(text.ends_with("inspection=0} party_type=0}")) << text;
}
