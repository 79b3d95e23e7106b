#pragma once

// Values inside the texts of data files. Numbers always use the point, whatever the device's language.

/// A whole or broken number with blanks around it, and nothing else.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text);
/// "true" or "false" in small or capital letters, with blanks around it.
std::optional<bool> ParseBool(std::string_view text);

/// The parts between separators, without the empty ones.
std::vector<std::string> SplitText(std::string_view text, char separator = ',');
/// With them: "a,,b" are three.
std::vector<std::string> SplitAll(std::string_view text, char separator = ',');
/// The same as numbers; parts that are none are left out.
std::vector<int32_t> SplitNumbers(std::string_view text, char separator = ',');
