#pragma once
#include "progress/RankPoint_RankingBarController.h"
#include "progress/TowerAchievementContentView.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

struct ArenaRewardElement;
struct ArenaSeasonElement;

/// The first three places have a medal. Hides the image and answers false for others.
bool ShowMedal(Image& image, int32_t ranking);

/// What one rank, or some places, are paid.
class ArenaRankRewardCellView : public Component {
 public:
  static constexpr const char* templatePath = "UGUI/Arena/ArenaRankRewardCellView";
  Event<int32_t> onClickRewardIcon;
  virtual void UpdateRankContent(const ArenaRewardElement& element);
  /// The places go up to the next element's.
  virtual void UpdateRankingContent(const ArenaRewardElement& element, const ArenaRewardElement* nextElement);
  void Widgets(Template& t) override;

 private:
  void UpdateRewards(const ArenaRewardElement& element);
  Ref<Image> rankIcon;
  Ref<Label> titleText;
  Ref<SceneObject> rewardIconRoot;
  std::vector<Ref<ItemAmountIconButton>> icons;
};

/// The page that shows what an arena season pays, by rank and by place.
class ArenaRankRewardContentViewController : public FrameContentViewControllerAbstract<TowerAchievementContentView> {
 public:
  enum class Tab : int32_t { None, Ranking, Rank };
  static ArenaRankRewardContentViewController* Create();
  /// In a window of its own.
  static void Open(int32_t seasonId);
  void StartContent(int32_t seasonId);
  bool SwitchTab(Tab tab);
  virtual void OnClickReward(int32_t itemNo) { detail.Open(itemNo, taskBlockGroup); }

 private:
  std::vector<const ArenaRewardElement*> rankElements, rankingElements;
  Tab currentTab = Tab::None;
  ItemDetailPopup detail;
};
