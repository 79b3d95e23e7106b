#pragma once
#include <memory>
#include <string_view>

#include "engine/Math.h"

namespace engine {

class RenderTexture;
class Texture;

/// Draws pictures over the whole target through a shader of its own: `uniform sampler2D _MainTex; in vec2 uv;`.
class ScreenShader {
 public:
  /// assets/<path>.glsl; null when there is none that works here.
  static std::shared_ptr<ScreenShader> Load(std::string_view path);

  void Set(const char* uniform, float value) { Set(uniform, Vector4{value}, 1); }
  void Set(const char* uniform, Vector2 value) { Set(uniform, {value.x, value.y}, 2); }
  void Set(const char* uniform, Vector4 value) { Set(uniform, value, 4); }
  /// One besides the picture.
  void Set(const char* uniform, const Texture& texture);
  void Draw(const Texture& picture);
  /// The same into another picture.
  void Draw(const Texture& picture, const RenderTexture& target);

  /// What was drawn so far into the current target, which has this size.
  static std::shared_ptr<RenderTexture> Grab(Vector2 pixels);

 private:
  void Set(const char* uniform, Vector4 value, int count);
  struct Program;
  std::shared_ptr<Program> program;
};

}  // namespace engine
