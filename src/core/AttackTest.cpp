#include "core/AttackTest.h"

#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Mesh.h"

namespace {

constexpr int slices = 24;

/// Points of a half circle between two angles; x is the distance from the axis, y the way along it.
void AddArc(std::vector<Vector2>& outline, float center, float radius, int fromDegrees, int toDegrees) {
  for (int angle = fromDegrees; angle <= toDegrees; angle += 15) {
    outline.push_back(Vector2{std::cos(angle * degrees), std::sin(angle * degrees)} * radius + Vector2{0, center});
  }
}

/// Half of the shape, cut along its axis.
std::vector<Vector2> Outline(const AttackCollisionElement& record, float adjust) {
  float radius = record.shape_radius, length = record.shape_length;
  std::vector<Vector2> outline;
  switch (record.shape_type) {
    case AttackCollisionElement::SHAPE_TYPE_SPHERE:
      AddArc(outline, 0, radius * adjust, -90, 90);
      break;
    case AttackCollisionElement::SHAPE_TYPE_CYLINDER:
      AddArc(outline, 0, radius, -90, 0);
      AddArc(outline, length, radius, 0, 90);
      break;
    case AttackCollisionElement::SHAPE_TYPE_CONE:
      outline = {{0, 0}, {length * std::tan(record.shape_center_angle / 2 * degrees), length}, {0, length}};
      break;
    case AttackCollisionElement::SHAPE_TYPE_CYLINDER_2:
      outline = {{0, 0}, {radius, 0}, {radius, length}, {0, length}};
      break;
  }
  return outline;
}

/// The outline turned about the z axis.
std::shared_ptr<Mesh> Turned(const std::vector<Vector2>& outline) {
  auto mesh = std::make_shared<Mesh>();
  for (Vector2 point : outline) {
    for (int slice = 0; slice <= slices; ++slice) {
      float angle = slice * 360.f / slices * degrees;
      mesh->vertices.push_back({{point.x * std::cos(angle), point.x * std::sin(angle), point.y}});
    }
  }
  uint32_t row = slices + 1;
  for (uint32_t a = 0; a + row + 1 < mesh->vertices.size(); ++a) {
    if (a % row == slices) continue;
    for (uint32_t corner : {a, a + row, a + 1, a + 1, a + row, a + row + 1}) mesh->triangles.push_back(corner);
  }
  mesh->ComputeNormals();
  return mesh;
}

}  // namespace

SceneObject* AttackTest::createHitAreaDrawer(const AttackCollisionElement& record, float adjust) {
  auto outline = Outline(record, adjust);
  if (outline.empty()) return nullptr;
  auto* object = SceneObject::Create("HitArea");
  auto* renderer = object->Add<MeshRenderer>();
  renderer->mesh = Turned(outline);
  renderer->material({.color = colors::red.WithAlpha(0.4f), .transparent = true, .bothSides = true});
  return object;
}

// Nothing calls it yet.
std::vector<SceneObject*> AttackTest::testMake(const std::vector<const AttackCollisionGroupElement*>& acge) {
  std::vector<SceneObject*> drawers;
  for (auto* entry : acge) {
    auto* record = gr().attackCollisionData.Find(entry->hit_area_no);
    if (auto* drawer = record ? createHitAreaDrawer(*record) : nullptr) {
      drawer->active(false);
      drawers.push_back(drawer);
    }
  }
  return drawers;
}
