#include "net/Bodies.h"

namespace {

std::string Output(const Function<void(BinaryOutputStream&)>& write) {
  BinaryOutputStream out;
  write(out);
  return Hex(out.getBuffer());
}

TEST(net_wire, BytesOfValues) {
  struct Case {
    std::string bytes;
    Function<void(BinaryOutputStream&)> write;
  };
  for (auto& [bytes, write] : std::vector<Case>{
           {"23 45", [](auto& out) { out.WriteShort(0x12345); }},
           {"FF", [](auto& out) { out.WritePacketType(255); }},
           {"01 01 00", [](auto& out) { out.WritePacketType(256); }},
           {"01 80 94", [](auto& out) { out.WritePacketType(32916); }},
           {"00", [](auto& out) { out.WriteStdString("", false); }},
           {"0003'abc'", [](auto& out) { out.WriteStdString("abc", true); }},
           {"3FC00000", [](auto& out) { out.WriteJavaFloat(1.5f); }},
           {"BFF8000000000000", [](auto& out) { out.WriteDouble(-1.5); }},
       }) {
    EXPECT_EQ(Output(write), Hex(Bytes(bytes)));
  }
  std::string longText(300, 'x');
  EXPECT_EQ(Output([&](auto& out) { out.WriteStdString(longText, false); }),
            Hex(Bytes("FF'" + longText.substr(0, 255) + "'")));
  EXPECT_EQ(Output([&](auto& out) { out.WriteStdString(longText, true); }), Hex(Bytes("012C'" + longText + "'")));
}

TEST(net_wire, WhatIsNotThereReadsAsZero) {
  auto bytes = Bytes("01 02 03");
  BinaryInputStream in(bytes);
  EXPECT_EQ(in.ReadInt(), 0);
  EXPECT_EQ(in.ReadShort(), 0x0102) << "the failed read took nothing";
  EXPECT_FALSE(in.EndOfStream());

  bytes = Bytes("0005 'ab'");
  in = BinaryInputStream(bytes);
  EXPECT_EQ(in.ReadStdString(true), std::string(5, '\0'));
  EXPECT_EQ(in.available(), 2u);
  bytes = Bytes("04 'a' C3 28 'b'");
  in = BinaryInputStream(bytes);
  EXPECT_EQ(in.ReadStdString(false), "a\uFFFD(b") << "no UTF-8";
}

/// Fields that mean something else on the wire, there and back.
struct Meanings {
  SeatNo seat;
  float height = 0, rate = 0, wait = 0;
  DateTime met, left, born;
  std::optional<int32_t> tip;
  uint8_t narrow = 0;
  void Fields(Wire& w) {
    w.seatLow(seat);
    w.tenths(height);
    w.percent(rate);
    w.milliseconds(wait);
    w.date(met);
    w.dateOrNone(left);
    w.seconds(born);
    w.int32(narrow);
    w.seatHigh(seat);
    if (w.more(tip)) w.int32(*tip);
  }
};

TEST(net_wire, Meanings) {
  auto all =
      ReadBack<Meanings>("34 FFF1 FF 000005DC 00000000000003E8 0000000000000000 0000000000000001 000000FF 12 00000007");
  EXPECT_EQ(all.seat, 0x1234);
  EXPECT_FLOAT_EQ(all.height, -1.5f);
  EXPECT_FLOAT_EQ(all.rate, 2.55f);
  EXPECT_FLOAT_EQ(all.wait, 1.5f);
  DateTime second{std::chrono::hours(9) + std::chrono::seconds(1)};
  EXPECT_EQ(all.met, second);
  EXPECT_EQ(all.left, DateTime());
  EXPECT_EQ(all.born, second);
  EXPECT_EQ(all.narrow, 255);
  EXPECT_EQ(all.tip, 7);
  all = Read<Meanings>("34");
  EXPECT_EQ(all.seat, 0x34);
  EXPECT_FALSE(all.tip);
  all.tip.reset();
  EXPECT_EQ(Bytes(Written(all)).size(), 37u) << "a message ends at its first absent field";
}

struct Inner {
  int32_t number = 0, newer = 0;
  void Fields(Wire& w) {
    w.int32(number);
    if (w.since(2)) w.int32(newer);
  }
};
struct Outer {
  Inner inner;
  uint16_t next = 0;
  void Fields(Wire& w) {
    w.record(inner);
    w.uint16(next);
  }
};

TEST(net_wire, RecordsEndWhereTheySay) {
  struct Case {
    std::string body;
    int32_t number, newer;
  };
  for (auto& [body, number, newer] : std::vector<Case>{
           {"00000000", 0, 0},                            // absent
           {"FFFFFFF0", 0, 0},                            // the same
           {"00000001 07", 0, 0},                         // empty
           {"00000005 01 00000007", 7, 0},                // an old one
           {"0000000B 09 00000007 00000008 FFFF", 7, 8},  // a new one, with more than we know
           {"00000003 01 0102", 0x0102ABCD, 0},           // too short: reads on, then goes back
       }) {
    auto outer = Read<Outer>(body + "ABCD");
    EXPECT_EQ(outer.inner.number, number) << body;
    EXPECT_EQ(outer.inner.newer, newer) << body;
    EXPECT_EQ(outer.next, 0xABCD) << body;
  }
  EXPECT_EQ(Read<Outer>("7FFFFFFF 01 00000007 ABCD").next, 0) << "it ends with the message at the latest";
}

struct Large {
  std::array<char, 1 << 20> bytes;
};
struct Lists {
  std::vector<int32_t> numbers;
  std::vector<std::string> names;
  std::vector<Large> large;
  void Fields(Wire& w) {
    w.list32(numbers, names);
    for (auto& number : w.first32(numbers)) w.int32(number);
    for (auto& name : names) w.string1(name);
    w.list8(large);
  }
};

TEST(net_wire, CountsAreChecked) {
  auto lists = Read<Lists>("00000002 00000001 00000009 01'a' 01'b' 00");
  EXPECT_EQ(lists.numbers, (std::vector<int32_t>{9, 0}));
  EXPECT_EQ(lists.names, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(Read<Lists>("000000FF").names.size(), 255u) << "a short message is filled up with zeros";
  for (auto bad : {"FFFFFFFF", "00000100", "7FFFFFFF", "00000001 00000002", "00000000 00000000 41"}) {
    EXPECT_THROW(Read<Lists>(bad), BadMessage) << bad;
  }
  EXPECT_THROW(Written(Lists{{1, 2}, {"a"}}), BadMessage);
}

}  // namespace
