#pragma once
#include "progress/PictorialBookViews.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/CountInput.h"
#include "ui/widgets/DisplayWidgets.h"

/// Chooses how many items an object is analysed with, and shows what that brings.
class PictorialBookAnalysisView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/PictorialBook/PictorialBook/PictorialBookAnalysisView";
  using Data = std::shared_ptr<PictorialBookElementDisplayData>;
  Ref<ButtonTextPair> _analysisButton, _cancelButton;

  void Init(Data displayData, int32_t haveMaterialCount, TaskBlockGroup& blocks);
  int32_t currentInputNum() const { return inputNum; }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void UpdateValue(int32_t useNum);
  void UpdateAnalysisResultUI(int32_t afterLevel, int32_t restExp);
  void UpdateRewardUI(int32_t afterLevel);
  void OnPlusOneButtonClicked();
  void OnResetButtonClicked();
  void Choose(int32_t count);
  /// The level after an analysis with so many items, and what is left over then.
  std::pair<int32_t, int32_t> After(int32_t useNum) const;
  /// No more than the player has, or than it takes to the last level.
  int32_t choiceLimit() const;

  Ref<Label> _title, _analysisResultLabel, _elementName, _levelLabelText, _currentLevelText, _afterLevelText,
      _maxLevelText, _expText, _materialTitleLabel, _materialItemName, _materialNumText, _rewardTitleLabel,
      _rewardNoneText;
  Ref<PictorialBookElementIcon> _pictorialBookElementIcon;
  Ref<SceneObject> _levelArrow, _rewardItemRoot;
  Ref<LevelExpBar> _expGauge;
  Ref<ItemAmountIconButton> _materialIconButton;
  Ref<SliderInput> _materialInputSlider;
  Ref<ButtonTextPair> _materialResetButton, _materialPlusOneLvButton;
  std::vector<Ref<ItemAmountIconButton>> rewardIconList;
  Data data;
  int32_t inputNum = 0, haveMaterialItemCount = 0;
  std::optional<int32_t> shownRewardLevel;
  TaskBlockGroup* blocks = nullptr;  // of the window
  ItemDetailPopup itemDetail;
};

/// Raises the level of an object.
class PictorialBookAnalysisViewController : public FrameWindowController {
 public:
  using Data = std::shared_ptr<PictorialBookElementDisplayData>;
  /// `closed` hears what the object was and is, once something has been used.
  static PictorialBookAnalysisViewController* Create(Data displayData, int32_t haveCount,
                                                     Function<void(Data, Data)> closed);
  UIManagerKind uiManagerKind() const override;

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  void SetHeaderItemIconAmount();
  void OnOkButtonClicked();
  Task Send();
  Task AfterSendProcess(Data afterData, int32_t useCount);
  Task ShowLevelUp(PictorialBookUtil::TotalRewardData rewards);
  Ref<PictorialBookAnalysisView> view;
  Data beforeData, data;
  int32_t haveMaterialItemCount = 0;
  Function<void(Data, Data)> callback;
  bool isUpdated = false, processing = false;
};
