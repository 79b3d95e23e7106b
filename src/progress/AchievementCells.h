#pragma once
#include "progress/AchievementInfo.h"
#include "ui/widgets/items/ItemAmountIcon.h"

/// The part of a widget that shows rewards: a title, or else icons.
class IAchieveRewardUI {
 public:
  using RewardInfo = AchievementElement::RewardInfo;
  Event<const RewardInfo&> onClickRewardIcon;

  void UpdateRewards(const AchievementElement& element) { UpdateRewards(element.characterTitleId, element.rewards); }
  void UpdateRewards(int32_t titleId, const std::vector<RewardInfo>& rewards);

 protected:
  void Parts(Template& t);

 private:
  static constexpr float iconSize = 140;
  void SetRewardCharacterTitle(int32_t titleId);
  void SetRewardIcon(const std::vector<RewardInfo>& rewards);
  Ref<SceneObject> _rewardIconRoot, _rewardTitleRoot;
  Ref<Label> _rewardTitleText;
  std::vector<Ref<ItemAmountIconButton>> icons;
};

/// Equal rewards become one.
std::vector<AchievementElement::RewardInfo> MergedRewards(const std::vector<AchievementElement::RewardInfo>& rewards);

/// A row of a list of achievements. A click on its button receives the reward.
class AchievementItemCellView : public ButtonControlBase<AchievementItemCellView>, public IAchieveRewardUI {
 public:
  static constexpr const char* Path = "UGUI/Achievement/AchievementItemCellView";
  const AchievementInfo& achievementInfo() const { return info; }
  void UpdateContent(AchievementInfo achievementInfo);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void UpdateProgress();
  AchievementInfo info;
  Ref<Label> _titleText, _progressText, _lockText;
  Ref<ButtonTextPair> _receiveButton;
  Ref<SceneObject> _progressRoot, _lockedRoot;
  Ref<Image> _progressBar;
};

/// A star for something reached in a tower.
class TowerAchieveProgressIcon : public Component {
 public:
  static constexpr const char* resourcePath = "UGUI/Achievement/TowerAchieveProgressIcon";
  /// One that is cleared just now lights up after so many seconds.
  void SetInfo(bool isClear, bool isClearNow, float delay);
  void Widgets(Template& t) override;

 private:
  Task LightUp(float delay);
  void Lit(bool on);
  Ref<Image> _image;
  Ref<SceneObject> _effect;
};

/// An achievement of a wave, with its star.
class WaveAchieveRow : public Component {
 public:
  void SetInfo(const AchievementElement& achievement);
  void Widgets(Template& t) override { t(name, "name"), t(icon, "icon"); }

 private:
  Ref<Label> name;
  Ref<TowerAchieveProgressIcon> icon;
};
