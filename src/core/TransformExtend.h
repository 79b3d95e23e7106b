#pragma once

// One part of an object's place or size within its parent.

inline void SetLocalPosX(SceneObject& node, float x) {
  node.localPosition({x, node.localPosition().y, node.localPosition().z});
}
inline void SetLocalPosY(SceneObject& node, float y) {
  node.localPosition({node.localPosition().x, y, node.localPosition().z});
}
inline void SetLocalPosZ(SceneObject& node, float z) {
  node.localPosition({node.localPosition().x, node.localPosition().y, z});
}
inline void AddLocalPosX(SceneObject& node, float amount) {
  node.localPosition(node.localPosition() + Vector3{amount});
}
inline void AddLocalPosY(SceneObject& node, float amount) {
  node.localPosition(node.localPosition() + Vector3{0, amount});
}
inline void AddLocalPosZ(SceneObject& node, float amount) {
  node.localPosition(node.localPosition() + Vector3{0, 0, amount});
}
inline void SetLocalScaleX(SceneObject& node, float x) {
  node.localScale({x, node.localScale().y, node.localScale().z});
}
inline void SetLocalScaleY(SceneObject& node, float y) {
  node.localScale({node.localScale().x, y, node.localScale().z});
}
inline void SetLocalScaleZ(SceneObject& node, float z) {
  node.localScale({node.localScale().x, node.localScale().y, z});
}
