#include "engine/Mesh.h"

#include "engine/Camera.h"
#include "engine/Shader.h"

namespace engine {
namespace {

constexpr char vertexShader[] = R"(
uniform mat4 screen, place;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 facing;
layout(location = 2) in vec2 where;
layout(location = 3) in vec4 paint;
out vec3 normal;
out vec2 uv;
out vec4 color;
void main() {
  gl_Position = screen * place * vec4(position, 1);
  normal = mat3(place) * facing;
  uv = where;
  color = paint;
})";

constexpr char fragmentShader[] = R"(
uniform sampler2D picture;
uniform bool textured, lit;
uniform vec4 tint;
uniform vec3 toSun, sun, ambient;
in vec3 normal;
in vec2 uv;
in vec4 color;
out vec4 result;
void main() {
  vec4 paint = color * tint;
  paint.rgb *= paint.a;
  if (textured) paint *= texture(picture, uv);
  if (lit) {
    vec3 facing = normalize(gl_FrontFacing ? normal : -normal);
    paint.rgb *= ambient + sun * max(dot(facing, toSun), 0.0);
  }
  result = paint;
})";

struct Program : Shader {
  Program() : Shader(vertexShader, fragmentShader) {}
  GLint screen = (*this)["screen"], place = (*this)["place"], textured = (*this)["textured"], lit = (*this)["lit"],
        tint = (*this)["tint"], toSun = (*this)["toSun"], sun = (*this)["sun"], ambient = (*this)["ambient"];
};

std::vector<MeshRenderer*> renderers;

}  // namespace

Mesh::~Mesh() {
  if (!array) return;
  glDeleteVertexArrays(1, &array);
  glDeleteBuffers(2, buffers);
}

void Mesh::ComputeNormals() {
  for (Vertex& v : vertices) v.normal = {};
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Vertex &a = vertices[triangles[i]], &b = vertices[triangles[i + 1]], &c = vertices[triangles[i + 2]];
    Vector3 normal = Cross(b.position - a.position, c.position - a.position);
    for (Vertex* v : {&a, &b, &c}) v->normal += normal;
  }
  for (Vertex& v : vertices) v.normal = v.normal.normalized();
}

void Mesh::Draw() {
  if (!array) {
    glGenVertexArrays(1, &array);
    glGenBuffers(2, buffers);
  }
  glBindVertexArray(array);
  if (!std::exchange(sent, true)) {
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(Vertex), vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, triangles.size() * 4, triangles.data(), GL_STATIC_DRAW);
    auto field = [](int place, int count, size_t offset) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, count, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    field(0, 3, offsetof(Vertex, position));
    field(1, 3, offsetof(Vertex, normal));
    field(2, 2, offsetof(Vertex, uv));
    field(3, 4, offsetof(Vertex, color));
  }
  glDrawElements(GL_TRIANGLES, triangles.size(), GL_UNSIGNED_INT, nullptr);
}

std::shared_ptr<Mesh> Mesh::Box(Vector3 size) {
  auto mesh = std::make_shared<Mesh>();
  for (int axis = 0; axis < 3; ++axis) {
    for (float side : {-1.f, 1.f}) {
      Vector3 out{axis == 0 ? side : 0, axis == 1 ? side : 0, axis == 2 ? side : 0};
      Vector3 up = axis == 1 ? Vector3{0, 0, 1} : Vector3{0, 1, 0}, right = Cross(out, up);
      mesh->AddSquare(out * 0.5f, right, up, size);
    }
  }
  return mesh;
}

std::shared_ptr<Mesh> Mesh::Plane(Vector2 size) {
  auto mesh = std::make_shared<Mesh>();
  mesh->AddSquare({}, {1, 0, 0}, {0, 0, 1}, {size.x, 1, size.y});
  return mesh;
}

/// One side of a box: seen from outside, `right` and `up` point where they say.
void Mesh::AddSquare(Vector3 center, Vector3 right, Vector3 up, Vector3 size) {
  uint32_t first = vertices.size();
  for (Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
    Vector3 p = center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f);
    vertices.push_back({{p.x * size.x, p.y * size.y, p.z * size.z}, Cross(up, right), corner, colors::white});
  }
  triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

std::shared_ptr<Mesh> Mesh::Ball(float radius, int slices) {
  auto mesh = std::make_shared<Mesh>();
  int rings = slices / 2;
  for (int ring = 0; ring <= rings; ++ring) {
    for (int slice = 0; slice <= slices; ++slice) {
      Vector2 uv{float(slice) / slices, float(ring) / rings};
      float around = uv.x * 360 * degrees, height = uv.y * 180 * degrees;
      Vector3 out{std::sin(height) * std::cos(around), -std::cos(height), std::sin(height) * std::sin(around)};
      mesh->vertices.push_back({out * radius, out, uv, colors::white});
      if (ring == rings || slice == slices) continue;
      uint32_t i = ring * (slices + 1) + slice, above = i + slices + 1;
      mesh->triangles.insert(mesh->triangles.end(), {i, above, above + 1, i, above + 1, i + 1});
    }
  }
  return mesh;
}

void MeshRenderer::OnEnabled() { renderers.push_back(this); }
void MeshRenderer::OnDisabled() { std::erase(renderers, this); }

void MeshRenderer::DrawAll(const Camera& camera) {
  std::vector<std::pair<float, MeshRenderer*>> solid, transparent;
  Matrix view = camera.view();
  for (MeshRenderer* renderer : renderers) {
    if (!renderer->mesh || !(camera.cullingMask >> renderer->object().layer & 1)) continue;
    float distance = view.Point(renderer->object().position()).z;
    (renderer->material.transparent ? transparent : solid).push_back({distance, renderer});
  }
  if (solid.empty() && transparent.empty()) return;
  std::ranges::sort(solid);
  std::ranges::sort(transparent, std::greater());

  static const Program program;
  program.Use();
  glUniformMatrix4fv(program.screen, 1, false, (camera.projection() * view).m.data());
  Vector3 toSun = -daylight.direction.normalized();
  glUniform3f(program.toSun, toSun.x, toSun.y, toSun.z);
  glUniform3f(program.sun, daylight.sun.r, daylight.sun.g, daylight.sun.b);
  glUniform3f(program.ambient, daylight.ambient.r, daylight.ambient.g, daylight.ambient.b);
  glActiveTexture(GL_TEXTURE0);
  glEnable(GL_DEPTH_TEST);
  glFrontFace(GL_CW);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (auto* list : {&solid, &transparent}) {
    (list == &transparent ? glEnable : glDisable)(GL_BLEND);
    glDepthMask(list == &solid);
    for (auto& [distance, renderer] : *list) {
      const Material& material = renderer->material;
      (material.bothSides ? glDisable : glEnable)(GL_CULL_FACE);
      glUniformMatrix4fv(program.place, 1, false, renderer->object().world().m.data());
      glUniform4f(program.tint, material.color.r, material.color.g, material.color.b, material.color.a);
      glUniform1i(program.lit, material.lit);
      glUniform1i(program.textured, bool(material.texture));
      if (material.texture) glBindTexture(GL_TEXTURE_2D, material.texture->handle());
      renderer->mesh->Draw();
    }
  }
}

}  // namespace engine
