#pragma once
#include <string>

namespace localworld {

/// What a neighbour has said, in the language of this code ("ja", "en" …); empty for everything else.
std::string Translate(std::string_view said, std::string_view language);

}  // namespace localworld
