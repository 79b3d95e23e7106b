#include "engine/Tween.h"

#include "engine/Canvas.h"
#include "engine/Template.h"

namespace engine {

float Eased(Ease ease, float t) {
  constexpr float pi = std::numbers::pi_v<float>;
  switch (ease) {
    case Ease::In:
      return 1 - std::cos(t * pi / 2);
    case Ease::Out:
      return std::sin(t * pi / 2);
    case Ease::InOut:
      return (1 - std::cos(t * pi)) / 2;
    case Ease::CubicIn:
      return t * t * t;
    case Ease::CubicOut:
      return 1 - (1 - t) * (1 - t) * (1 - t);
    case Ease::CircularIn:
      return 1 - std::sqrt(1 - t * t);
    case Ease::CircularOut:
      return std::sqrt(1 - (1 - t) * (1 - t));
    case Ease::BackIn:
      return t * t * (2.70158f * t - 1.70158f);
    case Ease::BackOut:
      return 1 - Eased(Ease::BackIn, 1 - t);
    case Ease::BounceIn:
      return 1 - Eased(Ease::BounceOut, 1 - t);
    case Ease::BounceOut:
      for (auto [until, middle, height] : {std::array{1 / 2.75f, 0.f, 0.f},
                                           {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                                           {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f}}) {
        if (t < until) return 7.5625f * (t - middle) * (t - middle) + height;
      }
      return 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f;
    case Ease::ElasticOut:
      return t <= 0 || t >= 1 ? t : std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * pi / 0.3f) + 1;
    default:
      return t;
  }
}

std::vector<Ref<Tween>> Tween::playing;

void Tween::OnCreated() {
  static Subscription steps = Loop::animation.Listen(&Tween::StepAll);
  if (!begun) enabled(false);  // waits until it is played
}

void Tween::OnEnabled() { playing.push_back(this); }
void Tween::OnDisabled() { std::ranges::replace(playing, Ref<Tween>(this), Ref<Tween>()); }

void Tween::StepAll() {
  for (size_t i = 0, count = playing.size(); i < count; ++i) {
    if (Ref<Tween> tween = playing[i]) tween->Step();
  }
  std::erase_if(playing, [](auto& tween) { return !tween; });
}

void Tween::Play(bool onward) {
  forward = onward;
  begun = true;
  waited = 0;
  enabled(true);
}

void Tween::Start(float seconds, float delaySeconds) {
  duration = seconds, delay = delaySeconds;
  Play(true);
  if (seconds > 0) return Reset();
  Sample(place = 1, true);
  enabled(false);
}

void Tween::Reset() {
  waited = 0;
  Sample(place = forward ? 0 : 1, false);
}

void Tween::Sample(float progress, bool isFinished) {
  float factor = Eased(ease, Clamp01(progress));
  Apply(curve.keys.empty() ? factor : curve.At(factor), isFinished);
}

void Tween::Step() {
  float seconds = gameTime ? frameClock.gameDelta : frameClock.realDelta;
  if (waited < delay) {
    waited += seconds;
    if (waited < delay) return;
    seconds = waited - delay;
  }
  float step = duration > 0 ? seconds / duration : 1;
  place += forward ? step : -step;
  if (style == Style::Loop) {
    place -= std::floor(place);
  } else if (style == Style::PingPong && (place < 0 || place > 1)) {
    forward = place < 0;
    place = std::clamp(place < 0 ? -place : 2 - place, 0.f, 1.f);
  }
  bool done = style == Style::Once && (forward ? place >= 1 : place <= 0);
  place = Clamp01(place);
  Sample(place, done);
  if (!done) return;
  enabled(false);
  finished();
}

void Tween::Widgets(Template& t) {
  t.value(duration, "duration"), t.value(delay, "delay"), t.value(group, "group"), t.value(style, "style");
  t.value(ease, "ease"), t.value(curve, "curve"), t.value(gameTime, "gameTime");
}

// --- what they change

float TweenAlpha::value() {
  if (auto* group = object().Get<CanvasGroup>()) return group->alpha();
  auto* graphic = object().Get<Graphic>();
  return graphic ? graphic->color().a : 1;
}

void TweenAlpha::value(float now) {
  auto* graphic = object().Get<Graphic>();
  auto* group = object().Get<CanvasGroup>();
  if (graphic && !group) return graphic->SetAlpha(now);
  (group ? group : object().Add<CanvasGroup>())->alpha(now);
}

Color TweenColor::value() {
  auto* graphic = object().Get<Graphic>();
  return graphic ? graphic->color() : colors::white;
}
void TweenColor::value(Color now) {
  if (auto* graphic = object().Get<Graphic>()) graphic->color(now);
}

Vector3 TweenPosition::value() {
  if (!object().rect()) return object().localPosition();
  Vector2 place = object().rect()->anchoredPosition();
  return {place.x, place.y, 0};
}
void TweenPosition::value(Vector3 now) {
  object().rect() ? object().rect()->anchoredPosition({now.x, now.y}) : object().localPosition(now);
}

void TweenNumber::value(double now) {
  shown = now;
  auto* label = object().Get<Label>();
  if (!label) return;
  std::string text = format;
  auto show = [&](std::string_view place, const std::string& number) {
    if (size_t at = text.find(place); at != std::string::npos) text.replace(at, place.size(), number);
  };
  show("{0}", fmt::format("{:.{}f}", now, decimals));
  show("{0:N0}", fmt::format("{}", fmt::group_digits(std::llround(now))));
  label->text(text);
}

int TweenVisibleCharacters::value() {
  auto* label = object().Get<Label>();
  return label ? label->visibleCharacters() : -1;
}
void TweenVisibleCharacters::value(int now) {
  if (auto* label = object().Get<Label>()) label->visibleCharacters(now);
}

void TweenRectTransformAnchors::Apply(float factor, bool) {
  RectTransform::Of(object()).Anchors(fromMin + (toMin - fromMin) * factor, fromMax + (toMax - fromMax) * factor);
}

}  // namespace engine
