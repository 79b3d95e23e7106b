#pragma once
#include "engine/LightProbes.h"
#include "engine/Mesh.h"
#include "engine/Shader.h"

namespace engine {

/// The one program that draws all surfaces of the 3D world. Only renderers use it, but for its surroundings.
struct SurfaceProgram : Shader {
  /// What shining things reflect: the sky in its middle, the ground at its edge.
  static inline std::shared_ptr<Texture> surround;
  static const SurfaceProgram& Get();
  /// Where the mesh stands; it doesn't follow bones.
  void Place(const Matrix& place) const;
  /// At most `Mesh::boneLimit`, each as the three rows of its matrix.
  void Bones(std::span<const Vector4> rows) const;

  void Begin(const Camera& camera) const;
  /// Only how far things are from the sun; `view` is what it shines on.
  void BeginShadows(const Matrix& view) const;
  void Take(const Material& material) const;
  /// In place of the scene's own, until the next material.
  void Light(const LightAround& light) const;
  /// The next one becomes a mesh where it hides what is to be seen.
  void Opens(bool value) const;
  /// One colour for everything, as wide as it is and a little more. Below 0 only its edges are seen.
  void Flat(std::optional<Color> color, float swell = 0) const;
  /// A part of a mesh, or the whole; with a line around it where there is to be one.
  void Draw(Mesh& mesh, const Mesh::Part* part = nullptr) const;
  static inline Color line = colors::clear;

 private:
  SurfaceProgram();
  const GLint bones = (*this)["bones"];
  Uniform<std::array<float, 16>> screen{*this, "screen"}, place{*this, "place"}, sunView{*this, "sunView"};
  Uniform<LightAround> around{*this, "around"};
  Uniform<std::array<Color, 4>> channels{*this, "channels"};
  Uniform<Color> tint{*this, "tint"}, rim{*this, "rim"}, fog{*this, "fog"}, flatColor{*this, "flatColor"},
      hole{*this, "hole"}, foeHole{*this, "foeHole"};
  Uniform<Vector4> clip{*this, "clip"}, laid{*this, "laid"};
  Uniform<Vector3> toSun{*this, "toSun"}, sun{*this, "sun"}, shadow{*this, "shadow"}, eye{*this, "eye"};
  Uniform<Vector2> fogRange{*this, "fogRange"};
  Uniform<float> swell{*this, "swell"}, cut{*this, "cut"}, shaded{*this, "shaded"}, time{*this, "time"},
      shine{*this, "shine"};
  Uniform<int> boneCount{*this, "boneCount"}, mirror{*this, "mirror"}, textured{*this, "textured"}, lit{*this, "lit"},
      manner{*this, "manner"}, wall{*this, "wall"}, before{*this, "before"}, shades{*this, "shades"},
      surroundings{*this, "surround"};
};

}  // namespace engine
