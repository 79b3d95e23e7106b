#pragma once
#include "battleroyale/ArcanaDatas.h"
#include "battleroyale/ArcanaIcons.h"
#include "ui/framework/MainUIPart.h"

/// On the main UI: what the player has collected, and what there is to choose from.
class ArcanaSlots : public MainUIPart {
 public:
  Ref<RectTransform> stick;  ///< the player may put it where the offers stand
  const std::vector<Ref<ArcanaUnpickIcon>>& choices() const { return unpickedslots; }
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void CheckMenuButtonEnable() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void OnUpdatePicked(const ArcanaDatas::List& arcana);
  void OnUpdateUnpicked(const ArcanaDatas::List& arcana);
  void ShowOffer(const ArcanaDatas::List& offer);
  void KeepAboveStick();
  void Pick(size_t index);
  Ref<SceneObject> pickedRoot;
  Ref<RectTransform> offers;
  std::vector<Ref<ArcanaPickedIcon>> pickedslots;
  std::vector<Ref<ArcanaUnpickIcon>> unpickedslots;
  bool folded = false;
  double nextUnpickDispTime = 0;
  std::optional<ArcanaDatas::List> nextUnpickIds;  // on offer, and not shown yet
};
