#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "types/AvatarDisplay.h"

/// A part of a character's look, by its name.
class AvatarEntryContentCell : public Component {
 public:
  /// Rows for hair, face and everything worn over the equipment.
  static void Create(const AvatarDisplay& look, SceneObject* parent);
  void Widgets(Template& t) override;

 private:
  Ref<Label> partNameLabel, itemNameLabel;
};
