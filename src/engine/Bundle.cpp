#include "engine/Bundle.h"
#pragma clang diagnostic ignored "-Wunused-parameter"
#include "engine/Sound.h"
#include "engine/ZipArchive.h"

namespace engine {
auto Bundle::FromBytes(std::vector<uint8_t> file) -> std::shared_ptr<Bundle> {
  NotBuilt("Bundle::FromBytes");
  return {};
}
auto Bundle::names() const -> std::vector<std::string> {
  NotBuilt("Bundle::names");
  return {};
}
auto Bundle::Contains(std::string_view name) const -> bool {
  NotBuilt("Bundle::Contains");
  return {};
}
auto Bundle::LoadAny(std::string_view name) -> Asset {
  NotBuilt("Bundle::LoadAny");
  return {};
}
auto Bundle::Unload() -> void { NotBuilt("Bundle::Unload"); }
Bundle::Bundle() {}
auto Bundle::Register(std::string name, const ComponentType& type) -> void { NotBuilt("Bundle::Register"); }
auto Bundle::RegisterValue(const ValueType* type, Function<bool(void*, std::string_view)> read) -> void {
  NotBuilt("Bundle::RegisterValue");
}
auto Bundle::Read(std::string_view name, std::string_view extension) -> std::optional<std::vector<uint8_t>> {
  NotBuilt("Bundle::Read");
  return {};
}
auto Bundle::Known(std::string_view name, const std::type_info& type) const -> Asset {
  NotBuilt("Bundle::Known");
  return {};
}
auto Bundle::Keep(std::string_view name, const std::type_info& type, Asset asset) -> void { NotBuilt("Bundle::Keep"); }
auto Bundle::Make(std::string_view name, SceneObject*) -> std::shared_ptr<SceneObject> {
  NotBuilt("Bundle::Make");
  return {};
}
auto Bundle::Make(std::string_view name, Texture*) -> std::shared_ptr<Texture> {
  NotBuilt("Bundle::Make");
  return {};
}
auto Bundle::Make(std::string_view name, Sprite*) -> std::shared_ptr<Sprite> {
  NotBuilt("Bundle::Make");
  return {};
}
auto Bundle::Make(std::string_view name, AudioClip*) -> std::shared_ptr<AudioClip> {
  NotBuilt("Bundle::Make");
  return {};
}
}  // namespace engine
