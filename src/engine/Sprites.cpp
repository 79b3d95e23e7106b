#include "engine/Sprites.h"

#include <fstream>
#include <sstream>

#include "engine/Atlas.h"

namespace engine {
namespace {

using Shelf = std::map<std::string, Sprite, std::less<>>;

void Keep(Shelf& shelf, const std::string& name, Bitmap bitmap, float border = 0) {
  auto [place, added] = shelf.try_emplace(name, std::move(bitmap), Border{border, border, border, border});
  if (!added) return LogError("two sprites are named \"{}\"", name);
  place->second.name = name;
}

/// A sheet is a picture beside a text with a line for each sprite: name, x, y, width, height, border.
void LoadSheet(Shelf& shelf, const std::string& path) {
  auto picture = Bitmap::Load(path + ".png");
  std::ifstream lines(path + ".txt");
  if (!picture || !lines) return LogError("the sprites of {} can't be read", path);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream in(line);
    std::string name;
    int x, y, width, height;
    float border;
    if (!line.starts_with('#') && in >> name >> x >> y >> width >> height >> border) {
      Keep(shelf, name, picture->Part(x, y, width, height), border);
    }
  }
}

Shelf& All() {
  static Shelf all = [] {
    Shelf shelf;
    for (const char* sheet : {"frames", "icons", "items", "marks", "keys"})
      LoadSheet(shelf, std::string("assets/ui/") + sheet);
    for (const char* picture : {"ground", "castle", "chest"})
      Keep(shelf, picture, Bitmap::Load(fmt::format("assets/ui/{}.png", picture)).value_or(Bitmap()));
    return shelf;
  }();
  return all;
}

}  // namespace

Sprite::Sprite(Bitmap bitmap, Border border, Vector2 size) : pixels(std::move(bitmap)), edges(border), extent(size) {
  if (pixels.pixels.empty()) pixels = Bitmap(1, 1);
  if (extent == Vector2{}) extent = {float(pixels.width), float(pixels.height)};
  constexpr float most = Atlas::side - 2;  // there is a margin around it
  float shrink = most / std::max(pixels.width, pixels.height);
  if (shrink < 1) pixels = pixels.Resized(std::max(1.f, pixels.width * shrink), std::max(1.f, pixels.height * shrink));
}

Sprite* Sprites::Find(std::string_view name) {
  auto found = All().find(name);
  if (found != All().end()) return &found->second;
  static std::set<std::string, std::less<>> missed;
  if (missed.emplace(name).second) LogError("there is no sprite \"{}\"", name);
  return nullptr;
}

bool Sprites::Has(std::string_view name) { return All().contains(name); }

}  // namespace engine
