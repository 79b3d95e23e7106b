#pragma once
#include "core/StringTable.h"

constexpr int32_t LANGUAGE_COUNT = 12;

/// As in the names of the language's files: "Japanese".
std::string LanguageName(LanguageType language);

/// Whether the language has a text for it. To ask for one that is missing is an error.
bool HasWording(std::string_view key);
