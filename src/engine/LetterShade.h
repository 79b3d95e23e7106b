#pragma once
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

}  // namespace engine
