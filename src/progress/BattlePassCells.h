#pragma once
#include "progress/BattlePassDatas.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/MainUIPart.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/items/ItemAmountIcon.h"

enum class UIManagerKind : int32_t;

/// What a level gives: above for everyone, below for those with the premium pass.
class BattlePassRewardLevelCell : public Component {
 public:
  static constexpr const char* Path = "UGUI/BattlePass/BattlePassRewardLevelCell";
  Event<int32_t> onClickItem;  ///< an item, or 0 for money
  const BattlePassSeasonLevelsElement* element() const { return level; }

  void SetInfo(const BattlePassSeason& season, const BattlePassSeasonLevelsElement* element,
               const BattlePassUserData& data);
  void SetNone();
  void SetReceived(bool receiveFree, bool receivePaid);
  void SetRewardLocked(bool lockFree, bool lockPaid);
  void SetCurrent(bool isCurrentLv) { _currentObject->active(isCurrentLv); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void SetPaidRewards(int32_t times);
  Ref<IconTextPair> _dayText;
  Ref<ItemAmountIconButton> _freeIcon;
  std::array<Ref<ItemAmountIconButton>, 2> _paidIcons;
  Ref<Graphic> _freeReceived, _freeLocked;
  std::vector<Ref<Graphic>> _paidReceived, _paidLocked;
  Ref<SceneObject> _freeLockObject, _paidLockObject, _currentObject;
  const BattlePassSeasonLevelsElement* level = nullptr;
};

/// The player's level with its gauge, and what the week may still bring.
class BattlePassSeasonProgressCell : public Component {
 public:
  ButtonTextPair* lvUpButton() const { return _lvUpButton.get(); }
  void SetInfo(const BattlePassUserData& data) { Show(data, false); }
  /// Counts on from what it shows, or says that the level has changed.
  void UpdateInfo(const BattlePassUserData& data);
  void Widgets(Template& t) override;

 private:
  void Show(const BattlePassUserData& data, bool animated);
  Ref<LabelTextPair> _level;
  Ref<Label> _expValue, _expSumValue;
  Ref<Image> _gaugeImage;
  Ref<ButtonTextPair> _lvUpButton;
  int32_t lv = -1;
  int64_t exp = 0, weeklyExp = 0;
};

/// On the main UI, while a season runs.
class BattlePassIcon : public ButtonControlBase2<int32_t> {
 public:
  void SetName(const std::string& name) { _nameText->text(name); }
  void OnNoticeChanged(UIManagerKind kind, int32_t noticeCount);
  void OnEnabled() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> _iconImage;
  Ref<Label> _nameText;
  Ref<SceneObject> _noticeBadge;
};

class BattlePassPanel : public MainUIPart {
 public:
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate(const BattlePassUserData& data);
  void ClickDetail(int32_t id);

 private:
  using MainUIPart::OnUpdate;
  Ref<BattlePassIcon> icon;
};
