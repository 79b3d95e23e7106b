#pragma once
#include "types/ISelectableObject.h"

struct DropEventPacket;
struct DropItemData;
struct DropPickResponsePacket;
struct ItemElement;

/// An item that lies on the field.
class MobDropObject : public ISelectableObject {
 public:
  int32_t uid = 0;
  const ItemElement* itemElement = nullptr;
  int32_t itemAmount = 0;
  int32_t relicItemValue = 0;
  Vector3 destPosition;
  Ref<SceneObject> gameObject;  ///< gone once it was picked up
  std::string overheadName() const;
  double disappearTime() const { return touchEnableEndTime; }

  Type selectableType() const override { return Type::Drop; }
  bool selected() const override { return isSelected; }
  void selected(bool value) override { isSelected = value; }
  Vector3 position() const override { return place; }
  bool forceSelect() const override { return false; }
  bool hasInteractCondition() const override { return true; }
  bool enableAutoInteract() const override { return false; }
  float toPlayerDistSqr() const override;

 private:
  friend class MobDropManager;
  Vector3 place, origPosition, dest2DPosition;
  Ref<SceneObject> flightObject;
  bool flies = true, isSelected = false, isTouchSent = false;
  double spawnTime = 0, touchEnableStartTime = 0, touchEnableEndTime = 0;
};

/// What monsters leave behind.
class MobDropManager : public Component {
 public:
  Event<MobDropObject*> onAdd;
  const std::vector<std::shared_ptr<MobDropObject>>& objectList() const { return drops; }
  /// The nearest drop that the player can pick up now, or null.
  const std::shared_ptr<MobDropObject>& selectCandidate() const { return candidate; }

  void Add(const DropEventPacket& packet);
  void Add(const DropItemData& data, int32_t index = -1);
  /// The action button was used on something.
  void OnAction(ISelectableObject* chosen);
  void Touch(MobDropObject& drop);
  /// Somebody has picked it up, or couldn't.
  void Remove(const DropPickResponsePacket& answer);
  void Remove(int32_t uid);
  void Reset();
  /// A range of 0 is no limit.
  MobDropObject* GetNearestObject(Vector3 position, float range = 0) const;
  static Color GetColor(const ItemElement& item);
  static void ApplyColor(SceneObject& object, Color color);

  void OnUpdate() override;

 private:
  void Show(MobDropObject& drop, bool fliesNow);
  Vector3 GetDropPosition(Vector3 base, float radius, int32_t index) const;
  std::optional<Vector3> FreeSlot(Vector3 base, int32_t index) const;
  bool IsFree(Vector3 planePoint, Vector3 base) const;
  static void UpdateFlight(MobDropObject& drop);
  static void Vanish(MobDropObject& drop);
  static bool IsCandidate(const MobDropObject& drop);
  std::vector<std::shared_ptr<MobDropObject>> drops;
  std::shared_ptr<MobDropObject> candidate;
  Ref<SceneObject> root;
  Quaternion dropPlaneRotation;  // turns the ground so that x runs across the screen
};
