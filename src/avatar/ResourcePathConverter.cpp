#include "avatar/ResourcePathConverter.h"

#include <charconv>

namespace {

// Where a number's digits lie in an id.
constexpr int64_t sexAt = 100'000, jobAt = 1'000'000, siteAt = 100'000'000, colorAt = 10'000'000'000;

constexpr std::string_view sexes[] = {"?", "m", "f", "c"};
constexpr std::string_view jobs[] = {"cm", "wr", "mg", "ra", "ac", "ro", "cr", "bo", "smo"};
constexpr std::string_view weapons[] = {"????", "nf_r", "sw_r", "sw_b", "cb_r", "ax_r", "gn_r", "bw_b", "rd_b",
                                        "bw_r", "sh_r", "gn_b", "kl_r", "sp_b", "sp_r", "rd_r", "mg_r"};

/// Which pieces of the name tell what, and the path: {0} is the sex, {1} the class, {2} the number, {3} the weapon,
/// {4} the colour.
struct Site {
  std::string_view suffix;
  int number, job;
  const char* path;
};
constexpr Site sites[] = {
    {"_face", 1, -1, "avatar/{0}/{0}_{2:03}_face/{0}_{2:03}_face"},
    {"_hair", 1, -1, "avatar/{0}/{0}_{2:03}_hair/{0}_{2:03}_hair"},
    {"_tops", 3, 2, "avatar/{0}/{0}_{1}_{2:04}{4}/{0}_tp_{1}_{2:04}_tops{4}"},
    {"_bottoms", 3, 2, "avatar/{0}/{0}_{1}_{2:04}{4}/{0}_bt_{1}_{2:04}_bottoms{4}"},
    {"", 2, -1, "avatar/weapon/{3}_{2:04}{4}/{3}_{2:04}{4}"},
    {"_cap1", 2, -1, "avatar/{0}/{0}_cp_{2:04}_cap1{4}/{0}_cp_{2:04}_cap1{4}"},
    {"_cap2", 2, -1, "avatar/{0}/{0}_cp_{2:04}_cap2{4}/{0}_cp_{2:04}_cap2{4}"},
    {"_cap", 2, -1, "avatar/c/c_cp_{2:04}_cap{4}/c_cp_{2:04}_cap{4}"},
    {"_acc", 2, -1, "avatar/c/c_ac_{2:04}_acc{4}/c_ac_{2:04}_acc{4}"},
    {"_ctb", 3, -1, "avatar/{0}/{0}_cm_{2:04}{4}/{0}_m1_cm_{2:04}_ctb{4}"},
    {"_ct", 3, -1, "avatar/{0}/{0}_cm_{2:04}{4}/{0}_m2_cm_{2:04}_ct{4}"},
    {"_tb", 3, -1, "avatar/{0}/{0}_cm_{2:04}{4}/{0}_m3_cm_{2:04}_tb{4}"},
    {"_skin", 2, -1, "avatar/c/c_ac_{2:04}_skin{4}/c_ac_{2:04}_skin{4}"},
};
constexpr const Site& weaponSite = sites[4];

/// -1 for one that isn't in the table.
int64_t PlaceOf(std::string_view symbol, std::span<const std::string_view> table) {
  auto found = std::ranges::find(table, symbol);
  return found == table.end() ? -1 : found - table.begin();
}

std::string_view SymbolAt(int64_t place, std::span<const std::string_view> table) {
  return place < static_cast<int64_t>(table.size()) ? table[static_cast<size_t>(place)] : std::string_view();
}

}  // namespace

int64_t ResourcePathConverter::PartIdFromName(std::string_view name) {
  std::vector<std::string_view> pieces;
  for (size_t start = 0; start <= name.size();) {
    size_t end = std::min(name.find('_', start), name.size());
    pieces.push_back(name.substr(start, end - start));
    start = end + 1;
  }
  int64_t color = 0;
  if (name.size() >= 2 && name[name.size() - 2] == '_') {
    color = name.back() - 'a' + 1;
    name.remove_suffix(2);
  }
  size_t last = name.rfind('_');
  if (last == name.npos) return 0;
  auto* site = std::ranges::find(sites, name.substr(last), &Site::suffix);
  if (site == std::end(sites)) site = &weaponSite;
  bool isWeapon = site == &weaponSite;
  auto piece = [&](int n) { return n < static_cast<int>(pieces.size()) ? pieces[static_cast<size_t>(n)] : ""; };

  int64_t number;
  std::string_view digits = piece(site->number);
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  if (error != std::errc() || end != digits.data() + digits.size() || (isWeapon && name.size() < 4)) return 0;
  int64_t kind = isWeapon ? PlaceOf(name.substr(0, 4), weapons) : site->job >= 0 ? PlaceOf(piece(site->job), jobs) : 0;
  int64_t sex = isWeapon ? 0 : PlaceOf(piece(0), sexes);
  return kind * jobAt + (site - sites + 1) * siteAt + color * colorAt + number + sex * sexAt;
}

std::string ResourcePathConverter::PartIdToPath(int64_t id) {
  int64_t place = id / siteAt % 100, color = id / colorAt % 10, kind = id / jobAt % 100;
  if (id < 0 || place < 1 || place > static_cast<int64_t>(std::size(sites))) return "";
  std::string ending = color ? fmt::format("_{}", static_cast<char>('a' + color - 1)) : "";
  return fmt::format(fmt::runtime(sites[place - 1].path), SymbolAt(id / sexAt % 10, sexes), SymbolAt(kind, jobs),
                     id % sexAt, SymbolAt(kind, weapons), ending);
}

std::string ResourcePathConverter::ConvertResourcePath(std::string_view basePath) {
  while (basePath.ends_with('/')) basePath.remove_suffix(1);
  int64_t id = PartIdFromName(basePath.substr(basePath.rfind('/') + 1));
  return id ? PartIdToPath(id) : "";
}
