#pragma once
#include "core/StringTable.h"

/// Looks up characters first in the font of the display language: the same sign is drawn differently in each country.
class FontFallbackController {
 public:
  static void SetFallbackFontAssetTable(LanguageType type);
};
