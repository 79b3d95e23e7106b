#pragma once
#include <string_view>

namespace engine {

/// The order of a dictionary in that country ("ja-JP"): below 0 when `a` comes first.
int Collate(std::string_view a, std::string_view b, std::string_view country);
/// The same for texts that differ only in capital letters.
std::string FoldCase(std::string_view text);

}  // namespace engine
