#include "engine/File.h"
#include "engine/PictureFile.h"

namespace {

TEST(engine_pictures, JpegFilesAreReadAndBrokenOnesRefused) {
  auto bytes = ReadFile("tests/engine/red.jpg").value();
  auto picture = ReadPicture(bytes);
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->width, 16);
  Color color = picture->At(8, 8);
  EXPECT_NEAR(color.r, 200 / 255.f, 0.02);
  EXPECT_NEAR(color.g, 60 / 255.f, 0.02);
  EXPECT_EQ(color.a, 1);
  EXPECT_EQ(ReadPicture(ToPng(*picture)).value().pixels, picture->pixels);
  bytes.resize(bytes.size() / 2);
  EXPECT_FALSE(ReadPicture(bytes));
  EXPECT_FALSE(ReadPicture({}));
}

}  // namespace
