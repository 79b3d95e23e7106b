#include "data/BinaryStreamReader.h"
#include "data/BinaryStreamWriter.h"

TEST(data_streams, ReadsBigEndianNumbersAndTexts) {
  Bytes bytes{0xFF, 0xFE, 0, 0, 1, 0, 0x3F, 0x80, 0, 0, 0x10, 0x20, 0x30, 0x40, 3, 'a', 'b', 'c', 0, 1, 'd', 5, 'x'};
  BinaryStreamReader reader(bytes);
  EXPECT_EQ(reader.ReadShort(), -2);
  EXPECT_EQ(reader.ReadInt(), 256);
  EXPECT_EQ(reader.ReadFloat(), 1.f);
  EXPECT_EQ(reader.ReadColor32(), Color::Bytes(0x10203040));
  EXPECT_EQ(reader.ReadShortString(), "abc");
  EXPECT_EQ(reader.ReadString(), "d");
  EXPECT_EQ(reader.ReadShortString(), "") << "cut short";
  EXPECT_TRUE(reader.endOfStream());
  EXPECT_EQ(reader.ReadLong(), 0);
  EXPECT_THROW(reader.Seek(-1), std::out_of_range);
}

TEST(data_streams, ListsEndWithTheData) {
  auto read = [](Bytes bytes) { return BinaryStreamReader(bytes).ReadArray<int32_t>(); };
  EXPECT_EQ(read({0, 2, 0, 0, 0, 1, 0, 0, 0, 2}), (std::vector{1, 2}));
  EXPECT_EQ(read({0, 2, 0, 0, 0, 1}), (std::vector{1, 0}));
  EXPECT_EQ(read({0, 2}), std::vector<int32_t>());
  EXPECT_THROW(read({0xFF, 0xFF}), std::length_error);
}

TEST(data_streams, WriterAndReaderAgree) {
  BinaryStreamWriter writer;
  writer.Write<int16_t>(-2);
  writer.Write(Vector3{1, 2, 3});
  writer.WriteArray(std::span<const int64_t>(std::vector<int64_t>{1ll << 40, -1}));
  writer.WriteString("草原へ");
  EXPECT_THROW(writer.WriteShortString(std::string(256, 'x')), std::length_error);
  BinaryStreamReader reader(writer.ToBytes());
  EXPECT_EQ(reader.ReadShort(), -2);
  EXPECT_EQ(reader.ReadVector3(), (Vector3{1, 2, 3}));
  EXPECT_EQ(reader.ReadArray<int64_t>(), (std::vector<int64_t>{1ll << 40, -1}));
  EXPECT_EQ(reader.ReadString(), "草原へ");
  EXPECT_TRUE(reader.endOfStream());
}

TEST(data_streams, TextsAreAlwaysUtf8) {
  Bytes bytes{4, 'a', 0xC3, 'b', 0xFF};
  EXPECT_EQ(BinaryStreamReader(bytes).ReadShortString(), "a\uFFFDb\uFFFD");
}

TEST(data_streams, NumbersInsideByteArrays) {
  Bytes bytes(3);
  BinUtil::SetShortBe(bytes, 1, 0x12345);
  EXPECT_EQ(bytes, (Bytes{0, 0x23, 0x45}));
  EXPECT_EQ(BinUtil::GetShortBe(bytes, 1), 0x2345);
  EXPECT_THROW(BinUtil::SetIntBe(bytes, 0, 1), std::out_of_range);
}
