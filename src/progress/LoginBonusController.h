#pragma once
#include "net/messages/BattlePass.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/SmartScrollController.h"
#include "ui/widgets/items/ItemAmountIcon.h"

struct LoginBonusDetailElement;

/// A day in the calendar of a login bonus.
class LoginBonusCell : public Component {
 public:
  static constexpr const char* Path = "UGUI/LoginBonus/LoginBonusCell";
  bool IsNextItem = false;

  /// A day that is cleared bears a stamp; that of today is still to come.
  void Set(int32_t day, bool isClear, bool today, const LoginBonusDetailElement* element);
  void StartStampTween(Function<void()> callBack);
  void SkipStampTween();
  /// Points out what tomorrow brings.
  void SetNext();
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Button> _button;
  Ref<Label> _titleText;
  Ref<ItemAmountIconButton> _itemIcon;
  Ref<Image> _stampImage;
  Ref<SceneObject> _nextObj, _grayOut;
  TaskHandle<void> stamping;
  Function<void()> stamped;
};

/// The calendar of one bonus: a row for each week.
class TotalLoginBonusContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/LoginBonus/TotalLoginBonusContentView";
  Ref<RectTransform> _baseObj;
  Ref<Label> _messageText, _closeText;
  Ref<ScrollView> _scrollView;
  Ref<SmartScrollController> _smartScrollController;
  Ref<Button> _touchArea;
  Ref<SceneObject> _completePanel, _closeTextPanel;
  void Widgets(Template& t) override;
};

class TotalLoginBonusContentViewController : public FrameContentViewControllerAbstract<TotalLoginBonusContentView> {
 public:
  using BonusDayPair = LoginBonusInfoGetResponsePacket::BonusDayPair;
  static constexpr int32_t cellCountInBar = 7;

  /// With `isStaging`, today's stamp is set before the player's eyes.
  void SetData(BonusDayPair loginBonusInfo, bool isStaging);
  void OnCreated() override;

 private:
  Task SetUp(int32_t shownDay, bool isStaging);
  Task SetBackground();
  Task LoadImage(std::string path, Ref<Image> target);
  void LoadBar(SceneObject* bar, int32_t index);
  void OnClick();
  Task ShowTodayBonusItem();
  Task ShowNextLoginBonusItem();
  Task Complete();
  Task SlideToNextCycle();
  Task NextLoginBonus();
  bool isLastDay() const { return bonus.day == finalDay; }

  BonusDayPair bonus;
  int32_t finalDay = 1, shownCycle = 0;
  bool staging = false, disableSkip = false, showedTodayBonusItem = false;
  static inline bool isFadeOut = false;  ///< the page before has covered the screen
  Ref<LoginBonusCell> todayCell, nextLoginBonusCell, stampAnimationCell;
};

/// Shows the bonuses of a login one after the other, the most important first.
class LoginBonusController : public FrameWindowController {
 public:
  static LoginBonusController* Create(std::shared_ptr<LoginBonusInfoGetResponsePacket> info, bool isStaging);
  UIManagerKind uiManagerKind() const override { return UIManagerKind::None; }
  bool canReturnToHome() const override { return false; }
  std::string frameTitle() const override;
  /// Shows the next bonus, or closes the window after the last.
  void LeavePage(int32_t bonusId);
  bool isLastPage() const { return categoryInfoList().size() <= 1; }

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;

 private:
  std::string title;
  std::shared_ptr<LoginBonusInfoGetResponsePacket> loginBonusInfo;
  bool isStaging = false;
};
