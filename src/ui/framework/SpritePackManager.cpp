#include "ui/framework/SpritePackManager.h"

#include <fstream>
#include <sstream>

#include "engine/Names.h"

namespace {

using Type = SpritePackManager::AtlasType;

struct Setting {
  const char* atlasPath;
  bool external = false;
};
constexpr Setting settings[] = {
    {"UGUI/Sprites/ItemIcon", true},
    {"UGUI/Sprites/SkillIcon", true},
    {"SpriteAtlas/Common"},
    {"SpriteAtlas/Icon"},
    {"images/AvatarRanking"},
    {"SpriteAtlas/D"},
    {"images/Tutorial"},
    {"SpriteAtlas/CharacterEdit"},
    {"images/GuildEmblem"},
    {"SpriteAtlas/Loading"},
    {"images/ImagesPerLanguage"},
    {"images/MenuIcon"},
    {"SpriteAtlas/MainUI"},
    {"UGUI/Sprites/PictorialBook", true},
    {"images/PaidShop"},
    {"images/Arena"},
    {"images/ControllerIcon"},
    {"UGUI/Sprites/GameEvent", true},
};
static_assert(hasRowForEach<SpritePackManager::AtlasType, std::size(settings)>);
const Setting& SettingOf(Type type) { return settings[static_cast<size_t>(type)]; }

/// Many sprites ship under other names, and some in another colour. A line has the name, with its pack where others use
/// the same one, the sprite, and its colour.
struct Alias {
  std::string sprite;
  Color tint;
};
const std::map<std::string, Alias>& Aliases() {
  static const auto aliases = [] {
    std::map<std::string, Alias> all;
    std::ifstream lines("assets/ui/names.txt");
    for (std::string line; std::getline(lines, line);) {
      std::istringstream in(line);
      std::string name, sprite, tint;
      if (!line.starts_with('#') && in >> name >> sprite) {
        in >> tint;
        all[name] = {sprite, Color::FromHtml(tint).value_or(colors::white)};
      }
    }
    return all;
  }();
  return aliases;
}

SpritePackManager::SpritePtr Tinted(const Alias& alias, const std::string& name) {
  const Sprite* original = Sprites::Find(alias.sprite);
  if (!original) return nullptr;
  Bitmap picture = original->bitmap();
  std::array<float, 4> factors{alias.tint.r, alias.tint.g, alias.tint.b, alias.tint.a};
  for (size_t i = 0; i < picture.pixels.size(); ++i) {
    picture.pixels[i] = static_cast<uint8_t>(static_cast<float>(picture.pixels[i]) * factors[i % 4]);
  }
  auto sprite = std::make_shared<Sprite>(std::move(picture), original->border(), original->size());
  sprite->name = name;
  return sprite;
}

/// A picture file of its own, or one of the sheets that all screens share.
SpritePackManager::SpritePtr BuiltIn(const std::string& path, const std::string& name) {
  static std::map<std::string, SpritePackManager::SpritePtr> sprites;
  auto [known, fresh] = sprites.try_emplace(path + "/" + name);
  if (!fresh) return known->second;
  auto alias = Aliases().find(path.substr(path.rfind('/') + 1) + "/" + name);
  if (alias == Aliases().end()) alias = Aliases().find(name);
  if (auto picture = Bitmap::Load(fmt::format("assets/ui/{}/{}.png", path, name))) {
    auto sprite = std::make_shared<Sprite>(std::move(*picture));
    sprite->name = name;
    known->second = sprite;
  } else if (alias != Aliases().end()) {
    known->second = Tinted(alias->second, name);
  } else if (Sprites::Has(name)) {
    known->second = SpritePackManager::SpritePtr(std::shared_ptr<void>(), Sprites::Find(name));
  }
  return known->second;
}

}  // namespace

SpritePackManager::SpritePtr SpritePackManager::GetSprite(AtlasType type, const std::string& spriteName) {
  if (spriteName.empty()) return nullptr;
  auto pack = loadedAtlas.find(type);
  SpritePtr sprite = pack == loadedAtlas.end() ? nullptr : pack->second->LoadSprite(spriteName);
  if (!sprite) sprite = BuiltIn(SettingOf(type).atlasPath, spriteName);
  static std::set<std::string> missed;
  if (!sprite && missed.insert(spriteName).second) {
    LogError("there is no sprite \"{}\" in {}", spriteName, SettingOf(type).atlasPath);
  }
  return sprite;
}

bool SpritePackManager::GetSprite(Image* image, AtlasType type, const std::string& spriteName) {
  SpritePtr sprite = GetSprite(type, spriteName);
  if (sprite && image) image->sprite(sprite);
  return sprite != nullptr;
}

bool SpritePackManager::ShowSprite(Image* image, AtlasType type, const std::string& spriteName) {
  bool exists = GetSprite(image, type, spriteName);
  if (image) image->enabled(exists);
  return exists;
}

bool SpritePackManager::SetRankIcon(Image* image, int32_t rank) {
  if (!image) return false;
  SpritePtr sprite = rank > 0 ? GetSprite(AtlasType::D, fmt::format("RankIcon{}", rank)) : nullptr;
  image->sprite(sprite);
  image->enabled(sprite != nullptr);
  return image->enabled();
}

void SpritePackManager::RequestSprite(const Object* owner, Function<void(SpritePtr)> onFinished, AtlasType type,
                                      std::string spriteName) {
  if (!SettingOf(type).external || loadedAtlas.contains(type)) return onFinished(GetSprite(type, spriteName));
  reserveQueueList.push_back({type, std::move(spriteName), owner, std::move(onFinished)});
}

void SpritePackManager::CancelRequestSprite(const Object* owner, AtlasType type) {
  Life gone(owner);
  std::erase_if(reserveQueueList, [&](const Request& request) {
    return request.type == type && request.owner.slot == gone.slot && request.owner.generation == gone.generation;
  });
}

void SpritePackManager::OnUpdate() {
  if (loading) return;
  std::erase_if(reserveQueueList, [](const Request& request) { return !request.owner.alive(); });
  if (!reserveQueueList.empty()) loading = StartTask(Load(reserveQueueList.front().type));
}

Task SpritePackManager::Load(AtlasType type) {
  auto* bundles = ResourceBundleManager::instance();
  if (auto pack = co_await bundles->LoadUnmanagedResourceBundleStart(SettingOf(type).atlasPath))
    loadedAtlas[type] = pack;
  std::vector<Request> answered;  // apart, since a callback may ask for more
  std::erase_if(reserveQueueList, [&](Request& request) {
    if (request.type != type) return false;
    answered.push_back(std::move(request));
    return true;
  });
  for (auto& request : answered) {
    if (request.owner.alive()) request.onFinished(GetSprite(type, request.spriteName));
  }
}

Task SpritePackManager::LoadSpritePack(std::vector<AtlasType> types) {
  auto left = std::make_shared<size_t>(types.size());
  for (AtlasType type : types) {  // also those that are there: new data may have brought new pictures
    reserveQueueList.push_back({type, "", this, [left](SpritePtr) { --*left; }});
  }
  co_await Until([left] { return *left == 0; });
}
