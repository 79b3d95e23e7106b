#pragma once
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Material.h"
#include "engine/Math.h"
#include "engine/Texture.h"

namespace engine {

class Camera;
class Packed;

struct Bounds {
  Vector3 center, size;
  /// The smallest one around these points.
  static Bounds Of(std::span<const Vector3> points);
  Bounds In(const Matrix& space) const;
};
constexpr Bounds nowhere{{0, -1e9f, 0}, {}};  ///< no camera sees it

/// Triangles, clockwise when seen from outside. Change `vertices` or `triangles`, then call `Changed`.
class Mesh {
 public:
  struct Vertex {
    Vector3 position, normal;
    Vector2 uv;  ///< y up
    Color color;
    float channel = 0;  ///< 1 to 4: its colour is mixed with "_ColorA" to "_ColorD" of the material
  };
  /// Which bones move a vertex, and how much: the weights add up to 255.
  struct Skin {
    std::array<uint8_t, 4> bones{}, weights{255, 0, 0, 0};
  };
  /// Some of the triangles, for one material each.
  struct Part {
    uint32_t start = 0, count = 0;
    uint32_t firstBone = 0, boneCount = 0;  ///< the skin's bones count from here
  };
  Mesh() = default;
  ~Mesh();
  Mesh(const Mesh&) = delete;

  std::string name;
  std::vector<Vertex> vertices;
  std::vector<uint32_t> triangles;
  std::vector<Part> parts;        ///< empty: one material for all
  std::vector<Skin> skin;         ///< one for each vertex, empty for what doesn't bend
  std::vector<Matrix> bindPoses;  ///< from the mesh's space into that of each bone
  void Changed() { sent = false, box.reset(); }
  void ComputeNormals();
  const Bounds& bounds() const;
  /// At most this many bones in a part.
  static constexpr size_t boneLimit = 64;
  /// Adds another mesh's triangles as parts of their own. Its bones come after those that are here.
  void Append(const Mesh& other);

  void Fields(Packed& p);
  static constexpr std::string_view assetExtension = ".mesh";

  static std::shared_ptr<Mesh> Box(Vector3 size = {1, 1, 1});
  static std::shared_ptr<Mesh> Plane(Vector2 size = {1, 1});  ///< lies flat and looks up
  static std::shared_ptr<Mesh> Ball(float radius = 0.5f, int slices = 24);

  /// All of it, or one part; only the engine's drawing calls this.
  void Draw(const Part* part = nullptr);

 private:
  void Send();
  void AddSquare(Vector3 center, Vector3 right, Vector3 up, Vector3 size);
  mutable std::optional<Bounds> box;
  bool sent = false;
  uint32_t array = 0, buffers[3] = {};
};

/// Shows something at its object's place. Materials are shared until code asks for its own.
class Renderer : public Component {
 public:
  std::vector<std::shared_ptr<Material>> sharedMaterials;
  /// This renderer's own copies, made when they are first asked for; their names end in " (Instance)".
  const std::vector<std::shared_ptr<Material>>& materials();
  /// The first of its own ones; made when there is none.
  Material& material();
  void material(Material value) { material() = std::move(value); }

  int sortingOrder = 0;  ///< among transparent things, higher ones lie above
  uint32_t renderingLayers = 1;
  /// A camera saw it in this frame or the one before.
  bool isVisible() const { return frameClock.frame <= seen + 1; }
  virtual Bounds bounds() const = 0;  ///< in the world

  /// All that this camera shows.
  static void DrawAll(const Camera& camera);
  static inline int drawn = 0;                  ///< how many the last camera showed
  static inline Vector4 clipPlane{0, 0, 0, 1};  ///< what lies below it isn't drawn
  static inline Rect neededPart{0, 0, 1, 1};    ///< of the picture; nothing else is drawn
  /// What the sun casts around this camera; drawn before the camera's own picture.
  static void DrawShadows(const Camera& camera);
  /// How far there are shadows. Surfaces with the keyword "SHADOW" aren't drawn further away.
  static inline float shadowDistance = 60;
  /// Before a camera draws: time to draw what it sees in mirrors.
  static inline Event<const Camera&> prepared;

  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  /// With the material set up: the triangles that belong to it.
  virtual void Draw(const Camera& camera, size_t material) = 0;

 private:
  friend struct ScenePicture;
  uint64_t seen = 0;
  size_t ownMaterials = 0;
};

class MeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;
  Bounds bounds() const override;
  void Widgets(Template& t) override;

 protected:
  void Draw(const Camera& camera, size_t material) override;
};

/// A mesh that follows bones.
class SkinnedMeshRenderer : public Renderer {
 public:
  std::shared_ptr<Mesh> mesh;
  std::vector<Ref<SceneObject>> bones;  ///< one for each bind pose; missing ones stand where this object stands
  std::optional<Bounds> localBounds;    ///< around this object, whatever the pose
  Bounds bounds() const override;
  /// The mesh as it stands now and as large, for an object with this place and turn.
  std::shared_ptr<Mesh> Bake() const;
  void Widgets(Template& t) override;

 protected:
  void Draw(const Camera& camera, size_t material) override;

 private:
  Matrix BonePose(size_t bone) const;
};

/// The light that falls on every mesh, and the air between it and the camera.
struct Daylight {
  Vector3 direction{-0.4f, -0.8f, 0.45f};
  Color sun{0.72f, 0.69f, 0.62f}, ambient{0.46f, 0.49f, 0.53f};
  bool fog = false;
  Color fogColor{0.5f, 0.5f, 0.5f};
  float fogStart = 0, fogEnd = 300;
};
inline Daylight sceneLight;

}  // namespace engine
