#pragma once
#include "engine/Bundle.h"

struct FieldElement;
struct FieldObjectElement;

/// Something that the master data places on a field.
class FieldObjectController : public Component {
 public:
  const FieldObjectElement* element = nullptr;
  static FieldObjectController* Create(const Asset& model, const FieldObjectElement& element);
  void Delete() { Destroy(&object()); }
  void Hide() { object().active(false); }
  void Appear() { object().active(true); }
};

/// Places the things that the master data has for a field, each for its time.
class FieldObjectManager {
 public:
  Event<FieldObjectController*> onAdd;
  const std::vector<Ref<FieldObjectController>>& fieldObjectList() const { return placed; }

  Task ResetFieldObjects(int32_t mapNumber);
  /// One of those that the field may have; all who give the same seed see the same one.
  Task CreateFieldFixedObject(const FieldElement* field, int32_t randomSeed);
  void ClearObjectData();
  /// Shows what has begun and removes what has ended.
  void UpdateTimes();

 private:
  /// What will come later; it is loaded, but not seen.
  struct Waiting {
    const FieldObjectElement* element;
    Ref<FieldObjectController> controller;
  };
  Task ArrangementObject(const FieldObjectElement* element, std::string lowSuffix);
  Task ArrangementHideObject(const FieldObjectElement* element, std::string lowSuffix);
  void Announce(FieldObjectController* placedObject);
  std::vector<Ref<FieldObjectController>> placed;
  std::vector<Waiting> might;
  Ref<SceneObject> fixedObject;
};
