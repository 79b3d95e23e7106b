#pragma once
#include "engine/Packed.h"
#include "engine/SceneObject.h"

namespace engine {

/// The light that comes from all sides, in red, green and blue: how much more from +x, +y and +z, and how much from
/// everywhere. These are the first two bands of spherical harmonics.
using LightAround = std::array<Vector3, 4>;

/// The light that was measured all over a map. What moves there is lit by it.
class LightProbes {
 public:
  struct Probe {
    Vector3 place;
    LightAround light;
  };
  std::vector<Probe> probes;
  /// The nearer a probe, the more it counts. From the first call on, the probes stay as they are.
  LightAround At(Vector3 place) const;

  void Fields(Packed& p) { p(probes); }
  static constexpr std::string_view assetExtension = ".probes";

  /// Those of the scene, and the map to which they belong: it has its light already.
  static inline std::shared_ptr<const LightProbes> installed;
  static inline Ref<SceneObject> map;

 private:
  /// The last answer: a figure is drawn part by part, and each asks for the same place.
  mutable std::optional<Probe> last;
};

}  // namespace engine
