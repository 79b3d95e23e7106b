#pragma once
#include "battleroyale/ArcanaDatas.h"
#include "battleroyale/ArcanaIcons.h"
#include "ui/framework/DialogBase.h"

class CountPanel;
class DungeonControllerSuperClass;

/// One arcana on offer.
class PvPvEBattleRoyalTowerArcanaPickCell : public ButtonControlBase<PvPvEBattleRoyalTowerArcanaPickCell> {
 public:
  Ref<ArcanaDescription> arcanaIcon;
  const PvPvEBattleRoyalArcanaElement* arcanaElement = nullptr;
  void SetElement(const PvPvEBattleRoyalArcanaElement* element);
  /// One after the other.
  void OnAppear(size_t index);
  void OnSelected();
  void OnNotSelected();
  void Widgets(Template& t) override { t(arcanaIcon, "arcanaIcon"); }

 private:
  void Leave();
};

/// Where the player picks arcana between the waves of a tower. It hides after each choice and waits for the next offer.
class PvPvEBattleRoyalTowerArcanaPickDialog : public MessageDialogBase_Rich<> {
 public:
  static constexpr double pickSendDelay = 3;
  /// `onPicked` runs for each one.
  static SceneObject* Create(Function<void()> onPicked, DungeonControllerSuperClass* controller);

  bool OnBackKey() override { return true; }
  void SelectFirstObject() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  using Cell = PvPvEBattleRoyalTowerArcanaPickCell;
  void OnUpdateUnpicked(const ArcanaDatas::List& offer);
  void UpdateTexts();
  void DispUnpicked();
  void OnPick(Cell* cell);
  Ref<CountPanel> countPanel;
  Ref<Label> timeText;
  Ref<SceneObject> cellRoot;
  Ref<DungeonControllerSuperClass> controller;
  Function<void()> resultAction;
  std::vector<Ref<Cell>> unpickedslots;
  ArcanaDatas::List nextUnpickIds;  // on offer, and not shown yet
  double nextUnpickDispTime = 0, nextPickSendTime = 0;
  int32_t pickedArcanaID = 0;  // not sent yet
};
