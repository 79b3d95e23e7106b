/*
 * Makes meshes from simple solids, ties them to bones and packs them with pictures and object
 * texts into an archive. The solids here pass their corners through Corner, which applies the
 * builder's frame and tone and, with a rig, writes one skin entry for each vertex, so the two
 * lists stay in step. Part opens a stretch of triangles with its own material, and Close sets its
 * length. Package::Add closes the last part and then trims the bones; Package::Finish zips what
 * has been added.
 */
#include "localworld/bundles/Model.h"

#include "engine/PictureFile.h"
#include "engine/ZipArchive.h"

namespace localworld {

// --- bones

uint8_t Rig::operator[](std::string_view name) const {
  // An unknown name throws instead of following a wrong bone. The index is kept in a byte, so a
  // rig may have at most 256.
  auto found = std::ranges::find(bones, name, &Bone::name);
  if (found == bones.end()) throw std::logic_error(fmt::format("there is no bone {}", name));
  return static_cast<uint8_t>(found - bones.begin());
}

std::string Rig::Objects(bool swing, std::string_view parent) const {
  std::string text;
  for (const Bone& bone : bones) {
    // Without swing, a bone that swings is left out together with all that hangs from it, since
    // its children are reached only through it. Places are written relative to the parent: a bone
    // at height 1.4 under one at 1 gets 0.4.
    if (bone.parent != parent || (!swing && !bone.swings.empty())) continue;
    Vector3 from = parent.empty() ? Vector3{} : bones[(*this)[parent]].place;
    Vector3 at = bone.place - from;
    text += fmt::format("<object name=\"{}\" at=\"{:.4} {:.4} {:.4}\">{}{}{}</object>", bone.name, at.x, at.y, at.z,
                        swing && parent.empty() ? "<SpringBones/>" : "", bone.swings, Objects(swing, bone.name));
  }
  return text;
}

std::vector<Matrix> Rig::bindPoses() const {
  std::vector<Matrix> poses;
  // At rest the bones are moved but not turned, so the way back is the negative place. KeepBones
  // picks from these by a bone's index, so the order must stay that of bones.
  for (const Bone& bone : bones) poses.push_back(Matrix::Place(-bone.place, {}, {1, 1, 1}));
  return poses;
}

// --- solids

Builder& Builder::Part(std::string material) {
  // The part before must get its length here, while it is still the last one.
  Close();
  materials.push_back(std::move(material));
  mesh->parts.push_back({static_cast<uint32_t>(mesh->triangles.size())});
  return *this;
}

void Builder::Close() {
  if (mesh->parts.empty()) return;
  mesh->parts.back().count = static_cast<uint32_t>(mesh->triangles.size()) - mesh->parts.back().start;
}

/// Each part keeps only those that it follows: all that a part has are sent for each picture.
void Builder::KeepBones() {
  const auto all = rig->bindPoses();
  Mesh::Part whole{0, static_cast<uint32_t>(mesh->triangles.size())};
  for (Mesh::Part& part : mesh->parts.empty() ? std::span(&whole, 1) : std::span(mesh->parts)) {
    auto corners = std::span(mesh->triangles).subspan(part.start, part.count);
    // Each vertex once, since the last step renumbers its bones in place and a second visit would
    // renumber them again. For the same reason parts mustn't share vertices.
    std::set<uint32_t> vertices(corners.begin(), corners.end());
    std::map<uint8_t, uint8_t> places;  // of each bone among those of the part
    auto follow = [&](auto change) {
      for (uint32_t vertex : vertices) {
        auto& [bones, weights] = mesh->skin[vertex];
        for (size_t i = 0; i < bones.size(); ++i) weights[i] ? change(bones[i]) : void(bones[i] = 0);
      }
    };
    follow([&](uint8_t& bone) { places[bone] = 0; });
    part.firstBone = static_cast<uint32_t>(mesh->bindPoses.size());
    part.boneCount = static_cast<uint32_t>(places.size());
    for (auto& [bone, place] : places) {
      // Places count from the part's first bone: if it follows bones 3 and 7, they become 0 and 1.
      place = static_cast<uint8_t>(mesh->bindPoses.size() - part.firstBone);
      mesh->bindPoses.push_back(all[bone]);
      followed += rig->bones[bone].name + " ";
      hasSwing |= !rig->bones[bone].swings.empty();
    }
    follow([&](uint8_t& bone) { bone = places[bone]; });
  }
}

uint32_t Builder::Corner(Vector3 place, Vector3 normal, std::string_view bone, Vector2 uv) {
  mesh->vertices.push_back({frame.Point(place), frame.Direction(normal).normalized(), uv, tone, slot});
  if (rig) {
    // A named bone comes first, then holds, which sees the place before the frame moves it, and
    // hang last.
    bool bends = bone.empty() && holds;
    mesh->skin.push_back(bends ? holds(place) : Mesh::Skin{{(*rig)[bone.empty() ? std::string_view(hang) : bone]}});
  }
  return static_cast<uint32_t>(mesh->vertices.size()) - 1;
}

Builder& Builder::Tube(const std::vector<Ring>& rings, Vector3 up, int sides) {
  auto count = static_cast<int>(rings.size());
  auto first = static_cast<uint32_t>(mesh->vertices.size());
  Vector3 way = (rings.back().center - rings.front().center).normalized();
  Vector3 side = Cross(up, way).normalized();
  for (int i = 0; i < count; ++i) {
    const Ring& ring = rings[i];
    // How fast it grows wider tells how far its surface leans.
    const Ring &before = rings[std::max(i - 1, 0)], &after = rings[std::min(i + 1, count - 1)];
    // A tube that narrows from 0.5 to 0.3 over a length of 1 leans by 0.2, so its normals tip
    // forwards; the lower limit keeps rings in the same place from dividing by zero.
    float along = std::max(Distance(before.center, after.center), 1e-4f);
    float lean = (before.radius.x - after.radius.x) / along;
    for (int n = 0; n <= sides; ++n) {
      float angle = 360 * degrees * static_cast<float>(n) / static_cast<float>(sides);
      float c = std::cos(angle), s = std::sin(angle);
      // The radii change places here, since the normal of an ellipse turns towards its shorter
      // axis.
      Vector3 out = (side * (c * ring.radius.y) + up * (s * ring.radius.x)).normalized();
      Corner(ring.center + side * (c * ring.radius.x) + up * (s * ring.radius.y), out + way * lean, ring.bone,
             {static_cast<float>(n) / static_cast<float>(sides), static_cast<float>(i)});
      if (i + 1 == count || n == sides) continue;
      uint32_t at = first + static_cast<uint32_t>(i * (sides + 1) + n), above = at + static_cast<uint32_t>(sides) + 1;
      Triangle(at, above + 1, above), Triangle(at, at + 1, above + 1);
    }
  }
  for (int end : {0, count - 1}) {
    const Ring& ring = rings[end];
    if (ring.radius.x < 1e-4f) continue;
    uint32_t middle = Corner(ring.center, end ? way : -way, ring.bone);
    for (int n = 0; n < sides; ++n) {
      uint32_t at = first + static_cast<uint32_t>(end * (sides + 1) + n);
      end ? Triangle(middle, at, at + 1) : Triangle(middle, at + 1, at);
    }
  }
  return *this;
}

Builder& Builder::Ball(Vector3 center, Vector3 radius, int slices) {
  int rings = std::max(slices / 2, 3);
  auto first = static_cast<uint32_t>(mesh->vertices.size());
  for (int ring = 0; ring <= rings; ++ring) {
    for (int slice = 0; slice <= slices; ++slice) {
      Vector2 uv{static_cast<float>(slice) / static_cast<float>(slices),
                 static_cast<float>(ring) / static_cast<float>(rings)};
      float around = uv.x * 360 * degrees, height = uv.y * 180 * degrees;
      Vector3 out{std::sin(height) * std::cos(around), -std::cos(height), std::sin(height) * std::sin(around)};
      // Dividing by the radius gives the normal of a stretched ball, so no radius may be 0.
      Corner(center + out * radius, {out.x / radius.x, out.y / radius.y, out.z / radius.z}, {}, uv);
      if (ring == rings || slice == slices) continue;
      uint32_t at = first + static_cast<uint32_t>(ring * (slices + 1) + slice),
               above = at + static_cast<uint32_t>(slices) + 1;
      Triangle(at, above, above + 1), Triangle(at, above + 1, at + 1);
    }
  }
  return *this;
}

Builder& Builder::Box(Vector3 center, Vector3 size) {
  for (auto& part : {engine::Mesh::Box(size)}) {
    auto first = static_cast<uint32_t>(mesh->vertices.size());
    for (auto& v : part->vertices) Corner(center + v.position, v.normal, {}, v.uv);
    for (uint32_t corner : part->triangles) mesh->triangles.push_back(first + corner);
  }
  return *this;
}

Builder& Builder::Flat(const std::vector<Vector3>& corners, bool bothSides) {
  Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).normalized();
  for (float face : {1.f, -1.f}) {
    auto first = static_cast<uint32_t>(mesh->vertices.size());
    constexpr Vector2 uv[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (size_t i = 0; i < corners.size(); ++i) Corner(corners[i], normal * face, {}, uv[i % 4]);
    // Triangles fan out from the first corner, so the corners must go around a flat, convex shape;
    // four give two triangles on each side.
    for (uint32_t i = 1; i + 1 < corners.size(); ++i) {
      face > 0 ? Triangle(first, first + i, first + i + 1) : Triangle(first, first + i + 1, first + i);
    }
    if (!bothSides) break;
  }
  return *this;
}

Builder::Hold Builder::Chain(Vector3 way, std::vector<std::pair<float, std::string>> bones, float soft) const {
  std::vector<std::pair<float, uint8_t>> chain;
  for (auto& [from, name] : bones) chain.emplace_back(from, (*rig)[name]);
  return [=](Vector3 place) {
    float along = Dot(place, way);
    Mesh::Skin skin{{chain[0].second}};
    for (size_t i = 1; i < chain.size(); ++i) {
      // The blend is 2 * soft wide around each start, so soft must be above 0: with soft 0.1 and a
      // start at 1, a place at 0.95 gets a share of 0.25, which makes weights of 63 and 192.
      float share = Clamp01((along - chain[i].first) / (2 * soft) + 0.5f);
      // The first bone not yet reached ends the search, so the starts must be in rising order.
      if (share <= 0) break;
      auto weight = static_cast<uint8_t>(share * 255);
      skin = {{chain[i].second, chain[i - 1].second}, {weight, static_cast<uint8_t>(255 - weight)}};
    }
    return skin;
  };
}

Builder& Builder::Sheet(int rows, int columns, const Function<Point(float, float)>& at) {
  auto first = static_cast<uint32_t>(mesh->vertices.size());
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      Point point = at(static_cast<float>(row) / static_cast<float>(rows),
                       static_cast<float>(column) / static_cast<float>(columns));
      Corner(point.place, point.normal, {});
    }
  }
  auto& v = mesh->vertices;
  auto face = [&](uint32_t a, uint32_t b, uint32_t c) {
    Vector3 out = Cross(v[b].position - v[a].position, v[c].position - v[a].position);
    // The normals that at returned choose the winding, so callers needn't mind which way rows and
    // columns run.
    Dot(out, v[a].normal + v[b].normal + v[c].normal) > 0 ? Triangle(a, b, c) : Triangle(a, c, b);
  };
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      uint32_t a = first + static_cast<uint32_t>(row * (columns + 1) + column),
               b = a + static_cast<uint32_t>(columns) + 1;
      face(a, a + 1, b), face(a + 1, b + 1, b);
    }
  }
  return *this;
}

Builder& Builder::Cone(Vector3 from, Vector3 to, float radius, int sides, float end) {
  Vector3 way = (to - from).normalized();
  // Tube needs an up that isn't along the way, so z serves unless the cone points mostly along it,
  // and then y; what still lies along the way is taken off.
  Vector3 up = std::abs(way.z) > 0.8f ? Vector3{0, 1, 0} : Vector3{0, 0, 1};
  up = (up - way * Dot(up, way)).normalized();
  return Tube({{from, {radius, radius}}, {to, {end, end}}}, up, sides);
}

float Builder::Chance(float low, float high) {
  // 24 bits fit a float exactly, so the share stays below 1.
  return low + (high - low) * static_cast<float>(NextRandom(seed) >> 8) / 16777216.f;
}

// --- the file

void Package::Add(const std::string& name, Builder& model) {
  model.Close();
  model.mesh->name = name;
  // Comes after Close, which sets the count that KeepBones reads. The bones are renumbered in the
  // mesh itself, so a model with a rig may be added only once.
  if (model.rig) model.KeepBones();
  Add(name, *model.mesh);
}

void Package::AddPicture(const std::string& name, const Bitmap& picture) { Add(name + ".png", ToPng(picture)); }

void Package::Template(const std::string& name, std::string_view xml) {
  Add(name + ".object", std::vector<uint8_t>(xml.begin(), xml.end()));
}

std::vector<uint8_t> Package::Finish() const {
  ZipWriter archive;
  for (auto& [name, bytes] : files) archive.Add(name, std::span<const uint8_t>(bytes));
  return archive.Finish();
}

}  // namespace localworld
