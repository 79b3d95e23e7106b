#include <fstream>
#include <ranges>

namespace {

/// From the lowest to the highest. A `.cpp` file may include any of them, a header only its own and those before.
constexpr std::string_view folders[] = {
    "engine/",   "types/",         "core/",         "data/",        "data/tables/",      "settings/",
    "net/",      "api/",           "resources/",    "ui/",          "ui/widgets/",       "platform/",
    "app/",      "field/",         "skills/",       "avatar/",      "settings/screens/", "hud/",
    "items/",    "items/screens/", "equipment/",    "improvement/", "social/",           "shop/",
    "progress/", "rooms/",         "battleroyale/", "tutorial/",    "net/session/",
};

/// Where the file's folder stands among them; the inner ones come later.
ptrdiff_t LayerOf(std::string_view path) {
  auto own = std::ranges::find_if(std::views::reverse(folders), [=](auto folder) { return path.starts_with(folder); });
  return std::rend(folders) - own;
}

}  // namespace

TEST(sources, HeadersIncludeOnlyLowerFolders) {
  for (auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (file.path().extension() != ".h" || file.path().filename() == "pch.h") continue;
    std::string path = file.path().lexically_relative("src");
    EXPECT_GT(LayerOf(path), 0) << path << ": its folder has no place in the order";
    std::ifstream text(file.path());
    for (std::string line; std::getline(text, line);) {
      if (!line.starts_with("#include \"")) continue;
      std::string included = line.substr(10, line.rfind('"') - 10);
      EXPECT_LE(LayerOf(included), LayerOf(path)) << path << " includes " << included;
    }
  }
}
