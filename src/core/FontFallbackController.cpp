/*
 * Hands the fonts an order of search for the given language. Every order names all five faces, so
 * a character that the first one lacks can still be found in another; languages without a case
 * start with Japanese.
 */
#include "core/FontFallbackController.h"

#include "engine/Font.h"

void FontFallbackController::SetFallbackFontAssetTable(LanguageType type) {
  using enum Fonts::Face;
  switch (type) {
    case LanguageType::Korean:
      return Fonts::SetFallback({Korean, Japanese, Chinese, Taiwanese, Thai});
    case LanguageType::Chinese:
      return Fonts::SetFallback({Chinese, Taiwanese, Japanese, Korean, Thai});
    case LanguageType::Taiwanese:
      return Fonts::SetFallback({Taiwanese, Chinese, Japanese, Korean, Thai});
    case LanguageType::Thai:
      return Fonts::SetFallback({Thai, Chinese, Taiwanese, Japanese, Korean});
    default:
      return Fonts::SetFallback({Japanese, Korean, Chinese, Taiwanese, Thai});
  }
}
