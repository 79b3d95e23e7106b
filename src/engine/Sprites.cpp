#include "engine/Sprites.h"

#include <fstream>
#include <sstream>

#include "engine/Atlas.h"

namespace engine {
namespace {

/// A part of a picture, or all of it where it has no size.
struct Place {
  std::string picture;
  int x = 0, y = 0, width = 0, height = 0;
  float border = 0;
};
using Places = std::map<std::string, Place, std::less<>>;

/// A sheet is a picture beside a text with a line for each sprite: name, x, y, width, height, border.
void ReadSheet(Places& places, const std::string& sheet) {
  std::ifstream lines(fmt::format("assets/ui/{}.txt", sheet));
  if (!lines) LogError("the sprites of {} can't be read", sheet);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream in(line);
    std::string name;
    Place at{sheet};
    if (line.starts_with('#') || !(in >> name >> at.x >> at.y >> at.width >> at.height >> at.border)) continue;
    if (!places.emplace(name, at).second) LogError("two sprites are named \"{}\"", name);
  }
}

const Places& All() {
  static const Places all = [] {
    Places places{{"ground", {"ground"}}, {"castle", {"castle"}}, {"homeward", {"homeward"}}, {"chest", {"chest"}}};
    for (const char* sheet : {"frames", "icons", "items", "marks", "keys"}) ReadSheet(places, sheet);
    return places;
  }();
  return all;
}

/// Pictures are unpacked when the first of their sprites is wanted: all of them would hold the start up.
void Unpack(std::map<std::string, Sprite, std::less<>>& sprites, const std::string& picture) {
  auto bitmap = Bitmap::Load(fmt::format("assets/ui/{}.png", picture));
  if (!bitmap) LogError("the picture of the sprites of {} can't be read", picture);
  for (auto& [name, at] : All()) {
    if (at.picture != picture) continue;
    Bitmap part = !bitmap ? Bitmap() : at.width ? bitmap->Part(at.x, at.y, at.width, at.height) : *std::move(bitmap);
    Border border{at.border, at.border, at.border, at.border};
    sprites.try_emplace(name, std::move(part), border).first->second.name = name;
  }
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
  static std::map<std::string, Sprite, std::less<>> sprites;
  if (auto known = sprites.find(name); known != sprites.end()) return &known->second;
  if (auto place = All().find(name); place != All().end()) {
    Unpack(sprites, place->second.picture);
    return &sprites.find(name)->second;
  }
  static std::set<std::string, std::less<>> missed;
  if (missed.emplace(name).second) LogError("there is no sprite \"{}\"", name);
  return nullptr;
}

bool Sprites::Has(std::string_view name) { return All().contains(name); }

}  // namespace engine
