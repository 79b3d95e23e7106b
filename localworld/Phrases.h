#pragma once
#include <string>

enum class LanguageType : int32_t;

namespace localworld {

/// What a neighbour has said, in the language of this code ("ja", "en" …); empty for everything else.
std::string Translate(std::string_view said, std::string_view language);

/// What the world's web says, as localworld/web/LANGUAGE/texts.txt has it; without a translation the English text.
std::string InLanguage(const std::string& english, LanguageType language);

}  // namespace localworld
