/*
 * Small widgets that show state and animate it frame by frame. Their setters store a goal or a
 * flag, and OnUpdate does the moving and returns early when there is nothing to animate. The gauge
 * and the experience bar close a share of the remaining distance each frame and snap to the goal
 * once they are near. The blinking texts and the search banner run on timers instead.
 */
#include "ui/widgets/DisplayWidgets.h"

#include "core/wordings/widgets.h"
#include "engine/Canvas.h"

namespace {
void SetText(const Ref<Label>& label, const std::string& text) {
  if (label) label->text(text);
}
/// The share of the way to a goal that is covered in this frame.
float Step(float speed) { return Clamp01(frameClock.gameDelta * speed); }
bool Same(float a, float b) { return std::abs(a - b) < 1e-6f * std::max(1.f, std::max(std::abs(a), std::abs(b))); }
}  // namespace

void IconTextPair::Widgets(Template& t) {
  t.optional(image, "image");
  t(text, "text");
}
// The :: is needed, because the bare name would find the member itself and not the helper above.
void IconTextPair::SetText(const std::string& textStr) { ::SetText(text, textStr); }

void LabelTextPair::Widgets(Template& t) {
  t(label, "label");
  t(text, "text");
}
void LabelTextPair::SetText(const std::string& labelStr, const std::string& textStr) {
  ::SetText(label, labelStr);
  ::SetText(text, textStr);
}

// --- GaugeImage

void GaugeImage::Widgets(Template& t) {
  t.optional(gaugeImage, "gaugeImage");
  t.value(AnimationSpeed, "AnimationSpeed");
  t.value(minValue, "minValue");
  t.value(maxValue, "maxValue");
}
void GaugeImage::OnCreated() {
  if (!gaugeImage) gaugeImage = object().Get<Image>();
  // Both colours start as the image's own, so a colour left out in SetFullColor stays what the
  // image had.
  if (gaugeImage) fullColor = normalColor = gaugeImage->color();
}
void GaugeImage::SetMinMax(float min, float max) {
  minValue = min, maxValue = max;
  currentValue = std::clamp(currentValue, min, std::max(min, max));
  transitionValue = std::clamp(transitionValue, min, std::max(min, max));
}
// Stores the value as a share of the range: 50 in 0 to 200 is 0.25. A range of zero or less counts
// as full, which also avoids dividing by it. With a transition only the goal is set and OnUpdate
// glides there; without one, a running glide is stopped and the bar is drawn at once.
void GaugeImage::SetValue(float value, bool transition) {
  float range = maxValue - minValue;
  currentValue = range > 0 ? (std::clamp(value, minValue, maxValue) - minValue) / range : 1;
  isPlayingTransitionAnimation = transition;
  if (transition) return;
  transitionValue = currentValue;
  UpdateImage();
}
void GaugeImage::SetFullColor(std::optional<Color> normal, std::optional<Color> full) {
  isChangeColorWhenFull = true;
  normalColor = normal.value_or(normalColor);
  fullColor = full.value_or(fullColor);
}
void GaugeImage::UpdateImage() {
  if (!gaugeImage) return;
  if (isChangeColorWhenFull) gaugeImage->color(Same(transitionValue, 1) ? fullColor : normalColor);
  gaugeImage->fillAmount(transitionValue);
}
void GaugeImage::OnUpdate() {
  if (!isPlayingTransitionAnimation) return;
  transitionValue = Lerp(transitionValue, currentValue, Step(AnimationSpeed));
  // Gliding by shares comes ever closer without a clear end. The snap ends it and lets a full bar
  // reach exactly 1, which UpdateImage needs for the full colour.
  if (std::abs(transitionValue - currentValue) < 0.01f) {
    transitionValue = currentValue;
    isPlayingTransitionAnimation = false;
  }
  UpdateImage();
}

// --- LevelExpBar

void LevelExpBar::Widgets(Template& t) {
  t(expGaugeAfter, "expGaugeAfter");
  t.optional(expGaugeBefore, "expGaugeBefore");
}
void LevelExpBar::Init(int32_t level, float expProgress, float maxLevel) {
  beforeLevel = level;
  maxValue = maxLevel;
  // Level and progress make one number, level 3 with a quarter being 3.25. A glide to 5.5 thus
  // fills the bar through levels 3 and 4 and halfway through 5.
  expGaugeTo = expGaugeCurrent = static_cast<float>(level) + expProgress;
  expGaugeAfter->fillAmount(expProgress);
  if (!expGaugeBefore) return;
  expGaugeBefore->object().active(true);
  expGaugeBefore->fillAmount(expProgress);
}
void LevelExpBar::SetAfterParameter(int32_t level, float expProgress) {
  expGaugeTo = static_cast<float>(level) + expProgress;
  animating = true;
}
void LevelExpBar::OnUpdate() {
  if (!animating) return;
  expGaugeCurrent = Lerp(expGaugeCurrent, expGaugeTo, Step(10));
  if (std::abs(expGaugeCurrent - expGaugeTo) < 0.01f) {
    expGaugeCurrent = expGaugeTo;
    animating = false;
  }
  float level = std::floor(expGaugeCurrent), part = expGaugeCurrent - level;
  // At the highest level the part is 0 and the bar would look empty, so this case is drawn full
  // and in its own colour.
  bool full = Same(expGaugeCurrent, maxValue);
  // A part just below 1 is taken as the start of the next level.
  expGaugeAfter->fillAmount(full ? 1 : part > 0.999f ? 0 : part);
  expGaugeAfter->color(full ? look::lamp : look::good);
  // The old progress belongs to the starting level only, so its bar disappears once the glide has
  // left that level.
  if (expGaugeBefore) expGaugeBefore->object().active(static_cast<int32_t>(level) == beforeLevel);
}

// --- BlinkingUI

void BlinkingUI::Widgets(Template& t) {
  t.list(blinkingTargets, "blinkingTargets");
  t.value(blinkingInterval, "blinkingInterval");
}
void BlinkingUI::SetAlpha(size_t index, float alpha) {
  // Indexes beyond the list and empty targets are skipped; OnlyShow(SIZE_MAX) relies on this to
  // hide everything.
  if (index < blinkingTargets.size() && blinkingTargets[index]) {
    blinkingTargets[index]->GetOrAdd<CanvasGroup>()->alpha(alpha);
  }
}
void BlinkingUI::OnlyShow(size_t index) {
  for (size_t i = 0; i < blinkingTargets.size(); ++i) SetAlpha(i, i == index ? 1 : 0);
}
void BlinkingUI::SetText(const std::vector<std::string>& texts) {
  for (size_t i = 0; i < std::min(texts.size(), blinkingTargets.size()); ++i) {
    Label* label = blinkingTargets[i] ? blinkingTargets[i]->Get<Label>() : nullptr;
    if (label) label->text(texts[i]);
  }
  // The size_t picks the overload by index; a plain 0 could also be a null pointer and would be
  // ambiguous.
  texts.size() > 1 ? Blink(texts.size()) : Stop(size_t{0});
}
void BlinkingUI::Blink(size_t num) {
  OnlyShow(SIZE_MAX);
  blinkingTimer = 0;
  currentDisplayNum = std::min(num, blinkingTargets.size());
  // Blinking needs at least one target, which also keeps the modulo in OnUpdate from dividing by
  // zero.
  blinking = currentDisplayNum > 0;
  if (blinking && blinkingTargets[0]) blinkingTargets[0]->active(true);
}
void BlinkingUI::Stop(const SceneObject* displayObject) {
  auto found = std::ranges::find(blinkingTargets, displayObject);
  // An object that is not in the list gives the list's size as index, so nothing is shown.
  Stop(static_cast<size_t>(found - blinkingTargets.begin()));
}
void BlinkingUI::Stop(size_t displayIndex) {
  blinking = false;
  currentDisplayNum = 1;
  OnlyShow(displayIndex);
}
void BlinkingUI::OnUpdate() {
  if (!blinking) return;
  blinkingTimer += frameClock.gameDelta;
  // Quickly in and out again, and well seen in between.
  SetAlpha(currentDispIndex, 1 - std::pow(std::abs(std::cos(std::numbers::pi_v<float> * blinkingTimer)), 10.f));
  if (blinkingTimer < blinkingInterval) return;
  SetAlpha(currentDispIndex, 0);
  currentDispIndex = (currentDispIndex + 1) % currentDisplayNum;
  SetAlpha(currentDispIndex, 0);
  blinkingTimer = 0;
}

// --- MatchingMessage

void MatchingMessage::Widgets(Template& t) {
  t(messageText, "messageText");
  t(timerText, "timerText");
}
void MatchingMessage::isFoundRoom(bool value) {
  found = value;
  // Starts the count anew, so a search that is resumed begins at 00:00.
  startTime = frameClock.realTime;
  timerText->text("");
  messageText->text(Say(value ? Text::DMatchingUI5 : Text::DMatchingUI3));
}
void MatchingMessage::OnUpdate() {
  // Once found or cancelled, the timer must stay empty, and writing on would fill it again. While
  // searching, 75 seconds show as 01:15.
  if (cancelled || found) return;
  auto seconds = static_cast<int>(frameClock.realTime - startTime);
  timerText->text(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
}
void MatchingMessage::Cancelled() {
  cancelled = true;
  messageText->text(Say(Text::DMatchingUI10));
  timerText->text("");
  for (Tween* tween : object().GetAllBelow<Tween>()) {
    // The delay leaves the message readable before the tweens run backwards. It has to stay well
    // below the 2 given to DestroyAfter, or the object goes before they are done.
    tween->delay = 1.25f;
    tween->Sample(1, false);
    tween->PlayReverse();
  }
  DestroyAfter(&object(), 2);
}
