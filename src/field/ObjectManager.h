#pragma once

/// Things on the map that characters use, such as chairs.
class ObjectManager : public Component {
 public:
  enum class ObjectType : int32_t { Chair, Non };
  static std::string ObjectTypeToTag(ObjectType type);
  static ObjectType TagToObjectType(std::string_view tag);

  /// Takes in what is tagged on a map.
  void AddObject(SceneObject* map);
  void AddObject(SceneObject& root, std::span<const std::string_view> tags);
  void Remove(SceneObject& root);
  void Cleanup();
  void Reset() { layoutObjectList.clear(); }
  SceneObject* GetNearPosObject(Vector3 position, float distance, std::string_view tag) const;
  static Vector3 GetSitdownChairPosition(const SceneObject& chair);

 private:
  std::vector<Ref<SceneObject>> layoutObjectList;
};
