#pragma once
#include "ui/framework/DialogBase.h"

struct TutorialTipsElement;

/// Pages that explain something when it first matters.
class TutorialTipsDialog : public DialogBase {
 public:
  static TutorialTipsDialog* Create(std::vector<const TutorialTipsElement*>) {
    return NotBuilt("pages of tips"), nullptr;
  }
};
