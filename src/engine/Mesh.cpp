/*
 * Builds triangle meshes, measures and joins them, and hands them to OpenGL. The lists in memory
 * are the source; `Draw` calls `Send`, which copies them into buffers the first time and again
 * after `Changed`. `Changed` also drops the cached bounds, so it must follow each change to the
 * lists from outside. Sending, drawing and destroying a mesh that was sent need the OpenGL context
 * to be current.
 */
#include "engine/Mesh.h"

#include <epoxy/gl.h>

#include "engine/Packed.h"

namespace engine {

Bounds Bounds::Of(std::span<const Vector3> points) {
  if (points.empty()) return {};
  Vector3 low = points[0], high = points[0];
  for (Vector3 p : points) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  return {(low + high) / 2, high - low};
}

// A box along the axes around the transformed one, so it can be larger than needed: a cube of size
// 1 turned 45 degrees about y gets 0.707 + 0.707 = 1.414 in x and z. Absolute values keep opposite
// terms from cancelling out.
Bounds Bounds::In(const Matrix& space) const {
  auto reach = [&](int row) {
    return std::abs(space.m[row]) * size.x + std::abs(space.m[row + 4]) * size.y + std::abs(space.m[row + 8]) * size.z;
  };
  return {space.Point(center), {reach(0), reach(1), reach(2)}};
}

Mesh::~Mesh() {
  if (!array) return;
  glDeleteVertexArrays(1, &array);
  glDeleteBuffers(3, buffers);
}

void Mesh::ComputeNormals() {
  for (Vertex& v : vertices) v.normal = {};
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    Vertex &a = vertices[triangles[i]], &b = vertices[triangles[i + 1]], &c = vertices[triangles[i + 2]];
    // Left at its own length, twice the triangle's area, so that large triangles weigh more in a
    // shared vertex. Clockwise corners make it point outwards.
    Vector3 normal = Cross(b.position - a.position, c.position - a.position);
    for (Vertex* v : {&a, &b, &c}) v->normal += normal;
  }
  for (Vertex& v : vertices) v.normal = v.normal.normalized();
}

// The reference stays good until `Changed` drops the box.
const Bounds& Mesh::bounds() const {
  if (!box) {
    std::vector<Vector3> points;
    for (const Vertex& v : vertices) points.push_back(v.position);
    box = Bounds::Of(points);
  }
  return *box;
}

void Mesh::Append(const Mesh& other) {
  // Counted before anything is added, since these are the amounts by which the other mesh's
  // numbers shift: with 100 vertices here, its corner 2 becomes 102.
  auto vertexCount = static_cast<uint32_t>(vertices.size()), start = static_cast<uint32_t>(triangles.size()),
       firstBone = static_cast<uint32_t>(bindPoses.size());
  std::vector<Part> added = other.parts;
  if (added.empty()) added.push_back({0, static_cast<uint32_t>(other.triangles.size())});
  for (Part& part : added) {
    // No count means all of the other's bones. It has to be written down now, as the joined list
    // will hold more.
    if (!part.boneCount) part.boneCount = static_cast<uint32_t>(other.bindPoses.size());
    part.start += start;
    part.firstBone += firstBone;
  }
  parts.insert(parts.end(), added.begin(), added.end());
  vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end());
  skin.insert(skin.end(), other.skin.begin(), other.skin.end());
  // Fills up for a mesh without skin; a default entry puts the full weight of 255 on the first
  // bone of its part.
  skin.resize(vertices.size());
  for (uint32_t corner : other.triangles) triangles.push_back(corner + vertexCount);
  bindPoses.insert(bindPoses.end(), other.bindPoses.begin(), other.bindPoses.end());
  Changed();
}

void Mesh::Fields(Packed& p) {
  // The same calls read and write, so their order is the order in the file.
  p(name), p(vertices), p(triangles), p(parts), p(skin), p(bindPoses);
  if (!p.reading()) return;
  // What a damaged file could make the drawing read beyond its end.
  std::erase_if(triangles, [&](uint32_t corner) { return corner >= vertices.size(); });
  // Runs after the corners are sorted out, to measure against what is left. Comparing `count` with
  // the remainder avoids a sum that could wrap around in 32 bits: 4294967295 + 2 would be 1.
  std::erase_if(parts, [&](const Part& part) {
    return part.start > triangles.size() || part.count > triangles.size() - part.start ||
           part.firstBone > bindPoses.size() || part.boneCount > bindPoses.size() - part.firstBone;
  });
  if (!skin.empty()) skin.resize(vertices.size());
}

void Mesh::Send() {
  if (!array) {
    glGenVertexArrays(1, &array);
    glGenBuffers(3, buffers);
  }
  glBindVertexArray(array);
  // The array is bound before this return because `Draw` needs it even when nothing has to be
  // copied.
  if (std::exchange(sent, true)) return;
  auto fill = [](GLenum kind, uint32_t buffer, auto& list) {
    glBindBuffer(kind, buffer);
    glBufferData(kind, list.size() * sizeof(list[0]), list.data(), GL_STATIC_DRAW);
  };
  // glVertexAttribPointer remembers the buffer bound at that moment, so the vertices must be bound
  // before their fields are described, and the skin's buffer only after that.
  fill(GL_ARRAY_BUFFER, buffers[0], vertices);
  auto field = [](int place, int count, size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<void*>(offset));
  };
  field(0, 3, offsetof(Vertex, position));
  field(1, 3, offsetof(Vertex, normal));
  field(2, 2, offsetof(Vertex, uv));
  field(3, 4, offsetof(Vertex, color));
  field(4, 1, offsetof(Vertex, channel));
  if (!skin.empty()) {
    fill(GL_ARRAY_BUFFER, buffers[2], skin);
    glEnableVertexAttribArray(5);
    glVertexAttribIPointer(5, 4, GL_UNSIGNED_BYTE, sizeof(Skin), nullptr);
    glEnableVertexAttribArray(6);
    glVertexAttribPointer(6, 4, GL_UNSIGNED_BYTE, true, sizeof(Skin), reinterpret_cast<void*>(offsetof(Skin, weights)));
  }
  // The vertex array remembers this binding, so it has to be bound here; `Draw` then finds the
  // triangles without binding them.
  fill(GL_ELEMENT_ARRAY_BUFFER, buffers[1], triangles);
}

void Mesh::Draw(const Part* part) {
  Send();
  auto count = part ? part->count : static_cast<uint32_t>(triangles.size());
  // The last argument is an offset in bytes: a part that starts at corner 6 begins at 24.
  glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                 reinterpret_cast<void*>(part ? part->start * sizeof(uint32_t) : 0));
}

std::shared_ptr<Mesh> Mesh::Box(Vector3 size) {
  auto mesh = std::make_shared<Mesh>();
  for (int axis = 0; axis < 3; ++axis) {
    for (float side : {-1.f, 1.f}) {
      Vector3 out{axis == 0 ? side : 0, axis == 1 ? side : 0, axis == 2 ? side : 0};
      // The top and bottom need another `up`, because y would be parallel to `out` and give no
      // `right`. Each side gets four corners of its own, so the edges stay sharp.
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
    // `size` applies along the world's axes after the square is placed, so it also pushes a box's
    // sides outwards.
    Vector3 p = center + right * (corner.x - 0.5f) + up * (corner.y - 0.5f);
    vertices.push_back({{p.x * size.x, p.y * size.y, p.z * size.z}, Cross(up, right), corner, colors::white});
  }
  triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

// `slices` must be at least 2, or there are no rings to divide by. With 24 there are 12 rings and
// 13 * 25 = 325 vertices: the first and last of each row share a place but have uv.x 0 and 1, so
// the picture closes at the seam.
std::shared_ptr<Mesh> Mesh::Ball(float radius, int slices) {
  auto mesh = std::make_shared<Mesh>();
  int rings = slices / 2;
  for (int ring = 0; ring <= rings; ++ring) {
    for (int slice = 0; slice <= slices; ++slice) {
      Vector2 uv{float(slice) / slices, float(ring) / rings};
      float around = uv.x * 360 * degrees, height = uv.y * 180 * degrees;
      Vector3 out{std::sin(height) * std::cos(around), -std::cos(height), std::sin(height) * std::sin(around)};
      mesh->vertices.push_back({out * radius, out, uv, colors::white});
      // The last row and column just close the surface; no squares start there.
      if (ring == rings || slice == slices) continue;
      uint32_t i = ring * (slices + 1) + slice, above = i + slices + 1;
      mesh->triangles.insert(mesh->triangles.end(), {i, above, above + 1, i, above + 1, i + 1});
    }
  }
  return mesh;
}

}  // namespace engine
