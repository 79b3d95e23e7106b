/*
 * Measures and cuts UTF-8 texts by taking one character after another off the front and adding up
 * widths from a sorted table, with the display language deciding the ambiguous ones.
 */
#include "core/EastAsianWidth.h"

#include "core/StringTable.h"
#include "core/Utf16.h"

namespace {

using enum EastAsianWidth::EastAsianWidthKind;

struct Range {
  char32_t first, last;
  EastAsianWidth::EastAsianWidthKind kind;
};
constexpr Range ranges[] = {
// of Unicode 11, without the neutral ones
#include "core/EastAsianWidths.inc"
};

int32_t Width(char32_t c) {
  if (c > 0xFFFF) return 2;  // counts as two neutral halves, whatever it looks like
  return EastAsianWidth::IsFullWidth(c) ? 2 : 1;
}

}  // namespace

EastAsianWidth::EastAsianWidthKind EastAsianWidth::GetKind(char32_t c) {
  // Finds the first range that ends at or after `c`, so the table must be sorted and free of
  // overlaps; a gap between ranges means neutral.
  auto range = std::ranges::lower_bound(ranges, c, {}, &Range::last);
  return range != std::end(ranges) && range->first <= c ? range->kind : Neutral;
}

bool EastAsianWidth::IsFullWidth(char32_t c) {
  auto kind = GetKind(c);
  if (kind != Ambiguous) return kind == Full || kind == Wide;
  switch (StringTable::languageType()) {
    case LanguageType::Japanese:
    case LanguageType::Korean:
    case LanguageType::Chinese:
    case LanguageType::Taiwanese:
      return true;
    default:
      return false;
  }
}

int32_t EastAsianWidth::GetStringByte(std::string_view value) {
  int32_t width = 0;
  while (!value.empty()) width += Width(TakeCharacter(value));
  return width;
}

std::string EastAsianWidth::Substring(std::string_view value, int32_t width) {
  std::string_view rest = value;
  // Bytes up to the end of the last character that fitted. With width 3, two wide characters leave
  // 1, then -1, so only the first is kept.
  size_t fitting = 0;
  while (!rest.empty() && (width -= Width(TakeCharacter(rest))) >= 0) fitting = value.size() - rest.size();
  return std::string(value.substr(0, fitting));
}
