/*
 * Draws a batch of quads with OpenGL, split into one indexed call for each stretch that shares a
 * texture. Draw sets up the program and the blending, Send uploads the quads if they changed and
 * leaves their vertex array bound, and the calls follow. A kind in each vertex tells the fragment
 * shader whether to use the atlas, plain color, the bound texture or a computed box. The program
 * and the index buffer are shared by all batches, while the vertex array and its buffer belong to
 * one batch and are made when it is first sent.
 */
#include <epoxy/gl.h>

#include "engine/Atlas.h"
#include "engine/Painter.h"
#include "engine/Shader.h"
#include "engine/Texture.h"

namespace engine {
namespace {

// Multiplies the color by its alpha here, as the blend function in Draw expects. Box sizes come in
// eighths of a unit, so 160 / 16 gives a half size of 10.
constexpr char vertexShader[] = R"(
uniform mat4 view;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 where;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec2 boxSize;
layout(location = 4) in vec4 boxCorners;
layout(location = 5) in vec2 kindAndLayer;
out vec2 at;
out vec4 color;
flat out vec2 halfSize;
flat out vec4 corners;
flat out vec2 source;
void main() {
  gl_Position = view * vec4(position, 0, 1);
  at = where;
  color = vec4(paint.rgb * paint.a, paint.a);
  halfSize = boxSize / 16.0;
  corners = boxCorners;
  source = kindAndLayer;
})";

// For boxes `at` is measured from the center. A corner of 255 means as round as possible: 1e6 is
// cut down to half the shorter side. The distance is negative inside, and dividing it by the size
// of a pixel gives an edge one pixel wide, with 0.5 right on the border.
constexpr char fragmentShader[] = R"(
uniform sampler2DArray atlas;
uniform sampler2D own;
in vec2 at;
in vec4 color;
flat in vec2 halfSize;
flat in vec4 corners;
flat in vec2 source;
out vec4 result;

// How much of this pixel lies inside a box with round or cut corners.
float Inside(bool cut) {
  vec2 side = at.y > 0.0 ? corners.xy : corners.wz;
  float corner = at.x < 0.0 ? side.x : side.y;
  corner = min(corner == 255.0 ? 1e6 : corner, min(halfSize.x, halfSize.y));
  vec2 beyond = abs(at) - halfSize;
  float distance = cut ? max(max(beyond.x, beyond.y), (beyond.x + beyond.y + corner) * 0.7071)
                       : length(max(beyond + corner, 0.0)) + min(max(beyond.x + corner, beyond.y + corner), 0.0) - corner;
  float pixel = length(vec2(dFdx(at.x), dFdy(at.x)));
  return clamp(0.5 - distance / pixel, 0.0, 1.0);
}

void main() {
  int kind = int(source.x);
  if (kind <= 1) result = color * texture(atlas, vec3(at, source.y));
  else if (kind == 2) result = color;
  else if (kind == 3) result = color * texture(own, at);
  else result = color * Inside(kind == 5);
})";

struct Program : Shader {
  Program() : Shader(vertexShader, fragmentShader), view((*this)["view"]) {
    // glUniform1i writes to the program in use, so this has to come first.
    Use();
    glUniform1i((*this)["atlas"], 0);
    glUniform1i((*this)["own"], 1);
  }
  GLint view;
};

/// One for all batches: two triangles for each quad.
void BindIndices(size_t quads) {
  static GLuint buffer = 0;
  static size_t count = 0;
  if (!buffer) glGenBuffers(1, &buffer);
  // The vertex array bound at this moment remembers this binding, so Send binds the array before
  // it calls here, and the binding is made even if the buffer is large enough.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
  if (quads <= count) return;
  // Grows in leaps to upload seldom: the first quad makes room for 1000, the 1001st for 3000.
  count = std::max(quads, count * 2 + 1000);
  std::vector<uint32_t> indices;
  indices.reserve(count * 6);
  for (uint32_t i = 0; i < count * 4; i += 4) indices.insert(indices.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * 4, indices.data(), GL_STATIC_DRAW);
}

}  // namespace

DrawBatch::~DrawBatch() {
  // A batch that was never sent has no GL objects to free.
  if (!array) return;
  glDeleteVertexArrays(1, &array);
  glDeleteBuffers(1, &buffer);
}

/// Leaves the batch's buffer bound, with what it holds now.
void DrawBatch::Send() {
  using Vertex = DrawList::Vertex;
  if (!array) {
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &buffer);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    auto field = [](int place, int count, GLenum type, bool normalized, size_t offset) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, count, type, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    field(0, 2, GL_FLOAT, false, offsetof(Vertex, position));
    field(1, 2, GL_FLOAT, false, offsetof(Vertex, at));
    // Normalized, so 255 arrives as 1.0. The corners below are not, because the shader compares
    // them with 255.
    field(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    field(3, 2, GL_UNSIGNED_SHORT, false, offsetof(Vertex, size));
    field(4, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, corners));
    // Reads two bytes from `kind` on; the shader takes the second as the atlas layer.
    field(5, 2, GL_UNSIGNED_BYTE, false, offsetof(Vertex, kind));
  }
  glBindVertexArray(array);
  BindIndices(quads.size());
  if (!std::exchange(changed, false)) return;
  glBindBuffer(GL_ARRAY_BUFFER, buffer);
  glBufferData(GL_ARRAY_BUFFER, quads.size() * sizeof(DrawList::Quad), quads.data(), GL_DYNAMIC_DRAW);
}

void DrawBatch::Draw(const Matrix& view) {
  if (quads.empty()) return;
  static const Program program;
  program.Use();
  glUniformMatrix4fv(program.view, 1, false, view.m.data());
  Atlas::Bind();
  Send();
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  size_t start = 0;
  auto drawUpTo = [&](size_t end) {
    if (end > start)
      glDrawElements(GL_TRIANGLES, (end - start) * 6, GL_UNSIGNED_INT, reinterpret_cast<void*>(start * 24));
    start = end;
  };
  for (size_t i = 0; i < textures.size(); ++i) {
    // Draws what belongs to the previous texture before the next one is bound. With starts at 5
    // and 20 and 30 quads, the first call covers 0 to 20 and the second 20 to 30.
    if (i > 0) drawUpTo(textures[i].start);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, textures[i].texture->handle());
  }
  drawUpTo(quads.size());
}

int DrawBatch::drawCalls() const { return quads.empty() ? 0 : std::max<int>(textures.size(), 1); }
uint32_t DrawBatch::textureVersion() { return Atlas::TidiedVersion(); }

}  // namespace engine
