#pragma once
#include "progress/BattlePassDatas.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/dialogs/ImageDialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"
#include "ui/widgets/items/ItemAmountIcon.h"

/// Asks up to which level the player wants to buy, and shows the price and what it brings.
class BattlePassLvUpDialog : public YesNoGemDialog {
 public:
  /// Reports the level, or nothing.
  static BattlePassLvUpDialog* Create(Function<void(std::optional<int32_t>)> resultAction);
  /// What the levels after `from` cost, up to `to`.
  static int32_t PriceOf(const BattlePassSeason& season, int32_t from, int32_t to);

  void CalcCost();
  void OnPlus() { SetLevel(toLv + 1); }
  void OnMinus() { SetLevel(toLv - 1); }
  /// Halves go to the even neighbour.
  void OnValue(float value) { SetLevel(static_cast<int32_t>(std::nearbyint(value))); }
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  void SetLevel(int32_t level);
  BattlePassRewards RewardsOfLevels() const;
  void ShowRewards(const BattlePassRewards& rewards);
  ItemAmountIconButton& Icon(size_t index);

  Ref<ScrollView> _itemScrollRect;
  Ref<LabelTextPair> _currentLv;
  Ref<Label> _toLvText;
  Ref<Slider> _lvSlider;
  Ref<Button> _lvPlusButton, _lvMinusButton;
  std::vector<Ref<ItemAmountIconButton>> itemCells;
  std::optional<BattlePassSeason> season;
  int32_t nowLv = 0, toLv = 0;
  TaskBlockGroup blocks;
  ItemDetailPopup itemDetail{CanvasManager::Layer::Dialog};
};
