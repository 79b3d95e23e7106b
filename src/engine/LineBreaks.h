#pragma once
#include <string_view>
#include <vector>

namespace engine {

/// The bytes before which a line of this text may end. Japanese and Korean phrases stay whole.
std::vector<size_t> LineBreaks(std::string_view text);

}  // namespace engine
