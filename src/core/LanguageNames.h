#pragma once
#include "core/StringTable.h"

constexpr int32_t LANGUAGE_COUNT = 12;

/// As in the names of the language's files: "Japanese".
std::string LanguageName(LanguageType language);
