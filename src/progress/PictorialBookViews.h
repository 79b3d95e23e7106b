#pragma once
#include "progress/PictorialBookUtil.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"
#include "ui/widgets/items/ItemAmountIcon.h"

/// An object in the grid.
class PictorialBookElementIcon : public ButtonControlBase<PictorialBookElementIcon> {
 public:
  static constexpr const char* Path = "UGUI/PictorialBook/PictorialBook/PictorialBookElementIcon";
  void Set(const PictorialBookElementDisplayData& data);
  /// Only the picture.
  void SetIcon(const std::string& iconName);
  void Widgets(Template& t) override;

 private:
  Ref<ItemIconImage> _icon;
  Ref<Image> _noticeIcon, _gauge;
  Ref<SceneObject> _gaugeRoot, _lockRootObj;
  Ref<Label> _lvText, _lockText;
};

/// All objects of a category, with one that is chosen.
class PictorialBookElementIconList : public Component {
 public:
  using Data = std::shared_ptr<PictorialBookElementDisplayData>;
  Event<const Data&> onSelectItem;

  /// Takes the place of what was there.
  void AddRangeItem(std::vector<Data> items);
  void UpdateItem(const Data& item);
  void Refresh();
  void SelectItem(const Data& item);
  void SelectFirstItem();
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> _noneText;
  Ref<ScrollView> _scrollRect;
  std::vector<Ref<PictorialBookElementIcon>> icons;
  std::vector<Data> leaderItemList;
  int32_t selectingCellId = 0;
};

/// All about the chosen object.
class PictorialBookElementDetailView : public Component {
 public:
  Event<> onClickAnalysis;
  void Set(std::shared_ptr<const PictorialBookElementDisplayData> dispData, TaskBlockGroup& blocks);
  // The texts have levels from 1.
  void SetLockIcon(int32_t level, bool isLock) { _infoTab.at(level - 1)->isLocked(isLock); }
  TaskHandle<void> PlayUnlockAnimation(int32_t level) { return _infoTab.at(level - 1)->UnlockWithAnimation(); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void SetLevel();
  void SetRewardIcon();
  void SetInfoText(int32_t infoLevel);
  void ExplainLock(int32_t infoLevel) const;

  Ref<Label> _titleText, _lvText, _expText, _rewardLabelText, _rewardAllReceivedText, _infoText;
  Ref<Image> _icon, _expBar;
  Ref<Button> _rewardInfoButton;
  Ref<SceneObject> _rewardItemRoot, _rewardAllReceivedPanel;
  std::vector<Ref<ButtonIconNoticeText>> _infoTab;
  Ref<ButtonTextPair> _analysisButton;
  std::vector<Ref<ItemAmountIconButton>> rewardIconList;
  std::shared_ptr<const PictorialBookElementDisplayData> data;
  Ref<OkDialog> displayDialog;
  TaskBlockGroup* blocks = nullptr;  // of the page
  ItemDetailPopup itemDetail;
};

/// What a level brings.
class PictorialBookLevelRewardView : public Component {
 public:
  void Set(const PictorialBookObjectLevelElement& levelElement, int32_t currentLv, Function<void(int32_t)> onClick);
  void Widgets(Template& t) override;

 private:
  Ref<Label> _levelText;
  Ref<Image> _levelTextBackground, _hidePanel;
  Ref<SceneObject> _rewardItemListRoot;
};

/// What every level of an object brings.
class PictorialBookRewardInfoDialog : public OkDialog {
 public:
  static PictorialBookRewardInfoDialog* CreatePictorialBookRewardInfoDialog(int32_t id, int32_t currentLv);
  void Widgets(Template& t) override;

 private:
  Ref<ScrollView> _levelRewardRoot;
  TaskBlockGroup blocks;
  ItemDetailPopup itemDetail;
};
