#include "engine/Material.h"

namespace engine {

int32_t Material::Id(std::string_view property) {
  static std::map<std::string, int32_t, std::less<>> ids;
  auto known = ids.find(property);
  if (known != ids.end()) return known->second;
  return ids[std::string(property)] = static_cast<int32_t>(ids.size()) + 1;
}

Color& Material::Global(int32_t id) {
  static std::map<int32_t, Color> values;
  return values[id];
}

const Vector4* Material::Find(int32_t id) const {
  auto found = std::ranges::find(properties, id, &std::pair<int32_t, Vector4>::first);
  return found == properties.end() ? nullptr : &found->second;
}

Color Material::GetColor(int32_t id, Color missing) const {
  auto* v = Find(id);
  return v ? Color{(*v)[0], (*v)[1], (*v)[2], (*v)[3]} : missing;
}
float Material::GetFloat(int32_t id, float missing) const {
  auto* v = Find(id);
  return v ? (*v)[0] : missing;
}
Vector4 Material::GetVector(int32_t id) const {
  auto* v = Find(id);
  return v ? *v : Vector4{};
}

void Material::Set(int32_t id, Vector4 value) {
  if (auto* known = const_cast<Vector4*>(Find(id))) {
    *known = value;
  } else {
    properties.emplace_back(id, value);
  }
}

namespace {
const int32_t baseMap = Material::Id("_BaseMap_ST");
Vector4 Laid(const Material& material) {
  return material.Has(baseMap) ? material.GetVector(baseMap) : Vector4{1, 1, 0, 0};
}
}  // namespace

Vector2 Material::textureScale() const { return {Laid(*this)[0], Laid(*this)[1]}; }
Vector2 Material::textureOffset() const { return {Laid(*this)[2], Laid(*this)[3]}; }
void Material::textureScale(Vector2 value) { Set(baseMap, Vector4{value.x, value.y, Laid(*this)[2], Laid(*this)[3]}); }
void Material::textureOffset(Vector2 value) { Set(baseMap, Vector4{Laid(*this)[0], Laid(*this)[1], value.x, value.y}); }

}  // namespace engine
