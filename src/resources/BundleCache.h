#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// Downloaded bundles on disk, so that each version is downloaded once. Those that weren't used for two weeks go, and
/// the oldest ones when there are too many.
class BundleCache {
 public:
  static std::optional<std::vector<uint8_t>> Find(const std::string& path, uint32_t version);
  static bool Has(const std::string& path, uint32_t version) { return exists(File(path, version)); }
  /// Older versions go.
  static void Store(const std::string& path, uint32_t version, const std::vector<uint8_t>& bytes);
  static void Clear(const std::string& path);
  static void ClearAll();
  static void Tidy();

 private:
  static constexpr auto longestUnused = std::chrono::hours(24 * 14);
  static constexpr uintmax_t largestSize = 1ull << 30;
  static std::filesystem::path Folder();
  static std::filesystem::path File(const std::string& path, uint32_t version);
};
