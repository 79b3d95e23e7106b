/*
 * Decodes a binary height map into layers of one byte per cell, tells the ground's height at a
 * position, and builds a mesh from the map. Create reads the header and then the layers strictly
 * in file order, giving up at the first thing that doesn't fit. GetHeight turns a position into a
 * cell and the cell's byte into a height; CreateMesh asks it for each vertex.
 */
#include "data/HeightMap.h"

#include "data/BinaryStreamReader.h"
#include "engine/Mesh.h"

std::optional<float> HeightMapData::GetHeight(Vector3 position, size_t layerIndex) const {
  // The map's x runs against that of the world.
  float column = std::trunc((-position.x - offset_x) / quantumization_xz);
  float row = std::trunc((position.z - offset_z) / quantumization_xz);
  // Tested as floats, before the casts to size_t, which negative or huge values would not survive.
  // A NaN, as from 0 / 0, fails here too.
  bool inside = column >= 0 && column < static_cast<float>(width) && row >= 0 && row < static_cast<float>(height);
  if (!inside || layerIndex >= layers.size()) return {};
  auto& layer = layers[layerIndex];
  uint8_t value = layer.heights[static_cast<size_t>(row) * static_cast<size_t>(width) + static_cast<size_t>(column)];
  if (value == 0) return {};
  // Byte 0 is taken for "no ground", so heights count from 1: with offset 5 and step 0.5, byte 3
  // gives 6.
  return layer.offset_y + layer.quantunization_y * static_cast<float>(value - 1);
}

std::optional<HeightMapData> HeightMapUtils::Create(std::span<const uint8_t> file) {
  constexpr int32_t withColors = 0x010200, newest = 0x010200;
  BinaryStreamReader in(file);
  for (char letter : {'L', 'H', 'M'}) {
    if (in.ReadByte() != letter) return {};
  }
  HeightMapData map;
  // The bytes 1, 2, 0 become 0x010200, so versions compare as plain numbers.
  for (int i = 0; i < 3; ++i) map.version = map.version << 8 | in.ReadByte();
  if (map.version > newest) return {};
  map.width = in.ReadShort(), map.height = in.ReadShort();
  for (float* value : {&map.height_up, &map.height_down, &map.offset_x, &map.offset_z, &map.quantumization_xz}) {
    *value = in.ReadFloat();
  }
  map.layers_count = in.ReadByte();
  // A negative size counts as no cells; cast directly, it would become a huge number.
  size_t cells = map.width > 0 && map.height > 0 ? static_cast<size_t>(map.width) * static_cast<size_t>(map.height) : 0;
  // Checks the bytes left before resizing, so a cut-off file costs no big allocation. On failure
  // the vector stays empty and nothing is read.
  auto read = [&](std::vector<uint8_t>& bytes, size_t count) {
    bool whole = in.position() + static_cast<int64_t>(count) <= in.length();
    if (whole) bytes.resize(count);
    for (uint8_t& byte : bytes) byte = in.ReadByte();
    return whole;
  };
  for (int32_t i = 0; i < map.layers_count; ++i) {
    auto& layer = map.layers.emplace_back();
    layer.offset_y = in.ReadFloat(), layer.quantunization_y = in.ReadFloat();
    if (!cells) continue;
    if (!read(layer.heights, cells)) return {};
    // The version is tested first because older files have no colour flag; reading one would shift
    // everything after it.
    layer.has_color = map.version >= withColors && in.ReadByte() == 1;
    if (layer.has_color && !read(layer.colors, cells * 3)) return {};
  }
  return map;
}

// Nothing calls it yet.
SceneObject* HeightMapUtils::CreateMesh(const HeightMapData& map) {
  SceneObject* root = SceneObject::Create("HeightMapMesh Layer");
  auto material = std::make_shared<Material>();
  material->color = {0, 0, 1, 0.7f};
  material->lit = false;
  material->transparent = material->bothSides = true;
  auto columns = static_cast<uint32_t>(std::max<int16_t>(map.width, 0)),
       rows = static_cast<uint32_t>(std::max<int16_t>(map.height, 0));
  for (size_t layer = 0; layer < map.layers.size(); ++layer) {
    auto mesh = std::make_shared<Mesh>();
    for (uint32_t c = 0; c < columns; ++c) {
      for (uint32_t r = 0; r < rows; ++r) {
        Vector3 point{map.offset_x + map.quantumization_xz * static_cast<float>(c), map.height_up,
                      map.offset_z + map.quantumization_xz * static_cast<float>(r)};
        // Cells without ground still get a vertex, at height_up, as the indices below count on a
        // full grid.
        point.y = map.GetHeight(point, layer).value_or(map.height_up);
        mesh->vertices.push_back({point});
        uint32_t i = c * rows + r;
        // Joins the vertex to its neighbours in the previous column and row, which the first ones
        // lack. With 4 rows, c = 1 and r = 1 give i = 5 and the triangles 5, 4, 0 and 0, 1, 5.
        if (c && r) mesh->triangles.insert(mesh->triangles.end(), {i, i - 1, i - rows - 1, i - rows - 1, i - rows, i});
      }
    }
    mesh->ComputeNormals();
    auto* shown = SceneObject::Create(fmt::format("HeightMapMesh Layer{}", layer), root)->Add<MeshRenderer>();
    shown->mesh = mesh;
    shown->sharedMaterials = {material};
  }
  return root;
}
