#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

#include "engine/Math.h"

namespace engine {

/// Pixels in memory: red, green, blue, alpha; rows from the top; colours not multiplied by alpha.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  Bitmap() = default;
  Bitmap(int width, int height, Color color = colors::clear);
  Color At(int x, int y) const;
  Bitmap Part(int x, int y, int width, int height) const;
  Bitmap Resized(int width, int height) const;

  /// Nothing when the bytes aren't a PNG file that can be read.
  static std::optional<Bitmap> FromPng(std::span<const uint8_t> file);
  static std::optional<Bitmap> Load(const std::filesystem::path& file);
  bool Save(const std::filesystem::path& file) const;
};

}  // namespace engine
