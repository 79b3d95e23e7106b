/*
 * Turns pieces of text into bools, numbers and lists, giving an empty optional for unreadable
 * input instead of throwing. Numbers go through std::from_chars, which ignores the locale, once
 * the blanks around them are cut off. The list functions build on one another: SplitNumbers
 * filters what SplitText gives, and that filters what SplitAll gives.
 */
#include "data/DataText.h"

#include <charconv>

namespace {
std::string_view WithoutBlanks(std::string_view text) {
  constexpr const char* blanks = " \t\r\n";
  // In a text of nothing but blanks the search gives npos, so the cut is capped at the length.
  text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
  // For an empty text npos + 1 wraps to 0, and the result is empty.
  return text.substr(0, text.find_last_not_of(blanks) + 1);
}
}  // namespace

std::optional<bool> ParseBool(std::string_view text) {
  std::string word(WithoutBlanks(text));
  for (char& c : word) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  if (word != "true" && word != "false") return {};
  return word == "true";
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  text = WithoutBlanks(text);
  // from_chars takes a minus but no plus. "+-5" keeps its plus and so fails.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number number;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // "12a" stops before the end, and 300 as uint8_t is out of range; both give nothing.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}
template std::optional<int8_t> ParseNumber(std::string_view);
template std::optional<uint8_t> ParseNumber(std::string_view);
template std::optional<int16_t> ParseNumber(std::string_view);
template std::optional<uint16_t> ParseNumber(std::string_view);
template std::optional<int32_t> ParseNumber(std::string_view);
template std::optional<uint32_t> ParseNumber(std::string_view);
template std::optional<int64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

std::vector<std::string> SplitAll(std::string_view text, char separator) {
  std::vector<std::string> parts;
  // With "a,,b" start runs 0, 2, 3, 5. The <= gives an empty last part after a closing separator,
  // and one empty part for an empty text.
  for (size_t start = 0; start <= text.size();) {
    size_t end = std::min(text.find(separator, start), text.size());
    parts.emplace_back(text.substr(start, end - start));
    start = end + 1;
  }
  return parts;
}

std::vector<std::string> SplitText(std::string_view text, char separator) {
  auto parts = SplitAll(text, separator);
  std::erase(parts, "");
  return parts;
}

std::vector<int32_t> SplitNumbers(std::string_view text, char separator) {
  std::vector<int32_t> numbers;
  for (auto& part : SplitText(text, separator)) {
    if (auto number = ParseNumber<int32_t>(part)) numbers.push_back(*number);
  }
  return numbers;
}
