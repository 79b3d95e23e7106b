#pragma once

// Texts are UTF-8. Where a text may have so many characters, these count as UTF-16 units, as the server counts them.

/// Takes the first character off a text that isn't empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

size_t Utf16Length(std::string_view text);
/// As much of the text as fits into so many units. Never cuts a character in half.
std::string Utf16Limited(std::string_view text, size_t units);
