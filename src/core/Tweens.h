#pragma once
#include "engine/Canvas.h"
#include "engine/Tween.h"

using TweenAnchors = TweenRectTransformAnchors;
using TweenTextCharacter = TweenVisibleCharacters;

/// Opens or closes a mask: what is cut off, in fractions of its rectangle (left, bottom, right, top).
class TweenMaskPadding : public Tween {
 public:
  Vector4 from{}, to{};
  static TweenMaskPadding* Begin(SceneObject& object, Vector4 from, Vector4 to, float duration, float delay = 0) {
    auto* tween = object.GetOrAdd<TweenMaskPadding>();
    tween->from = from, tween->to = to;
    tween->Start(duration, delay);
    return tween;
  }

 protected:
  void Apply(float factor, bool) override {
    auto* mask = object().Get<RectMask>();
    if (!mask) return;
    Vector2 size = mask->rect().size();
    Vector4 padding{};
    for (size_t i = 0; i < 4; ++i) padding[i] = (from[i] + (to[i] - from[i]) * factor) * (i % 2 ? size.y : size.x);
    mask->padding(padding);
  }
};
