#pragma once
#include "progress/AchievementCells.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/SmartScrollController.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

/// The tab of a category.
class AchievementCategoryCellView : public ButtonControlBase<AchievementCategoryCellView> {
 public:
  int32_t category = 0;
  void SetTitle(const std::string& title) { _titleText->text(title); }
  void SetNotice(bool on) { _noticeIcon->active(on); }
  void Widgets(Template& t) override;

 private:
  Ref<Label> _titleText;
  Ref<SceneObject> _noticeIcon;
};

class AchievementContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/Achievement/AchievementContentView";
  Ref<SceneObject> _startDashRoot, _categoryRoot, _footerRoot;
  Ref<ScrollView> _startDashScrollRect, _contentScrollRect;
  Ref<SmartScrollController> _smartScrollController;
  Ref<ButtonTextPair> _allReceiveButton;
  Ref<Label> _noContentText;
  std::vector<Ref<AchievementCategoryCellView>> categoryCells;
  void Widgets(Template& t) override;
};

/// A page of missions: tabs, a list, and their rewards.
class AchievementContentViewController : public FrameContentViewControllerAbstract<AchievementContentView> {
 public:
  using Category = AchievementElement::Category;

  /// Opens on this achievement, if the page lists it.
  void Start(int32_t selectedAchieveNo);
  virtual void Init();
  bool HasAnyReward() const;

  static AchievementLists GetAchieveInfoList(const AchievementState& state);
  /// What players see of a category. Rewards wait for others to be cleared, or even received.
  static std::vector<AchievementInfo> GetDispAchieveList(Category category, const AchievementState& state,
                                                         bool rewardsWaitForRewards = false);
  static std::string GetCategoryText(Category category);
  /// Receives the rewards that can be received, and shows what came of it.
  static Task GainRewards(std::vector<AchievementInfo> infos);

 protected:
  // --- what other pages do in their own way
  virtual AchievementLists Lists(const AchievementState& state) const { return GetAchieveInfoList(state); }
  virtual int32_t defaultCategory() const { return static_cast<int32_t>(Category::Daily); }
  virtual std::string TabText(int32_t key) const { return GetCategoryText(static_cast<Category>(key)); }
  virtual SceneObject* TabRoot() { return contentView()->_categoryRoot.get(); }
  virtual void UpdateCategoryList();
  /// All missions are done: there is nothing more to show.
  virtual bool isFinished() const { return false; }
  virtual Task UpdateContent();

  /// Asks the server for everything that the page shows.
  Task UpdateAchieveInfoList();
  void ShowSelected();
  void ShowCategory(int32_t category, std::optional<int32_t> selectIndex = {});
  /// Says that all missions are done, and closes the window.
  void ShowFinished();

  AchievementLists achievementInfoList;
  int32_t selectedCategory = -1;
  int32_t firstSelectAchieveNo = 0;

 private:
  const std::vector<AchievementInfo>* ListOf(int32_t category) const;
  std::pair<int32_t, std::optional<int32_t>> GetSelectCategory();
  void SetAllReceiveButtonInteractable(bool existReward);
  void LoadCell(SceneObject* cell, int32_t index);
  void Receive(std::vector<AchievementInfo> infos);
  ItemDetailPopup itemDetail;
};

/// The missions of the first days: a tab for each day.
class StartDashAchievementContentViewController : public AchievementContentViewController {
 public:
  void Init() override;
  static AchievementLists GetAchieveInfoList(const AchievementState& state);

 protected:
  AchievementLists Lists(const AchievementState& state) const override { return GetAchieveInfoList(state); }
  int32_t defaultCategory() const override;
  std::string TabText(int32_t key) const override;
  SceneObject* TabRoot() override;
  void UpdateCategoryList() override;
  bool isFinished() const override;
  Task UpdateContent() override;
};

/// The missions of a season's battles.
class RankedBattleAchievementContentViewController : public AchievementContentViewController {
 public:
  static AchievementLists GetAchieveInfoList(const AchievementState& state);

 protected:
  AchievementLists Lists(const AchievementState& state) const override { return GetAchieveInfoList(state); }
  int32_t defaultCategory() const override { return static_cast<int32_t>(Category::Season); }
};

/// The missions for beginners: a single list.
class BeginnerAchievementContentViewController : public AchievementContentViewController {
 public:
  void Init() override;
  static AchievementLists GetAchieveInfoList(const AchievementState& state);

 protected:
  AchievementLists Lists(const AchievementState& state) const override { return GetAchieveInfoList(state); }
  int32_t defaultCategory() const override { return static_cast<int32_t>(Category::Beginner); }
  bool isFinished() const override;
};

/// The window of each of these pages.
class AchievementWindowController : public FrameWindowController {
 public:
  static AchievementWindowController* Create(UIManagerKind kind, int32_t selectedAchieveNo = 0);
  UIManagerKind uiManagerKind() const override { return type; }
  void OnUpdate() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  enum class CategoryType : int32_t { Achievement };
  template <class Controller>
  void AddPage();
  UIManagerKind type{};
  int32_t selectedAcieveNo = 0;
};
