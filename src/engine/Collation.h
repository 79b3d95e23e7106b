#pragma once
#include <string_view>

namespace engine {

/// The order of a dictionary in that country ("ja-JP"): below 0 when `a` comes first.
int Collate(std::string_view a, std::string_view b, std::string_view country);

}  // namespace engine
