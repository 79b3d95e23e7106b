#include "ui/widgets/TranslationButton.h"

#include "api/CommonApi.h"
#include "engine/Parts.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/InformTextWindow.h"

using State = TranslationButton::TranslationState;

void TranslationButton::Widgets(Template& t) {
  t.optional(button, "button");
  t.optional(buttonImage, "buttonImage");
}
