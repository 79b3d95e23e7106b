#pragma once
#include "skills/ActionTouchButton.h"
#include "skills/SkillTouchButton.h"
#include "tutorial/TutorialState.h"
#include "ui/framework/RowList.h"

/// A hand that points at a control. It follows the control, hides with it, and goes with it.
class TutorialTapFinger : public Component {
 public:
  void SetTarget(SceneObject* newTarget) { target = newTarget; }
  void OnLateUpdate() override;
  void Widgets(Template& t) override { t(activeRoot, "activeRoot"); }

 protected:
  /// Where it points, seen from the middle of a target of this size.
  virtual Vector2 GetOffset(Vector2 size) const { return {-0.1f * size.x, 0.1f * size.y}; }
  Ref<SceneObject> activeRoot;

 private:
  void FitTarget();
  Ref<SceneObject> target;
};

/// Shows the way of a finger over the control. Nothing uses it yet.
class TutorialSwipeFinger : public TutorialTapFinger {
 public:
  void SetDirection(Vector2 direction);

 protected:
  Vector2 GetOffset(Vector2) const override { return {}; }
};

/// Null without a target.
struct TutorialGuideCreate {
  static TutorialTapFinger* CreateTapGuide(SceneObject* target);
  static TutorialSwipeFinger* CreateSwipeGuide(SceneObject* target, Vector2 direction);
};

/// Darkens the screen but for a control, the only one that can be touched then. The hole closes in on it.
class TutorialFocusCutout : public Component {
 public:
  static TutorialFocusCutout* Create(SceneObject* target);
  void OnCreated() override { startTime = frameClock.realTime; }
  void OnLateUpdate() override;
  bool isTargetCovered() const;
  void Widgets(Template& t) override { t(cutout, "cutout"), t(effect, "effect"); }

 private:
  Ref<CutoutMask> cutout;
  Ref<Image> effect;
  Ref<SceneObject> target;
  double startTime = 0;
};

/// What the player has to do, and how far it is done.
class TutorialMissionPanel : public Component {
 public:
  using Missions = std::vector<std::shared_ptr<IProgress>>;
  void CreateMissions(Missions missions);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(bar, "bar"); }

 private:
  struct Bar : Component {
    Ref<Label> mission, progress;
    Ref<SceneObject> dash;
    void Widgets(Template& t) override { t(mission, "mission"), t(progress, "progress"), t(dash, "dash"); }
  };
  Ref<Bar> bar;
  RowList<Bar> bars;
  Missions dispMissions;
};

// --- pictures of the buttons that the player should press

/// Something that changes in turns.
class TutorialGuidePanel : public Component {
 public:
  void OnUpdate() override;

 protected:
  static constexpr double modeChangeInterval = 1.5;
  static SkillTouchButton* Picture(SceneObject& place, ShortcutKind kind, const SkillTouchButton::Content& content);
  virtual void SetButtonMode(int32_t mode) = 0;
  int32_t modeMax = 1;

 private:
  double modeChangeTime = 0;
  int32_t modeIndex = -1;
};

/// Attack and skills in turns, beside the step.
class TutorialActionGuidePanel : public TutorialGuidePanel {
 public:
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  void SetButtonMode(int32_t mode) override;

 private:
  Ref<SceneObject> attackIcon, skillIcon, rollIcon;
  Ref<Label> attackText, rollText;
};

class TutorialInteractGuidePanel : public TutorialGuidePanel {
 public:
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  void SetButtonMode(int32_t mode) override;

 private:
  Ref<ActionTouchButton> actionTouchButton;
  Ref<Label> actionText1, actionText2;
};

class TutorialSPSkillGuidePanel : public TutorialGuidePanel {
 public:
  void OnCreated() override;
  void Widgets(Template& t) override { t(attackIcon, "attackIcon"), t(attackText, "attackText"); }

 protected:
  void SetButtonMode(int32_t) override {}

 private:
  Ref<SceneObject> attackIcon;
  Ref<Label> attackText;
};
