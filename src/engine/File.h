#pragma once
#include <filesystem>
#include <fstream>
#include <optional>
#include <vector>

namespace engine {

/// All of a file at once, or nothing when there is none.
inline std::optional<std::vector<uint8_t>> ReadFile(const std::filesystem::path& path) {
  std::error_code missing;
  auto size = std::filesystem::file_size(path, missing);
  std::ifstream file(path, std::ios::binary);
  if (missing || !file) return {};
  std::vector<uint8_t> bytes(size);
  file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(size));
  bytes.resize(static_cast<size_t>(file.gcount()));
  return bytes;
}

/// The same as a text, which is empty when there is no file.
inline std::string ReadText(const std::filesystem::path& path) {
  auto bytes = ReadFile(path).value_or(std::vector<uint8_t>());
  return {bytes.begin(), bytes.end()};
}

}  // namespace engine
