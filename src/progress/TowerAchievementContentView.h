#pragma once
#include "progress/AchievementCells.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/TabView.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

struct PvPvEBattleRoyalElement;

/// A wave of a tower: a star for each achievement, and one button for all their rewards.
class TowerAchievementItemCellView : public ButtonControlBase<TowerAchievementItemCellView>, public IAchieveRewardUI {
 public:
  static constexpr const char* templatePath = "UGUI/Achievement/TowerAchieveItemCellView";
  using Elements = std::vector<const AchievementElement*>;
  const Elements& elements() const { return achievements; }
  /// Wave 0 stands for an achievement of its own.
  void UpdateContent(int32_t waveCount, Elements elements);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> _titleText;
  Ref<ButtonTextPair> _receiveButton;
  Ref<SceneObject> _progressRoot;
  Elements achievements;
};

class TowerAchievementContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/Achievement/TowerAchievementContentView";
  Ref<Label> _titleText, _messageText;
  Ref<TabView> _tabView;
  Ref<ScrollView> _scrollRect;
  Ref<ButtonTextPair> _closeButton;
  std::vector<Ref<SceneObject>> cellList;
  void Widgets(Template& t) override;
};

/// What can be achieved in a tower, wave by wave.
class TowerAchievementContentViewController : public FrameContentViewControllerAbstract<TowerAchievementContentView> {
 public:
  static TowerAchievementContentViewController* Create();
  void StartContent(const PvPvEBattleRoyalElement& element);
  /// Of all towers.
  static AchievementLists GetAchieveInfoList(const AchievementState& state);

 private:
  using Elements = TowerAchievementItemCellView::Elements;
  void UpdateRows();
  Task Receive(Elements elements);
  std::vector<std::pair<int32_t, Elements>> waveDict;
  ItemDetailPopup itemDetail;
};
