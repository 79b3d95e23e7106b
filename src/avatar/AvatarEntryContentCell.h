#pragma once
#include "types/AvatarDisplay.h"
#include "types/EquipParts.h"

/// A row that says what a character has on one part.
class AvatarEntryContentCell : public Component {
 public:
  Ref<Label> partNameLabel, itemNameLabel;
  void Widgets(Template& t) override;

  /// The rows of a whole look: hair, face, weapon, clothes and accessories.
  static void Create(const AvatarDisplay& look, SceneObject* parent);
  // Null where there is nothing to name.
  static AvatarEntryContentCell* Create(OtherParts part, int32_t id, SceneObject* parent);
  static AvatarEntryContentCell* Create(AvatarParts part, int32_t itemId, SceneObject* parent);
  static AvatarEntryContentCell* CreateCell(const std::string& partName, const std::string& itemName,
                                            SceneObject* parent);
};
