#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Finds the bundle of an avatar part by its file's name, which tells its kind, for whom it is, its number and its
/// colour: "f_bt_mg_0021_bottoms_a".
class ResourcePathConverter {
 public:
  /// Empty for what is no part.
  static std::string ConvertResourcePath(std::string_view basePath);
  /// All that a name tells in one number; 0 for what is no part.
  static int64_t PartIdFromName(std::string_view name);
  static std::string PartIdToPath(int64_t id);
};
