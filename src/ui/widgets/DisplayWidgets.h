#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"
#include "engine/Tween.h"

class IconTextPair : public Component {
 public:
  Ref<Image> image;
  Ref<Label> text;
  void SetText(const std::string& textStr);
  void Widgets(Template& t) override;
};

class LabelTextPair : public Component {
 public:
  Ref<Label> label, text;
  void SetText(const std::string& labelStr, const std::string& textStr);
  void Widgets(Template& t) override;
};

/// A bar that fills, at once or gliding.
class GaugeImage : public Component {
 public:
  Ref<Image> gaugeImage;  ///< without one, that of the own object
  bool isPlayingTransitionAnimation = false;
  float AnimationSpeed = 5;

  void SetMinMax(float min, float max);
  void SetValue(float value, bool transition = false);
  /// A full bar has a colour of its own.
  void SetFullColor(std::optional<Color> normal, std::optional<Color> full);
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void UpdateImage();
  float minValue = 0, maxValue = 1, currentValue = 0, transitionValue = 0;
  bool isChangeColorWhenFull = false;
  Color fullColor, normalColor;
};

/// Experience that runs up through one level after the other.
class LevelExpBar : public Component {
 public:
  Ref<Image> expGaugeAfter, expGaugeBefore;
  void Init(int32_t level, float expProgress, float maxLevel);
  void SetAfterParameter(int32_t level, float expProgress);
  bool isAnimating() const { return animating; }
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  float maxValue = 0, expGaugeTo = 0, expGaugeCurrent = 0;  // level + part of the next
  int32_t beforeLevel = 0;
  bool animating = false;
};

/// Several texts or pictures that take turns in one place.
class BlinkingUI : public Component {
 public:
  std::vector<Ref<SceneObject>> blinkingTargets;
  float blinkingInterval = 1, blinkingTimer = 0;
  /// One text stays; several take turns; without any, the first target stays as it is.
  void SetText(const std::vector<std::string>& texts);
  void Blink(size_t num);
  void Stop(const SceneObject* displayObject);
  /// Beyond the list, nothing is shown.
  void Stop(size_t displayIndex);
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void SetAlpha(size_t index, float alpha);
  void OnlyShow(size_t index);
  size_t currentDispIndex = 0, currentDisplayNum = 0;
  bool blinking = false;
};

/// The banner over a search for a battle.
class MatchingMessage : public Component {
 public:
  Ref<Label> messageText, timerText;
  bool isFoundRoom() const { return found; }
  void isFoundRoom(bool value);
  /// Says so, and leaves.
  void Cancelled();
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  double startTime = 0;
  bool found = false, cancelled = false;
};
