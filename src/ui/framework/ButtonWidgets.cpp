#include "ui/framework/ButtonWidgets.h"

#include "ui/framework/FocusOverlay.h"

Color ButtonTextPair::color() const {
  if (_button && _button->targetGraphic()) return _button->targetGraphic()->color();
  if (_button && _button->dull()) return UIUtil::DefaultUnavailableColor;
  return _text ? _text->color() : colors::white;
}

void ButtonTextPair::color(Color value) {
  if (!_button) return;
  if (_button->targetGraphic()) return _button->targetGraphic()->color(value);
  _button->dull(value == UIUtil::DefaultUnavailableColor);  // it draws its frame itself
}

void ButtonTextPair::WaitUntilRead() {
  constexpr float reading = 1;
  StartTask([this]() -> Task {
    auto ready = [this](bool isReady) {
      UIExtension::CanvasGroup(object()).interactable(isReady);
      _button->dull(!isReady);
    };
    ready(false);
    co_await Seconds(reading);
    ready(true);
  });
}

void ButtonTextPair::Widgets(Template& t) {
  t.own(_button, "_button");
  t(_text, "_text");
}
void ButtonIconText::Widgets(Template& t) {
  ButtonTextPair::Widgets(t);
  t(_icon, "_icon");
}
void ButtonGemText::Widgets(Template& t) {
  ButtonTextPair::Widgets(t);
  t(_gemText, "_gemText");
}

// --- the lock

void ButtonIconNoticeText::Widgets(Template& t) {
  ButtonIconText::Widgets(t);
  t.optional(_notice, "_notice");
  t.optional(_lockIcon, "_lockIcon");
  t.optional(_unlockAnimationObject, "_unlockAnimationObject");
  t.value(_isLocked, "_isLocked");
}

void ButtonIconNoticeText::OnCreated() {
  if (_notice) _notice->object().active(false);
  isLocked(_isLocked);
}

void ButtonIconNoticeText::isLocked(bool value) {
  _isLocked = value;
  if (_lockIcon) {
    _lockIcon->object().active(value);
    _lockIcon->SetAlpha(1);
  }
  if (_unlockAnimationObject) _unlockAnimationObject->active(false);
}

Task ButtonIconNoticeText::Unlock() {
  FocusOverlay others(object());
  if (_unlockAnimationObject) {
    _unlockAnimationObject->active(true);
    UIUtil::PlayTween(_unlockAnimationObject.get());
  }
  if (_lockIcon) TweenAlpha::Begin(_lockIcon->object(), 1, 0, 1);
  co_await Seconds(2.5);
  isLocked(false);
}

// --- progress

void ProgressBar::Widgets(Template& t) {
  t(barForeGroundTrans, "barForeGroundTrans");
  t.optional(progressNumText, "progressNumText");
}

void ProgressBar::OnCreated() {
  if (barForeGroundTrans) barForeGroundTrans->Anchors({0, 0}, {0, 1});
}

void ProgressBar::SetProgressValue(float value) {
  if (value == currentProgress) return;
  currentProgress = value;
  if (barForeGroundTrans) {
    auto* bar = barForeGroundTrans->object().GetOrAdd<TweenRectTransformAnchors>();
    bar->fromMin = bar->toMin = {};
    bar->fromMax = {barForeGroundTrans->anchorMax().x, 1};
    bar->toMax = {value, 1};
    bar->Start(0.2f);
  }
  if (progressNumText) {
    auto* number = progressNumText->object().GetOrAdd<TweenNumber>();
    number->format = "{0}%";
    number->from = number->value();
    number->to = value * 100;
    number->Start(0.2f);
  }
}
