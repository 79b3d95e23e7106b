#include "engine/Crypto.h"
#include "engine/ZipArchive.h"

namespace {

TEST(engine_archives, FilesComeBackByName) {
  ZipWriter writer;
  writer.Add("empty", "");
  writer.Add("data/Items.bytes", std::string(100'000, 'x'));
  std::vector<uint8_t> bytes = writer.Finish();
  EXPECT_LT(bytes.size(), 1000u);
  ZipArchive archive(bytes);
  EXPECT_EQ(archive.names(), (std::vector<std::string>{"data/Items.bytes", "empty"}));
  EXPECT_EQ(archive.Read("data/Items.bytes"), std::vector<uint8_t>(100'000, 'x'));
  EXPECT_EQ(archive.Read("empty"), std::vector<uint8_t>());
  EXPECT_EQ(archive.Read("items"), std::nullopt);
}

TEST(engine_archives, DamagedArchivesGiveNothing) {
  ZipWriter writer;
  writer.Add("file", "the content of this file");
  std::vector<uint8_t> bytes = writer.Finish();
  // Whatever byte is wrong, a file is whole or missing.
  for (size_t i = 0; i < bytes.size(); ++i) {
    auto damaged = bytes;
    damaged[i] ^= 0xff;
    ZipArchive archive(damaged);
    auto file = archive.Read("file");
    if (file) EXPECT_EQ(std::string(file->begin(), file->end()), "the content of this file") << i;
  }
  EXPECT_TRUE(ZipArchive(std::vector<uint8_t>()).names().empty());
  EXPECT_TRUE(ZipArchive(std::filesystem::path("no such file")).names().empty());
}

TEST(engine_archives, DigestsAndCiphersFollowTheirStandards) {
  EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  for (auto [plain, base64] : {std::pair{"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}}) {
    EXPECT_EQ(ToBase64(plain), base64);
    EXPECT_EQ(FromBase64(base64), plain);
  }
  for (auto wrong : {"YWJ", "YW=J", "Y===", "====", "YWJ!"}) EXPECT_EQ(FromBase64(wrong), std::nullopt) << wrong;

  std::string key = "\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c";
  std::string block = "\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a";
  EXPECT_EQ(ToBase64(Aes{key, "", Aes::Padding::Zeros}.Encrypt(block)), "Otd7tA16NmConsrzJGbvlw==");
  for (auto padding : {Aes::Padding::Zeros, Aes::Padding::Standard}) {
    for (const std::string& start : {std::string(), key}) {
      Aes aes{key, start, padding};
      for (size_t size : {0, 1, 16, 17}) {
        std::string text(size, 'x'), secret = aes.Encrypt(text);
        EXPECT_EQ(secret.size(), (size + (padding == Aes::Padding::Zeros ? 15 : 16)) / 16 * 16);
        EXPECT_EQ(aes.Decrypt(secret), text);
      }
    }
  }
  EXPECT_EQ(Aes{key}.Decrypt("no whole block"), std::nullopt);
}

}  // namespace
