#pragma once
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "engine/Tween.h"
#include "ui/framework/ButtonWidgets.h"

class ControlPadIcon;

/// An arcana in the colour of its type. As a card it also glows, and it flies off when it is picked.
class ArcanaIcon : public Component {
 public:
  using Arcana = PvPvEBattleRoyalArcanaElement;
  /// Without an element nothing is seen.
  void SetElement(const Arcana* element);
  /// It was picked, or another one was.
  void OnSelected();
  void OnNotSelected();
  void OnEnabled() override;
  void Widgets(Template& t) override;

 private:
  void HideLevel();
  void RemoveCard(double seconds);
  SceneObject* PlayEffect(const std::string& name, float seconds);
  bool isCard = false;
  Ref<Image> background, iconImage;
  Ref<Label> lvText;
  Ref<SceneObject> cardEffect;
};

class ArcanaDescription : public Component {
 public:
  Ref<ArcanaIcon> arcanaIcon;
  Ref<Label> nameText, descriptionText;
  void SetElement(const PvPvEBattleRoyalArcanaElement* element);
  void OnSelected();
  void OnNotSelected();
  void Widgets(Template& t) override;
};

/// A slot for an owned arcana.
class ArcanaPickedIcon : public ButtonControlBase<ArcanaPickedIcon> {
 public:
  using Arcana = PvPvEBattleRoyalArcanaElement;
  const Arcana* arcanaElement = nullptr;  ///< none once it was picked
  virtual void SetElement(const Arcana* element);
  virtual void OnSelected();
  virtual void OnNotSelected();
  void Widgets(Template& t) override;

 protected:
  Ref<ArcanaIcon> arcanaIcon;
};

/// One that can be picked, with its description.
class ArcanaUnpickIcon : public ArcanaPickedIcon {
 public:
  Ref<ControlPadIcon> padIcon;
  void SetElement(const Arcana* element) override;
  void OnSelected() override;
  void OnNotSelected() override;
  /// To its icon, so that it hides nobody.
  void Fold(bool fold);
  void Widgets(Template& t) override;

 private:
  void ShowWords();
  bool folded = false;
  float width = 0;  // unfolded
  Ref<Label> chooseText;
  Ref<ArcanaDescription> arcanaDetails;
};
