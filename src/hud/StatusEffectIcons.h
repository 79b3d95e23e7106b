#pragma once
#include "engine/Template.h"
#include "skills/StatusEffectData.h"

/// A row with the icons of what acts on a character; the newest ones are shown.
class StatusEffectIcons : public Component {
 public:
  static constexpr size_t IconCountMax = 12;
  void OnAddIcon(const StatusEffectData::Element& element);
  void OnDeleteIcon(int32_t id);
  void ClearIcons();
  /// Shows what this character has, from now on.
  void Follow(StatusEffectData& effects);

  void Widgets(Template& t) override { t.value(_iconSize, "_iconSize"); }

 private:
  struct Icon {
    int32_t id;
    Ref<SceneObject> image;
  };
  void ShowNewest();
  Vector2 _iconSize{32, 32};
  std::vector<Icon> iconList;  // the oldest first
};
