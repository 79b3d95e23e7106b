#pragma once
#include "types/DateTime.h"

/// How numbers and dates are written in a country.
struct Culture {
  std::string_view name, shortDatePattern, shortTimePattern, longTimePattern, morning, afternoon;
  std::array<std::string_view, 12> months, shortMonths;
  std::array<std::string_view, 7> days, shortDays;  ///< from Sunday

  static const Culture japanese, english;
  static const Culture* current;
};

/// What can stand in a text in place of `{0}`. Lives no longer than the call.
class FormatValue {
 public:
  FormatValue(std::integral auto number) : value(static_cast<int64_t>(number)) {}
  FormatValue(uint64_t number) : value(number) {}
  FormatValue(bool truth) : value(std::string_view(truth ? "True" : "False")) {}
  FormatValue(float number) : value(number) {}
  FormatValue(double number) : value(number) {}
  FormatValue(std::string_view text) : value(text) {}
  FormatValue(const std::string& text) : value(std::string_view(text)) {}
  FormatValue(const char* text) : value(std::string_view(text)) {}
  FormatValue(DateTime date) : value(date) {}
  FormatValue(std::chrono::seconds span) : value(span) {}

  std::string ToText(std::string_view format) const;

 private:
  std::variant<int64_t, uint64_t, float, double, std::string_view, DateTime, std::chrono::seconds> value;
};

/// Puts values into a text: `{0}`, `{1:N0}`, `{0,5:0.0}`, `{{`. Texts come from data, so a placeholder that is wrong or
/// has no value just stays.
std::string FormatWith(std::string_view text, std::span<const FormatValue> values);
template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
  return FormatWith(text, std::array<FormatValue, sizeof...(Values)>{FormatValue(values)...});
}

/// A date in the current culture: `yyyy/MM/dd HH:mm`, or `d`, `t`, `g` and `G` for the culture's own patterns.
std::string FormatDate(DateTime date, std::string_view pattern, const Culture& culture = *Culture::current);
/// A stretch of time: `hh:mm:ss`, with whole days as `d`.
std::string FormatSpan(std::chrono::seconds span, std::string_view pattern);
