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
  GLint screen, place, bones, boneCount, swell, channels, laid, picture, mirror, textured, lit, tint, toSun, sun,
      around, shadow, rim, eye, cut, fog, fogRange, clip, flat, manner, shades, sunView, shaded, time, holes, wall,
      before, environment, shine;
};

}  // namespace engine
