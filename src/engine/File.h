#pragma once
#include <filesystem>
#include <fstream>
#include <optional>
#include <span>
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

/// Writes these parts, one behind the other. What was there before goes only once they are complete; false when that
/// failed, as on a full disk.
template <class... Parts>
bool ReplaceFile(const std::filesystem::path& path, const Parts&... parts) {
  std::filesystem::path fresh = path;
  fresh += ".new";
  std::ofstream file(fresh, std::ios::binary);
  auto write = [&](auto bytes) { file.write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes)); };
  (write(std::as_bytes(std::span(parts))), ...);
  file.close();
  std::error_code error;
  if (file) std::filesystem::rename(fresh, path, error);
  if (file && !error) return true;
  std::filesystem::remove(fresh, error);
  return false;
}

}  // namespace engine
