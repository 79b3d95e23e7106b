#pragma once

/// How wide texts are in the way East Asian limits count: wide characters 2, others 1.
class EastAsianWidth {
 public:
  enum class EastAsianWidthKind : int32_t { Full, Half, Wide, Narrow, Ambiguous, Neutral };

  static EastAsianWidthKind GetKind(char32_t c);
  /// Ambiguous characters are wide where the display language is an East Asian one.
  static bool IsFullWidth(char32_t c);
  static int32_t GetStringByte(std::string_view value);
  /// As much of the text as fits into the width.
  static std::string Substring(std::string_view value, int32_t width);
};
