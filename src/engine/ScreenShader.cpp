/*
 * Draws a picture over the whole current target through a fragment shader read from the assets.
 * Load wraps and compiles the source and turns a failure into null. Values given to Set stay in
 * the program for later draws, and Draw binds the picture and issues a single triangle. Grab makes
 * such a picture from what the current target already holds.
 */
#include "engine/ScreenShader.h"

#include "engine/File.h"
#include "engine/Shader.h"
#include "engine/Texture.h"

namespace engine {

struct ScreenShader::Program : Shader {
  using Shader::Shader;
};

std::shared_ptr<ScreenShader> ScreenShader::Load(std::string_view path) {
  std::string source = ReadText(fmt::format("assets/{}.glsl", path));
  if (source.empty()) return nullptr;
  // Needs no vertex buffer: ids 0, 1 and 2 give uv (0,0), (2,0) and (0,2), so positions (-1,-1),
  // (3,-1) and (-1,3). That one triangle covers the target, and uv runs from 0 to 1 across the
  // visible part.
  constexpr const char* corners = R"(
out vec2 uv;
void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(uv * 2.0 - 1.0, 0, 1);
})";
  source = "uniform sampler2D _MainTex;\nin vec2 uv;\nout vec4 result;\n" + source;
  try {
    auto shader = std::make_shared<ScreenShader>();
    shader->program = std::make_shared<Program>(corners, source.c_str());
    return shader;
  } catch (const std::exception& error) {
    LogError("{}: {}", path, error.what());
    return nullptr;
  }
}

void ScreenShader::Set(const char* uniform, Vector4 value, int count) {
  program->Use();
  GLint place = (*program)[uniform];
  if (count == 1) glUniform1f(place, value[0]);
  if (count == 2) glUniform2fv(place, 1, value.data());
  if (count == 4) glUniform4fv(place, 1, value.data());
}

void ScreenShader::Set(const char* uniform, const Texture& texture) {
  program->Use();
  // Unit 0 belongs to the picture: Draw binds it there without setting `_MainTex`, since samplers
  // start out at 0.
  glUniform1i((*program)[uniform], 1);
  uint32_t handle = texture.handle();
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, handle);
  glActiveTexture(GL_TEXTURE0);
}

void ScreenShader::Draw(const Texture& picture) {
  program->Use();
  uint32_t handle = picture.handle();
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, handle);
  glDisable(GL_BLEND);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  static const uint32_t nothing = [] {
    uint32_t array;
    glGenVertexArrays(1, &array);
    return array;
  }();
  glBindVertexArray(nothing);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void ScreenShader::Draw(const Texture& picture, const RenderTexture& target) {
  target.Begin();
  Draw(picture);
  RenderTexture::End();
}

std::shared_ptr<RenderTexture> ScreenShader::Grab(Vector2 pixels) {
  GLint drawn;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
  int width = static_cast<int>(pixels.x), height = static_cast<int>(pixels.y);
  auto copy = std::make_shared<RenderTexture>(width, height);
  copy->Begin();
  // A blit is clipped by the scissor test too.
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<uint32_t>(drawn));
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  RenderTexture::End();
  return copy;
}

}  // namespace engine
