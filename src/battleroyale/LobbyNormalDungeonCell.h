#pragma once
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"
#include "ui/framework/DialogBase.h"

class BlinkingUI;
struct ArenaRankElement;
struct PvPvEBattleRoyalElement;

/// A dungeon, with the power that it asks for: the current one of the lobby, or one of a list. Also a rank of the
/// arena.
class LobbyNormalDungeonCell : public Component {
 public:
  using Elements = std::vector<const PvPvEBattleRoyalElement*>;
  using Ranks = std::vector<const ArenaRankElement*>;
  const PvPvEBattleRoyalElement* currentElement = nullptr;  ///< none for a rank

  void SetView(const PvPvEBattleRoyalElement& element, const Elements& allElements, int32_t combatPower,
               Function<void()> onClick);
  void SetSelectView(const PvPvEBattleRoyalElement& element, int32_t combatPower, bool selected,
                     Function<void()> onClick);
  void SetSelectView(Ranks rankElements, int32_t combatPower, bool selected);
  void SetSelect(bool select) { Show(selectFrame, select); }
  /// The next harder one, or null.
  static const PvPvEBattleRoyalElement* GetNextCombatPower(const PvPvEBattleRoyalElement& current,
                                                           const Elements& allElements);
  void Widgets(Template& t) override;

 private:
  template <class T>
  static void Show(const Ref<T>& optional, bool on);
  void SetElement(const PvPvEBattleRoyalElement& element);
  void SetNeed(int32_t combatPower, int32_t need);
  void SetAction(Function<void()> onClick);
  Ref<Label> titleText, contentPowerLabel, contentPowerValue, needSeasonEquipment, subRankText, disableText;
  Ref<Image> image;
  Ref<SceneObject> seasonEffect, badge, selectFrame, disablePanel, subRankPanel;
  Ref<BlinkingUI> blinkingUI;
  Ref<ButtonTextPair> button;
};

/// All dungeons, or all ranks of the arena, side by side.
class LobbyNormalDungeonSelectDialog : public MessageDialogBase_Rich<bool, int32_t> {
 public:
  using Cell = LobbyNormalDungeonCell;
  /// Reports whether one was chosen, and its number.
  static LobbyNormalDungeonSelectDialog* Create_Normal(Function<void(bool, int32_t)> result);
  static LobbyNormalDungeonSelectDialog* Create_Arena(Function<void(bool, int32_t)> result);
  void AddDungeonCell(Cell::Elements dungeonElements, int32_t currentDungeonId, int32_t combatPower);
  void AddDungeonCell(std::vector<Cell::Ranks> ranks, const PvPvEBattleRoyalCharacterRankInfo& rankInfo,
                      int32_t combatPower);
  /// Leads to what the season pays, if it does.
  void SetRewardButton(int32_t seasonId);
  void ClearAllCells();

  bool OnBackKey() override;
  void SelectCancelObject() override { noButton->button()->Select(); }
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  static LobbyNormalDungeonSelectDialog* Create(Function<void(bool, int32_t)> result);
  Cell* AddCell();
  void ScrollTo(size_t index);
  Ref<ButtonTextPair> noButton, detailButton;
  Ref<Cell> cellPrefab;
  std::vector<Ref<Cell>> cells;
};
