#pragma once
#include "progress/AchievementCells.h"
#include "progress/AchievementManager.h"
#include "ui/framework/MainUIPart.h"

/// Keeps the next mission for beginners in view on the main UI.
class BeginnerAchievePanel : public MainUIPart, public IAchieveRewardUI {
 public:
  using Target = AchievementManager::BeginnerTarget;
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  /// What comes while the panel is seen waits for its turn.
  void SetInfo(const Target& target);
  void UpdatePanel(const Target& target);
  Task Switch(Target target);
  void OnClickReceive();
  void OnClickReward(const RewardInfo& reward);
  bool usable() const;

  Ref<SceneObject> _root, _receivableAnimRoot, _switchAnimRoot;
  Ref<Label> _nameText, _progressText;
  Ref<ButtonTextPair> _receiveButton;
  Ref<Button> _menuButton;
  std::vector<Ref<Graphic>> _applyTextColors;
  Target currentInfo;
  std::optional<Target> reserveInfo;
};
