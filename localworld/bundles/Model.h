#pragma once
#include "engine/Mesh.h"
#include "engine/Packed.h"

namespace localworld {

/// The bones of a figure. They stand unturned while it is being built.
struct Rig {
  struct Bone {
    std::string name, parent;  ///< parents come first
    Vector3 place;             ///< in the figure's space
    std::string swings = {};   ///< how it does, as an element of its object; empty for what only motions move
  };
  std::vector<Bone> bones;
  uint8_t operator[](std::string_view name) const;
  /// As the objects of a template, with or without those that swing.
  std::string Objects(bool swing, std::string_view parent = "") const;
  std::vector<Matrix> bindPoses() const;
};

/// One random number after the other, always the same ones.
inline uint32_t NextRandom(uint32_t& seed) { return seed = seed * 1664525 + 1013904223; }

/// Puts a mesh together from simple solids. What is set holds for the solids that follow.
class Builder {
 public:
  explicit Builder(const Rig* rig = nullptr) : rig(rig) {}

  Builder& Paint(Color color, int channel = 0) { return tone = color, slot = static_cast<float>(channel), *this; }
  Builder& Paint(const char* color, int channel = 0) { return Paint(*Color::FromHtml(color), channel); }
  /// Starts a part with a material of its own.
  Builder& Part(std::string material);
  Builder& Hang(std::string_view bone) { return hang = bone, holds = nullptr, *this; }
  /// The same for what bends: tells for each place which bones hold it, and how much.
  using Hold = engine::Function<engine::Mesh::Skin(Vector3)>;
  Builder& Hang(Hold hold) { return holds = std::move(hold), *this; }
  /// Bones that take over one after the other, each from a distance along a way on.
  Hold Chain(Vector3 way, std::vector<std::pair<float, std::string>> bones, float soft = 0.05f) const;
  /// Moves and turns what follows.
  Builder& At(Vector3 place, Vector3 turn = {}) {
    return frame = base * Matrix::Place(place, Quaternion::Euler(turn), {1, 1, 1}), *this;
  }
  /// The same for what moves and turns by itself.
  Builder& Stand(Vector3 place, float turn = 0) {
    return frame = base = Matrix::Place(place, Quaternion::Euler(0, turn, 0), {1, 1, 1}), *this;
  }
  /// Makes what follows larger or smaller, around a point that stays.
  Builder& Grow(float scale, Vector3 around) {
    return frame = Matrix::Place(around * (1 - scale), {}, {scale, scale, scale}), *this;
  }

  struct Ring {
    Vector3 center;
    Vector2 radius;              ///< across the way and up or forward
    std::string_view bone = {};  ///< else the one that is set
  };
  /// A tube through rings; both ends are closed. `up` is where its second radius points.
  Builder& Tube(const std::vector<Ring>& rings, Vector3 up = {0, 0, 1}, int sides = 10);
  Builder& Ball(Vector3 center, Vector3 radius, int slices = 10);
  Builder& Box(Vector3 center, Vector3 size);
  /// Flat, with one corner after the other, clockwise when seen from where it can be seen.
  Builder& Flat(const std::vector<Vector3>& corners, bool bothSides = false);
  /// One that lies on the ground, so far to each side.
  Builder& Square(float half, bool bothSides = false) {
    return Flat({{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}}, bothSides);
  }
  /// A net of corners that may bend as it likes.
  struct Point {
    Vector3 place, normal;
  };
  Builder& Sheet(int rows, int columns, const engine::Function<Point(float row, float column)>& at);
  Builder& Cone(Vector3 from, Vector3 to, float radius, int sides = 8, float end = 0);

  float Chance(float low, float high);

  std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
  std::vector<std::string> materials;
  /// Once it is packed: the bones that its mesh follows, by their names.
  const std::string& bones() const { return followed; }
  bool swings() const { return hasSwing; }

 private:
  uint32_t Corner(Vector3 place, Vector3 normal, std::string_view bone, Vector2 uv = {});
  void Triangle(uint32_t a, uint32_t b, uint32_t c) { mesh->triangles.insert(mesh->triangles.end(), {a, b, c}); }
  void Close();
  void KeepBones();
  friend class Package;
  const Rig* rig;
  Matrix base, frame;
  Color tone;
  float slot = 0;
  std::string hang = "Hips";
  Hold holds;
  uint32_t seed = 12345;
  std::string followed;
  bool hasSwing = false;
};

/// A bundle that is being written.
class Package {
 public:
  void Add(const std::string& name, Builder& model);
  template <class T>
  void Add(const std::string& name, T& asset) {
    Packed packed;
    asset.Fields(packed);
    Add(name + std::string(T::assetExtension), packed.written);
  }
  /// Under the name that it has already.
  template <class T>
  void Add(T& asset) {
    Add(asset.name, asset);
  }
  void Add(std::string file, std::vector<uint8_t> bytes) { files.emplace_back(std::move(file), std::move(bytes)); }
  void AddPicture(const std::string& name, const Bitmap& picture);
  void Template(const std::string& name, std::string_view xml);
  std::vector<uint8_t> Finish() const;

 private:
  std::vector<std::pair<std::string, std::vector<uint8_t>>> files;
};

}  // namespace localworld
