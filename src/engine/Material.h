#pragma once
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Texture;

/// How a surface looks. What code changes by name is a property: its number comes from `Id`.
struct Material {
  Color color;
  std::shared_ptr<Texture> texture;
  bool lit = true;
  bool transparent = false;  ///< drawn after everything solid, from far to near
  bool bothSides = false;
  bool glows = false;  ///< adds its light to what lies behind
  std::string name, shader;
  std::set<std::string, std::less<>> keywords, passes;  ///< what is switched on, such as the pass "Silhouette"
  std::vector<std::pair<int32_t, Vector4>> properties;

  /// The same for a name in the whole run, never 0.
  static int32_t Id(std::string_view property);
  /// A colour that all materials share, such as that of the scene's shadows.
  static Color& Global(int32_t id);

  bool Has(int32_t id) const { return Find(id); }
  Color GetColor(int32_t id, Color missing = colors::white) const;
  float GetFloat(int32_t id, float missing = 0) const;
  Vector4 GetVector(int32_t id) const;
  void Set(int32_t id, Color value) { Set(id, Vector4{value.r, value.g, value.b, value.a}); }
  void Set(int32_t id, float value) { Set(id, Vector4{value}); }
  void Set(int32_t id, Vector4 value);
  /// How its picture is laid on: its scale and offset.
  Vector2 textureScale() const;
  Vector2 textureOffset() const;
  void textureScale(Vector2 value);
  void textureOffset(Vector2 value);

 private:
  const Vector4* Find(int32_t id) const;
};

}  // namespace engine
