#pragma once
#include "items/InventoryAndMailItem.h"
#include "progress/AchievementWindowController.h"
#include "progress/BattlePassCells.h"

/// The rewards of the season, level by level.
class BattlePassRewardContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/BattlePass/BattlePassRewardContentView";
  Ref<Label> _seasonTitle, _freeRewardTitle, _paidRewardTitle;
  Ref<LabelTextPair> _seasonLimit;
  Ref<BattlePassSeasonProgressCell> _progressCell;
  Ref<ButtonTextPair> _receiveButton, _toShopButton;
  Ref<Button> _bannerButton, _previewButton, _achieveButton;
  Ref<BattlePassRewardLevelCell> _loopRewardCell;
  Ref<ScrollView> _rewardScroll;
  Ref<Image> _bannerImage;
  Ref<SceneObject> _rewardNoticeBadge, _achieveNoticeBadge, _paidLockObject, _unlockAnimationObject;
  std::vector<Ref<BattlePassRewardLevelCell>> levelCells;
  void Widgets(Template& t) override;
};

class BattlePassRewardContentViewController : public FrameContentViewControllerAbstract<BattlePassRewardContentView> {
 public:
  static constexpr const char* LastBannerCheckSeasonKey = "LastBannerCheckSeason";
  static constexpr int32_t CheckPointPerLv = 5;  ///< the cell at the edge shows the next of these levels

  void OnStartContent(std::shared_ptr<const BattlePassSeason> shownSeason);
  /// Lets the player buy levels.
  static Task LvUpTask();
  void OnUpdate() override;

 private:
  static const BattlePassUserData& data();
  void SetUpButtons();
  /// Does nothing while something else goes on here.
  void Run(const char* key, Function<Task()> procedure);
  Task UpdateContent();
  void UpdateCells();
  void OnScrollValueChanged(Vector2 normalizedPosition);
  int32_t LevelToShow(float scrolled);
  Task Receive();
  Task ShowReceived(BattlePassUserData before, BattlePassUserData after);

  // --- the premium pass
  void OnClickShop();
  Task PassItemUseTask();
  Task ShopTask();
  Task ShowUnlocked();
  Task PlayUnlockAnimation();

  // --- pictures
  Task BannerTask();
  Task PreviewTask();

  std::shared_ptr<const BattlePassSeason> season;
  std::optional<DateTime> limitDate;
  std::optional<InventoryAndMailItem> inventoryAndMailItem;
  ItemDetailPopup itemDetail;
};

/// The missions of the season.
class BattlePassAchievementContentView : public AchievementContentView {
 public:
  static constexpr const char* Path = "UGUI/BattlePass/BattlePassAchievementContentView";
  Ref<Label> _seasonTitle;
  Ref<BattlePassSeasonProgressCell> _progressCell;
  Ref<Button> _rewardButton;
  Ref<SceneObject> _rewardNoticeBadge, _achieveNoticeBadge;
  void Widgets(Template& t) override;
};

class BattlePassAchievementContentViewController : public AchievementContentViewController {
 public:
  void OnStartContent(std::shared_ptr<const BattlePassSeason> season, int32_t selectedAchieveNo);
  static AchievementLists GetAchieveInfoList(const AchievementState& state);

 protected:
  AchievementLists Lists(const AchievementState& state) const override { return GetAchieveInfoList(state); }
  int32_t defaultCategory() const override { return static_cast<int32_t>(Category::BattlePass_Daily); }
  Task UpdateContent() override;

 private:
  BattlePassAchievementContentView& view();
  void ShowProgress();
  Task LvUp();
  std::shared_ptr<const BattlePassSeason> season;
};

class BattlePassWindowController : public FrameWindowController {
 public:
  enum class Category : int32_t { Reward = 1, Achieve };
  /// Opens on an achievement, or on the rewards.
  static BattlePassWindowController* Create(int32_t openAchieveId = 0);
  /// Closes with the season: what it offers would count for the next one.
  void OnUpdate() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  Task Open(int32_t achieveId);
  void HideTabs();
  std::shared_ptr<const BattlePassSeason> season;
  int32_t openAchieveId = 0;
};
