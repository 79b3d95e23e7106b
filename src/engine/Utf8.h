#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A text that came from outside, with U+FFFD in place of all that is not UTF-8.
std::string ValidUtf8(std::string_view bytes);

}  // namespace engine
