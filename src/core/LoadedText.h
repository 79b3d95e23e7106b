#pragma once

/// The display form of a loaded text: "\n" breaks the line, "[FF0000]" opens a coloured run and "[-]" closes it.
std::string GetModifiedMessage(std::string text);

/// Replaces the tags for colour, size, bold and italic letters, also those that only form as others go.
std::string StripSymbols(std::string text, std::string_view replacement);

/// What a player has typed, with "*" for each tag that `StripSymbols` or a label knows.
std::string WithoutTags(std::string typed);

/// Tells how often it stood there.
size_t ReplaceAll(std::string& text, std::string_view old, std::string_view by);
