/*
 * Turns numbers, dates and time spans into text and puts them into the placeholders of a larger
 * text. `FormatWith` finds the braces, `Placeholder` reads index, width and format, and `ToText`
 * chooses the way by the type of the value. Numbers become a `Decimal`, which is rounded and
 * written either with fixed decimals or by a pattern of `0` and `#`. Dates and spans are split
 * into `TimeParts`, which `TimeText` writes letter by letter. Only dates and spans look at the
 * culture; numbers have `,` and `.` in every language.
 */
#include "core/Format.h"

#include <charconv>

#include "core/Utf16.h"

const Culture Culture::japanese = {
    "ja-JP",
    "yyyy/MM/dd",
    "H:mm",
    "H:mm:ss",
    "午前",
    "午後",
    {"1月", "2月", "3月", "4月", "5月", "6月", "7月", "8月", "9月", "10月", "11月", "12月"},
    {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12"},
    {"日曜日", "月曜日", "火曜日", "水曜日", "木曜日", "金曜日", "土曜日"},
    {"日", "月", "火", "水", "木", "金", "土"},
};
const Culture Culture::english = {
    "en-US",
    "M/d/yyyy",
    "h:mm tt",
    "h:mm:ss tt",
    "AM",
    "PM",
    {"January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November",
     "December"},
    {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"},
    {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"},
    {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"},
};
// Read anew at each call that names no culture, so a change shows in the next text that is
// formatted.
const Culture* Culture::current = &Culture::japanese;

namespace {

/// A number as its decimal digits, so that 0.15 rounds to 0.2 although the machine's 0.15 lies below it.
struct Decimal {
  bool negative = false;
  std::string digits;  ///< without zeros at the start
  // The value is 0.digits times ten to the power of `point`: 125 is "125" with 3, 1200 is "12"
  // with 4, and 0.05 is "5" with -1.
  int point = 0;       ///< so many digits stand before the point; may lie outside of them

  explicit Decimal(const std::string& scientific) {  // "-1.25e+02", or a whole number
    size_t end = std::min(scientific.find('e'), scientific.size());
    for (char c : std::string_view(scientific).substr(0, end)) {
      if (c == '-') negative = true;
      if (std::isdigit(c)) digits += c;
    }
    // Scientific notation has one digit before its point, hence the 1: "1.25e+02" gives 1 + 2 = 3.
    // A whole number has all its digits before the point, counted before `Trim` takes zeros away.
    point = end == scientific.size() ? static_cast<int>(digits.size()) : 1 + std::stoi(scientific.substr(end + 1));
    Trim();
  }

  bool zero() const { return digits.empty(); }
  /// Rounds halves away from zero.
  void Round(int decimals) {
    // How many digits survive, counted from the front. For 0.15 and one decimal that is 0 + 1, and
    // the 5 behind it rounds up. It is negative when even the first digit lies too far right to
    // matter, as for 0.05 without decimals.
    int kept = point + decimals;
    if (kept >= static_cast<int>(digits.size())) return;
    bool up = kept >= 0 && digits[kept] >= '5';
    digits.resize(std::max(kept, 0));
    if (up) {
      while (!digits.empty() && digits.back() == '9') digits.pop_back();
      // Nines that carry become zeros, which needn't be stored. If nothing is left, the number
      // grows by a place: 9.96 with one decimal goes from "99" to "1" with the point at 2, which
      // is 10.
      if (digits.empty()) {
        digits = "1", ++point;
      } else {
        ++digits.back();
      }
    }
    Trim();
  }
  // Puts back the zeros that `Trim` dropped before the point. Empty for a value below 1, so
  // callers add a "0" where they want one.
  std::string whole() const {
    std::string text = digits.substr(0, std::max(point, 0));
    return text.append(std::max(point, 0) - text.size(), '0');
  }
  // Cuts or pads to exactly this many decimals without rounding, so `Round` has to come first. For
  // 0.05 and two decimals, the point at -1 gives one "0" and the digits add "5".
  std::string fraction(size_t decimals) const {
    std::string text(std::clamp<size_t>(std::max(-point, 0), 0, decimals), '0');
    if (point < static_cast<int>(digits.size())) text += digits.substr(std::max(point, 0));
    text.resize(decimals, '0');
    return text;
  }

 private:
  void Trim() {
    size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
    digits.erase(0, zeros);
    // Zeros taken from the front move the point along; those at the end don't, as `whole` and
    // `fraction` fill them in again.
    point = digits.empty() ? 0 : point - static_cast<int>(zeros);
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
  }
};

std::string Grouped(std::string digits) {
  // Goes from right to left, so that a comma put in doesn't shift the places still to come. The
  // text must have no sign yet, or "-123" would become "-,123".
  for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, 1, ',');
  return digits;
}

std::string Fixed(Decimal number, int decimals, bool grouped) {
  number.Round(decimals);
  std::string text = number.whole();
  if (text.empty()) text = "0";
  if (grouped) text = Grouped(text);
  if (decimals > 0) text += '.' + number.fraction(decimals);
  // Looks at the rounded number, so -0.001 with two decimals is "0.00" without a minus.
  return number.negative && !number.zero() ? '-' + text : text;
}

/// One character of a pattern, and whether it stands for itself.
struct PatternMark {
  char sign;
  bool literal;
};
// Resolves quotes and backslashes, so that later steps can tell a `0` that is a slot from one that
// is plain text. Inside quotes a backslash is an ordinary character, and a quote that isn't closed
// makes the rest literal.
std::vector<PatternMark> Marks(std::string_view pattern) {
  std::vector<PatternMark> marks;
  char quote = 0;
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    if (quote && c == quote) {
      quote = 0;
    } else if (quote) {
      marks.push_back({c, true});
    } else if (c == '\\' && i + 1 < pattern.size()) {
      marks.push_back({pattern[++i], true});
    } else if (c == '\'' || c == '"') {
      quote = c;
    } else {
      marks.push_back({c, false});
    }
  }
  return marks;
}

/// One of the patterns of a form such as `+0.00%;-0.00%;±0.00%`.
struct NumberPattern {
  std::vector<PatternMark> marks;
  // The slots are the `0` and `#` before the point. The least counts are the digits shown even
  // when they are zeros: from the first `0` on before the point, up to the last `0` after it. So
  // `#,##0.0#` has 4 slots, at least 1 whole digit, and 2 decimals of which 1 is sure.
  int wholeSlots = 0, leastWhole = 0, decimals = 0, leastDecimals = 0, percents = 0;
  bool grouped = false;

  explicit NumberPattern(std::vector<PatternMark> pattern) : marks(std::move(pattern)) {
    bool afterPoint = false;
    for (auto [sign, literal] : marks) {
      if (literal) continue;
      if (sign == '.') afterPoint = true;
      if (sign == '%') ++percents;
      if (sign == ',' && wholeSlots > 0 && !afterPoint) grouped = true;
      if (sign != '0' && sign != '#') continue;
      if (afterPoint) {
        ++decimals;
        if (sign == '0') leastDecimals = decimals;
      } else {
        ++wholeSlots;
        if (sign == '0' || leastWhole) ++leastWhole;
      }
    }
  }

  Decimal Rounded(Decimal number) const {
    number.point += 2 * percents;
    number.Round(decimals);
    return number;
  }

  std::string Write(const Decimal& number) const {
    std::string whole = number.whole(), fraction = number.fraction(decimals), text;
    if (static_cast<int>(whole.size()) < leastWhole) whole.insert(0, leastWhole - whole.size(), '0');
    while (static_cast<int>(fraction.size()) > leastDecimals && fraction.back() == '0') fraction.pop_back();
    int slots = wholeSlots;
    size_t left = whole.size(), decimal = 0;
    bool afterPoint = false;
    for (auto [sign, literal] : marks) {
      if (!literal && (sign == '0' || sign == '#')) {
        if (afterPoint) {
          if (decimal < fraction.size()) text += fraction[decimal++];
          continue;
        }
        // `slots` is now the number of places still to come, and digits are written until just as
        // many are left. With `#,0`, 1234 gives "1,23" at the first slot and "4" at the second. A
        // number with too few digits writes nothing at the early slots.
        for (--slots; left > static_cast<size_t>(slots); --left) {  // the first one takes all that have no place
          text += whole[whole.size() - left];
          if (grouped && left % 3 == 1 && left > 1) text += ',';
        }
      } else if (!literal && sign == '.') {
        if (!afterPoint && !fraction.empty()) text += '.';
        afterPoint = true;
      } else if (literal || sign != ',') {
        text += sign;
      }
    }
    return text;
  }
};

std::string ByPattern(const Decimal& number, std::string_view format) {
  std::vector<std::vector<PatternMark>> parts(1);
  for (PatternMark mark : Marks(format)) {
    if (mark.sign == ';' && !mark.literal) {
      parts.emplace_back();
    } else {
      parts.back().push_back(mark);
    }
  }
  auto has = [&](size_t part) { return parts.size() > part && !parts[part].empty(); };
  // A negative number with a pattern of its own gets no minus added, since that pattern has to
  // show the sign itself.
  bool ownNegative = number.negative && has(1);
  NumberPattern pattern(parts[ownNegative ? 1 : 0]);
  Decimal rounded = pattern.Rounded(number);
  // Decided after rounding, so -0.001 in `0.0;(0.0);none` shows "none".
  if (rounded.zero()) return NumberPattern(parts[has(2) ? 2 : 0]).Write(rounded);
  return (number.negative && !ownNegative ? "-" : "") + pattern.Write(rounded);
}

std::string NumberText(const Decimal& number, std::string_view format) {
  if (format.empty()) return Fixed(number, std::max(0, static_cast<int>(number.digits.size()) - number.point), false);
  int kind = std::toupper(static_cast<uint8_t>(format[0]));
  std::string_view count = format.substr(1);
  // One letter and at most two digits, such as `N0` or `F2`, is a standard format; anything else
  // is read as a pattern. Letters without a case below write the number with all its digits and
  // ignore the count.
  bool standard =
      std::isalpha(kind) && count.size() <= 2 && std::ranges::all_of(count, [](uint8_t c) { return std::isdigit(c); });
  if (!standard) return ByPattern(number, format);
  int digits = count.empty() ? -1 : std::stoi(std::string(count));
  switch (kind) {
    case 'N':
      return Fixed(number, digits < 0 ? 2 : digits, true);
    case 'F':
      return Fixed(number, digits < 0 ? 2 : digits, false);
    case 'D':
      // As many zeros as digits are wanted, so 7 in `D3` is "007"; a fraction is rounded to a
      // whole number.
      return ByPattern(number, std::string(std::max(digits, 1), '0'));
    case 'P':
      return ByPattern(number, "#,0." + std::string(digits < 0 ? 2 : digits, '0') + "%");
    default:
      return NumberText(number, {});
  }
}

/// The parts of a date or a time span that a pattern can name.
struct TimeParts {
  int year = 0, month = 0, day = 0, weekday = 0, hour = 0, minute = 0, second = 0;
  bool isSpan = false;
};

std::string TimeText(const TimeParts& time, std::string_view pattern, const Culture& culture) {
  auto marks = Marks(pattern);
  std::string text;
  for (size_t i = 0, count; i < marks.size(); i += count) {
    auto [sign, literal] = marks[i];
    count = 1;
    // A lone `%` vanishes. It lets a single letter be a pattern: `%d` is the day of the month,
    // where `FormatDate` takes `d` for the short date.
    if (literal || !std::strchr("yMdHhmst", sign)) {
      if (literal || sign != '%') text += sign;
      continue;
    }
    while (i + count < marks.size() && marks[i + count].sign == sign && !marks[i + count].literal) ++count;
    // Pads to two digits at the most, so hour 9 is "9" for `H` and "09" for `HH` or longer.
    auto number = [count](int value) { return fmt::format("{:0{}}", value, std::min<size_t>(count, 2)); };
    auto name = [count](auto& names, auto& shortNames, int index) {
      return std::string((count > 3 ? names : shortNames)[index]);
    };
    switch (sign) {
      case 'y':
        text += fmt::format("{:0{}}", count > 2 ? time.year : time.year % 100, count);
        break;
      case 'M':
        text += count > 2 ? name(culture.months, culture.shortMonths, time.month - 1) : number(time.month);
        break;
      case 'd':
        text += count > 2 ? name(culture.days, culture.shortDays, time.weekday) : number(time.day);
        break;
      case 'H':
        text += number(time.hour);
        break;
      case 'h':
        // On a twelve-hour clock 0 becomes 12 and 13 becomes 1. A span keeps its hours up to 23,
        // as it has no morning or afternoon.
        text += number(time.isSpan ? time.hour : (time.hour + 11) % 12 + 1);
        break;
      case 'm':
        text += number(time.minute);
        break;
      case 's':
        text += number(time.second);
        break;
      case 't':
        text += time.hour < 12 ? culture.morning : culture.afternoon;
        break;
    }
  }
  return text;
}

}  // namespace

std::string FormatDate(DateTime date, std::string_view pattern, const Culture& culture) {
  auto both = [&](std::string_view time) { return fmt::format("{} {}", culture.shortDatePattern, time); };
  std::string own;
  if (pattern == "d") own = culture.shortDatePattern;
  if (pattern == "t") own = culture.shortTimePattern;
  if (pattern == "g") own = both(culture.shortTimePattern);
  if (pattern == "G" || pattern.empty()) own = both(culture.longTimePattern);
  // Rounds down even before 1970, so the time of day left over is never negative.
  auto day = std::chrono::floor<std::chrono::days>(date);
  std::chrono::year_month_day calendar(day);
  std::chrono::hh_mm_ss time(date - day);
  TimeParts parts{static_cast<int>(calendar.year()),
                  static_cast<int>(static_cast<unsigned>(calendar.month())),
                  static_cast<int>(static_cast<unsigned>(calendar.day())),
                  static_cast<int>(std::chrono::weekday(day).c_encoding()),
                  static_cast<int>(time.hours().count()),
                  static_cast<int>(time.minutes().count()),
                  static_cast<int>(time.seconds().count())};
  return TimeText(parts, own.empty() ? pattern : own, culture);
}

std::string FormatSpan(std::chrono::seconds span, std::string_view pattern) {
  // The parts are taken without the sign, which goes in front of the whole text at the end. 90061
  // seconds are 1 day, 1 hour, 1 minute and 1 second, "1.01:01:01" by default. A given pattern
  // without `d` doesn't show whole days: 25 hours in `hh:mm` are "01:00".
  auto seconds = std::abs(span.count());
  TimeParts parts{.day = static_cast<int>(seconds / 86400),
                  .hour = static_cast<int>(seconds / 3600 % 24),
                  .minute = static_cast<int>(seconds / 60 % 60),
                  .second = static_cast<int>(seconds % 60),
                  .isSpan = true};
  if (pattern.empty()) pattern = parts.day ? "d.hh:mm:ss" : "hh:mm:ss";
  return (span.count() < 0 ? "-" : "") + TimeText(parts, pattern, *Culture::current);
}

std::string FormatValue::ToText(std::string_view format) const {
  return std::visit(
      [&]<class T>(const T& shown) -> std::string {
        if constexpr (std::is_same_v<T, std::string_view>) {
          return std::string(shown);
        } else if constexpr (std::is_same_v<T, DateTime>) {
          return FormatDate(shown, format);
        } else if constexpr (std::is_same_v<T, std::chrono::seconds>) {
          return FormatSpan(shown, format);
        } else if constexpr (std::is_floating_point_v<T>) {
          // Infinity and NaN have no digits, so `Decimal` would take them for zero.
          if (!std::isfinite(shown)) return fmt::format("{}", shown);
          char digits[32];
          // The shortest digits that give the same value in its own type. A float stays a float
          // for this; widened to double, 0.1 would bring stray digits along.
          auto end = std::to_chars(digits, std::end(digits), shown, std::chars_format::scientific).ptr;
          return NumberText(Decimal(std::string(digits, end)), format);
        } else {
          return NumberText(Decimal(std::to_string(shown)), format);
        }
      },
      value);
}

namespace {

/// What stands between the braces of a placeholder: `index[,width][:format]`.
std::optional<std::string> Placeholder(std::string_view inside, std::span<const FormatValue> values) {
  size_t colon = std::min(inside.find(':'), inside.size());
  // Splits at the first colon only, so a format such as `HH:mm` keeps its own.
  std::string_view place = inside.substr(0, colon), format = inside.substr(std::min(colon + 1, inside.size()));
  auto number = [&](int& result) {
    while (place.starts_with(' ')) place.remove_prefix(1);
    auto [end, error] = std::from_chars(place.data(), place.data() + place.size(), result);
    place.remove_prefix(end - place.data());
    while (place.starts_with(' ')) place.remove_prefix(1);
    return error == std::errc();
  };
  int index = 0, width = 0;
  if (!number(index) || index < 0 || index >= static_cast<int>(values.size())) return {};
  if (place.starts_with(',')) {
    place.remove_prefix(1);
    // Bounds the padding that a text can ask for.
    if (!number(width) || std::abs(width) > 1000) return {};
  }
  if (!place.empty()) return {};
  std::string text = values[index].ToText(format);
  // Counts UTF-16 units, not bytes. A positive width pads in front, a negative one behind, and a
  // longer text isn't cut.
  size_t length = Utf16Length(text), wanted = std::abs(width);
  if (length < wanted) text.insert(width > 0 ? 0 : text.size(), wanted - length, ' ');
  return text;
}

}  // namespace

std::string FormatWith(std::string_view text, std::span<const FormatValue> values) {
  std::string result;
  for (size_t at = 0; at < text.size(); ++at) {
    char c = text[at];
    if ((c == '{' || c == '}') && text.substr(at + 1).starts_with(c)) {
      ++at;
    } else if (c == '{') {
      size_t end = text.find('}', at);
      // The first `}` ends the placeholder, so a format can't contain one.
      auto shown = end == text.npos ? std::nullopt : Placeholder(text.substr(at + 1, end - at - 1), values);
      if (shown) {
        result += *shown;
        // Goes on behind the placeholder, so braces inside a value are never read as placeholders
        // themselves. After a wrong one only its `{` is copied, and the search continues with the
        // next character.
        at = end;
        continue;
      }
    }
    result += c;
  }
  return result;
}
