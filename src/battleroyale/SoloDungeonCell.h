#pragma once
#include "items/InventoryAndMailItem.h"
#include "progress/AchievementCells.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/RowList.h"
#include "ui/widgets/items/ItemAmountIcon.h"

class AchievementCategoryCellView;
struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalEnterCountInfo;

/// A group of solo dungeons.
class SoloCategoryButton : public ButtonControlBase2<int32_t> {
 public:
  using Elements = std::vector<const PvPvEBattleRoyalElement*>;
  void SetElement(int32_t newId, const std::string& name);
  // Marked when some tower has a reward to give.
  void UpdateRewardNotify(const std::vector<Elements>& elementss);
  void UpdateRewardNotify(const Elements& elements) { UpdateRewardNotify(std::vector<Elements>{elements}); }
  void Widgets(Template& t) override { t(text, "text"), t(notifyIcon, "notifyIcon"); }

 private:
  Ref<Label> text;
  Ref<SceneObject> notifyIcon;
};

/// A solo dungeon: what it costs, whether it is open, and how far the player has come in a tower.
class SoloDungeonCell : public ButtonControlBase<SoloDungeonCell> {
 public:
  const PvPvEBattleRoyalElement* element = nullptr;
  Event<SoloDungeonCell*> onClickDetail, onClickItem;

  void SetInfo(const PvPvEBattleRoyalElement& dungeon);
  /// Whether the player can pay; `itemCount` counts the entry item, if there is one.
  void UpdateEnterCount(const PvPvEBattleRoyalEnterCountInfo* enterCount,
                        const InventoryAndMailItem::TargetItemInfo* itemCount);
  void SetSelect(bool select);
  void UpdateRewardNotify();
  bool IsOutOfRank() const;
  bool IsLockedByAchieve() const;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void ShowProgress();
  void ShowPrice();
  void ShowLock();
  Task PlayCompleteEffect();
  Task PlayUnlockAnimation();
  Ref<Label> titleText, priceLabel, priceValueText, haveMoneyLabel, haveMoneyValueText;
  Ref<Label> achieveProgressLabel, achieveProgressValueText, outOfRankText;
  Ref<Label> recommendedInspectionLabel, recommendedInspectionValueText, selectButtonText;
  Ref<Button> detailButton;
  Ref<ItemAmountIconButton> itemIcon;
  Ref<SceneObject> notifyIcon, completeIcon, priceRoot, haveMoneyRoot;
  Ref<SceneObject> achieveProgressRoot, achieveProgressEffect;
  Ref<SceneObject> recommendedInspectionRoot, lockPanel, keyIcon, unlockAnimationObj;
};

/// What awaits the player in a tower, wave by wave.
class SoloDungeonDetailDialog : public OkDialog {
 public:
  static SoloDungeonDetailDialog* Create(const PvPvEBattleRoyalElement& element);
  void Widgets(Template& t) override;

 private:
  void OnClickWaveTab(AchievementCategoryCellView* cell);
  std::string Monsters(int32_t wave) const;
  Ref<Label> descTitleText, descValueText, waveTitleText, monsterTitleText, monsterValueText;
  Ref<SceneObject> waveTabRoot;
  Ref<WaveAchieveRow> waveAchievePrefab;
  std::vector<Ref<AchievementCategoryCellView>> waveTabs;
  RowList<WaveAchieveRow> waveAchieveBars;
  const PvPvEBattleRoyalElement* element = nullptr;
};
