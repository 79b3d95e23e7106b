#pragma once
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "engine/Tween.h"
#include "ui/framework/ButtonWidgets.h"

/// A picture of an arcana.
class ArcanaIconBase : public Component {
 public:
  using Arcana = PvPvEBattleRoyalArcanaElement;
  /// Without an element nothing is seen.
  virtual void SetElement(const Arcana*) {}
  /// It was picked, or another one was.
  virtual void OnSelected() {}
  virtual void OnNotSelected() {}
};

/// Flat, in the colour of its type.
class ArcanaIcon : public ArcanaIconBase {
 public:
  void SetElement(const Arcana* element) override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> background, iconImage;
  Ref<Label> lvText;
};

/// A card that glows.
class Arcana3DIcon : public ArcanaIconBase {
 public:
  void SetElement(const Arcana* element) override;
  void OnSelected() override;
  void OnNotSelected() override;
  void OnEnabled() override;
  void Widgets(Template& t) override;

 private:
  void HideLevel();
  void RemoveCard(double seconds);
  static SceneObject* PlayEffect(const std::string& name, float seconds, SceneObject* parent);
  Ref<SceneObject> cardRoot, tapRoot, cardEffect;
  Ref<Label> lvText;
};

class ArcanaDescription : public Component {
 public:
  Ref<ArcanaIconBase> arcanaIcon;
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
  Ref<ArcanaIconBase> arcanaIcon;
};

/// One that can be picked, with its description.
class ArcanaUnpickIcon : public ArcanaPickedIcon {
 public:
  void SetElement(const Arcana* element) override;
  void OnSelected() override;
  void OnNotSelected() override;
  void Widgets(Template& t) override;

 private:
  void HideDetails();
  Ref<ArcanaDescription> arcanaDetails;
};
