#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

namespace engine {

enum class Ease : uint8_t {
  Linear,
  In,
  Out,
  InOut,
  CubicIn,
  CubicOut,
  CircularIn,
  CircularOut,
  BackIn,
  BackOut,
  BounceIn,
  BounceOut,
  ElasticOut,
};
float Eased(Ease ease, float time);

/// Changes something over time. It plays while it is enabled.
class Tween : public Component {
 public:
  enum class Style : uint8_t { Once, Loop, PingPong };
  float duration = 1, delay = 0;  ///< seconds
  int group = 0;                  ///< tells several tweens of an object apart
  Style style = Style::Once;
  Ease ease = Ease::Linear;
  Curve curve;            ///< shapes the progress too, when it has keys
  bool gameTime = false;  ///< follows the game's clock, not the real one
  /// It has come to its end, or, in reverse, to its start.
  Event<> finished;

  /// From where it is.
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  void Play(bool onward);
  /// To the start; when it was played in reverse, to the end.
  void Reset();
  /// Shows this point of the way, from 0 to 1.
  void Sample(float progress, bool isFinished);
  float progress() const { return place; }

  /// Sets it to its start and plays it. Without a duration it shows its end at once.
  void Start(float seconds, float delaySeconds = 0);

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  /// `factor` is 0 at the start and 1 at the end; some easings go beyond.
  virtual void Apply(float factor, bool isFinished) = 0;

 private:
  static void StepAll();
  void Step();
  static std::vector<Ref<Tween>> playing;
  float place = 0, waited = 0;
  bool forward = true, begun = false;
};

/// A tween between two values: `TweenAlpha::Begin(object(), 0, 1, 0.25f)`.
template <class Self, class T>
class TweenOf : public Tween {
 public:
  T from{}, to{};
  /// The one that the object has already is used again.
  static Self* Begin(SceneObject& object, T from, T to, float seconds, float delay = 0) {
    Self* tween = object.GetOrAdd<Self>();
    tween->from = from, tween->to = to;
    tween->Start(seconds, delay);
    return tween;
  }
  virtual T value() = 0;
  virtual void value(T now) = 0;
  void Widgets(Template& t) override {
    Tween::Widgets(t);
    t.value(from, "from"), t.value(to, "to");
  }

 protected:
  void Apply(float factor, bool) override { value(from + (to - from) * factor); }
};

/// Of the object's group, else of its picture or text.
class TweenAlpha : public TweenOf<TweenAlpha, float> {
 public:
  float value() override;
  void value(float now) override;
};
/// How much of a picture is drawn.
class TweenFill : public TweenOf<TweenFill, float> {
 public:
  float value() override { return object().Get<Image>()->fillAmount(); }
  void value(float now) override { object().Get<Image>()->fillAmount(now); }
};
class TweenColor : public TweenOf<TweenColor, Color> {
 public:
  Color value() override;
  void value(Color now) override;
};
/// The anchored position of a rectangle, the local one of other objects.
class TweenPosition : public TweenOf<TweenPosition, Vector3> {
 public:
  Vector3 value() override;
  void value(Vector3 now) override;
};
class TweenScale : public TweenOf<TweenScale, Vector3> {
 public:
  Vector3 value() override { return object().localScale(); }
  void value(Vector3 now) override { object().localScale(now); }
};
/// Angles in degrees, so that it can turn more than once.
class TweenRotation : public TweenOf<TweenRotation, Vector3> {
 public:
  Vector3 value() override { return shown; }
  void value(Vector3 now) override { object().localRotation(Quaternion::Euler(shown = now)); }

 private:
  Vector3 shown;
};
class TweenSize : public TweenOf<TweenSize, Vector2> {
 public:
  Vector2 value() override { return RectTransform::Of(object()).sizeDelta(); }
  void value(Vector2 now) override { RectTransform::Of(object()).sizeDelta(now); }
};
/// A label's number, as whole steps or with decimals.
class TweenNumber : public TweenOf<TweenNumber, double> {
 public:
  std::string format = "{0}";
  int decimals = 0;
  double value() override { return shown; }
  void value(double now) override;

 private:
  double shown = 0;
};
class TweenVisibleCharacters : public TweenOf<TweenVisibleCharacters, int> {
 public:
  int value() override;
  void value(int now) override;

 protected:
  void Apply(float factor, bool) override { value(from + static_cast<int>(std::floor((to - from) * factor))); }
};
/// Both anchors of a rectangle: a bar that grows.
class TweenRectTransformAnchors : public Tween {
 public:
  Vector2 fromMin, fromMax{0, 1}, toMin, toMax{1, 1};
  Vector2 minValue() { return RectTransform::Of(object()).anchorMin(); }
  Vector2 maxValue() { return RectTransform::Of(object()).anchorMax(); }

 protected:
  void Apply(float factor, bool isFinished) override;
};

}  // namespace engine
