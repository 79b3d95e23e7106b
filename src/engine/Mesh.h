#pragma once
#include <memory>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Texture.h"

namespace engine {

class Camera;

/// Triangles, clockwise when seen from outside. Change `vertices` or `triangles`, then call `Changed`.
class Mesh {
 public:
  struct Vertex {
    Vector3 position, normal;
    Vector2 uv;  ///< y up
    Color color;
  };
  Mesh() = default;
  ~Mesh();
  Mesh(const Mesh&) = delete;

  std::vector<Vertex> vertices;
  std::vector<uint32_t> triangles;
  void Changed() { sent = false; }
  void ComputeNormals();

  static std::shared_ptr<Mesh> Box(Vector3 size = {1, 1, 1});
  static std::shared_ptr<Mesh> Plane(Vector2 size = {1, 1});  ///< lies flat and looks up
  static std::shared_ptr<Mesh> Ball(float radius = 0.5f, int slices = 24);

 private:
  friend class MeshRenderer;
  void Draw();
  void AddSquare(Vector3 center, Vector3 right, Vector3 up, Vector3 size);
  bool sent = false;
  uint32_t array = 0, buffers[2] = {};
};

struct Material {
  Color color;
  std::shared_ptr<Texture> texture;
  bool lit = true;
  bool transparent = false;  ///< drawn after everything solid, from far to near
  bool bothSides = false;
};

/// Shows a mesh at its object's place.
class MeshRenderer : public Component {
 public:
  std::shared_ptr<Mesh> mesh;
  Material material;
  /// All that this camera shows.
  static void DrawAll(const Camera& camera);
  void OnEnabled() override;
  void OnDisabled() override;
};

/// The light that falls on every mesh.
struct Daylight {
  Vector3 direction{-0.4f, -0.8f, 0.45f};
  Color sun{1, 0.96f, 0.88f}, ambient{0.42f, 0.47f, 0.52f};
};
inline Daylight daylight;

}  // namespace engine
