#include "ui/framework/SpritePackManager.h"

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
const Setting& SettingOf(Type type) { return settings[static_cast<size_t>(type)]; }

/// A picture file of its own, or one of the sheets that all screens share.
SpritePackManager::SpritePtr BuiltIn(const std::string& path, const std::string& name) {
  static std::map<std::string, SpritePackManager::SpritePtr> sprites;
  auto [known, fresh] = sprites.try_emplace(path + "/" + name);
  if (!fresh) return known->second;
  if (auto picture = Bitmap::Load(fmt::format("assets/ui/{}/{}.png", path, name))) {
    known->second = std::make_shared<Sprite>(std::move(*picture));
  } else if (Sprites::Has(name)) {
    known->second = SpritePackManager::SpritePtr(std::shared_ptr<void>(), Sprites::Find(name));
  }
  return known->second;
}

}  // namespace

SpritePackManager::SpritePtr SpritePackManager::GetSprite(AtlasType type, const std::string& spriteName) {
  if (spriteName.empty()) return nullptr;
  if (!SettingOf(type).external) return BuiltIn(SettingOf(type).atlasPath, spriteName);
  auto pack = loadedAtlas.find(type);
  return pack == loadedAtlas.end() ? nullptr : pack->second->LoadSprite(spriteName);
}

bool SpritePackManager::GetSprite(Image* image, AtlasType type, const std::string& spriteName) {
  SpritePtr sprite = GetSprite(type, spriteName);
  if (sprite && image) image->sprite(sprite);
  return sprite != nullptr;
}

bool SpritePackManager::SetRankIcon(Image* image, int32_t rank) {
  if (!image) return false;
  SpritePtr sprite = GetSprite(AtlasType::D, fmt::format("RankIcon{}", rank));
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
  for (AtlasType type : types)
    RequestSprite(
        this, [left](SpritePtr) { --*left; }, type, "");
  co_await Until([left] { return *left == 0; });
}
