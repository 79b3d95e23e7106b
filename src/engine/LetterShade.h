#pragma once
#include "engine/Graphics.h"
#include "engine/Painter.h"

namespace engine {

/// As long as it lives, white letters are drawn in these colours, blended over each of them.
class LetterShade {
 public:
  explicit LetterShade(const Paint& paint);
  ~LetterShade();
  LetterShade(const LetterShade&) = delete;

 private:
  Paint paint;
  const Paint* before;
};

/// Its letters run from one colour into others, as long as they are white.
class ShadedLabel : public Label {
 public:
  void shade(const Paint& value) { paint = value, Redraw(); }
  void Draw(DrawList& list) override {
    LetterShade shade(paint);
    Label::Draw(list);
  }

 private:
  Paint paint;
};

}  // namespace engine
