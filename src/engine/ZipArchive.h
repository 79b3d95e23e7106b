#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Reads the files in a zip archive by name. What is no archive holds no files.
class ZipArchive {
 public:
  explicit ZipArchive(std::vector<uint8_t> bytes);
  explicit ZipArchive(const std::filesystem::path& file);
  ~ZipArchive();

  std::vector<std::string> names() const;
  bool Has(std::string_view name) const { return places.contains(name); }
  /// The file's bytes; nothing when it is missing or damaged.
  std::optional<std::vector<uint8_t>> Read(std::string_view name);

 private:
  struct Archive;
  std::unique_ptr<Archive> archive;
  std::map<std::string, std::pair<uint64_t, uint64_t>, std::less<>> places;
};

/// The checksum that zip archives use.
uint32_t Crc32(std::span<const uint8_t> bytes);

/// Makes a zip archive in memory.
class ZipWriter {
 public:
  ZipWriter();
  ~ZipWriter();
  void Add(const std::string& name, std::span<const uint8_t> bytes);
  void Add(const std::string& name, std::string_view text);
  std::vector<uint8_t> Finish();

 private:
  struct Archive;
  std::unique_ptr<Archive> archive;
};

}  // namespace engine
