#include "engine/Bitmap.h"

#include <png.h>

#include "engine/File.h"

namespace engine {

Bitmap::Bitmap(int width, int height, Color color) : width(width), height(height), pixels(size_t(width) * height * 4) {
  uint32_t bytes = color.bytes();
  if (!bytes) return;  // so it is already
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = bytes >> (24 - i % 4 * 8);
}

Color Bitmap::At(int x, int y) const {
  const uint8_t* p = &pixels[(size_t(y) * width + x) * 4];
  return Color{float(p[0]), float(p[1]), float(p[2]), float(p[3])} * (1 / 255.f);
}

Bitmap Bitmap::Part(int left, int top, int partWidth, int partHeight) const {
  if (left < 0 || top < 0 || left + partWidth > width || top + partHeight > height) {
    throw std::out_of_range("a part of an image must lie inside it");
  }
  Bitmap part(partWidth, partHeight);
  for (int y = 0; y < partHeight; ++y) {
    memcpy(&part.pixels[size_t(y) * partWidth * 4], &pixels[(size_t(top + y) * width + left) * 4], partWidth * 4);
  }
  return part;
}

/// Each new pixel is the average of those that it covers, weighted by their alpha.
Bitmap Bitmap::Resized(int newWidth, int newHeight) const {
  Bitmap resized(newWidth, newHeight);
  for (int y = 0; y < newHeight; ++y) {
    int top = int64_t(y) * height / newHeight, bottom = std::max<int>(top + 1, int64_t(y + 1) * height / newHeight);
    for (int x = 0; x < newWidth; ++x) {
      int left = int64_t(x) * width / newWidth, right = std::max<int>(left + 1, int64_t(x + 1) * width / newWidth);
      std::array<uint64_t, 4> sum{};
      for (int row = top; row < bottom; ++row) {
        for (int column = left; column < right; ++column) {
          const uint8_t* from = &pixels[(size_t(row) * width + column) * 4];
          for (int i = 0; i < 3; ++i) sum[i] += from[i] * from[3];
          sum[3] += from[3];
        }
      }
      uint8_t* to = &resized.pixels[(size_t(y) * newWidth + x) * 4];
      for (int i = 0; i < 3; ++i) to[i] = sum[3] ? sum[i] / sum[3] : 0;
      to[3] = sum[3] / ((bottom - top) * (right - left));
    }
  }
  return resized;
}

std::optional<Bitmap> Bitmap::FromPng(std::span<const uint8_t> file) {
  constexpr uint32_t largest = 8192;  // a small file may claim any size
  png_image png{.version = PNG_IMAGE_VERSION};
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return {};
  png.format = PNG_FORMAT_RGBA;
  std::optional<Bitmap> image;
  if (png.width <= largest && png.height <= largest) {
    image.emplace(png.width, png.height);
    if (!png_image_finish_read(&png, nullptr, image->pixels.data(), 0, nullptr)) image.reset();
  }
  png_image_free(&png);
  return image;
}

std::optional<Bitmap> Bitmap::Load(const std::filesystem::path& file) {
  auto bytes = ReadFile(file);
  return bytes ? FromPng(*bytes) : std::nullopt;
}

bool Bitmap::Save(const std::filesystem::path& file) const {
  png_image png{.version = PNG_IMAGE_VERSION, .width = uint32_t(width), .height = uint32_t(height)};
  png.format = PNG_FORMAT_RGBA;
  return png_image_write_to_file(&png, file.c_str(), 0, pixels.data(), 0, nullptr);
}

}  // namespace engine
