#include "core/LoadedText.h"

#include "engine/Font.h"

namespace {

bool HasColorCode(std::string_view text) {
  for (size_t at = 0; (at = text.find('[', at)) != text.npos; ++at) {
    if (at + 7 < text.size() && text[at + 7] == ']' &&
        std::ranges::all_of(text.substr(at + 1, 6), [](unsigned char c) { return std::isxdigit(c); })) {
      return true;
    }
  }
  return false;
}

/// The length of the tag that the text begins with, or 0.
size_t SymbolLength(std::string_view text) {
  size_t at = 1;
  auto letters = [&](std::string_view word) {
    bool same = std::ranges::equal(text.substr(std::min(at, text.size()), word.size()), word,
                                   [](char a, char b) { return std::tolower(a) == b; });
    at += same ? word.size() : 0;
    return same;
  };
  auto run = [&](int (*kind)(int), size_t most = std::string_view::npos) {
    size_t start = at;
    while (at < text.size() && at - start < most && kind(static_cast<uint8_t>(text[at]))) ++at;
    return at > start;
  };
  letters("/");
  if (letters("color")) {
    if (letters("=#")) {
      run(std::isxdigit, 8);
    } else if (letters("=") && !run(std::isalpha)) {
      return 0;
    }
  } else if (letters("size")) {
    if (letters("=") && !run(std::isdigit)) return 0;
  } else if (!letters("b") && !letters("i")) {
    return 0;
  }
  return letters(">") ? at : 0;
}

std::string Replaced(std::string text, std::string_view replacement, size_t (*length)(std::string_view)) {
  for (bool changed = true; changed;) {
    changed = false;
    for (size_t at = 0; (at = text.find('<', at)) != text.npos;) {
      if (size_t tag = length(std::string_view(text).substr(at))) {
        text.replace(at, tag, replacement);
        at += replacement.size();
        changed = true;
      } else {
        ++at;
      }
    }
  }
  return text;
}

}  // namespace

size_t ReplaceAll(std::string& text, std::string_view old, std::string_view by) {
  size_t count = 0;
  for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += by.size(), ++count)
    text.replace(at, old.size(), by);
  return count;
}

std::string GetModifiedMessage(std::string text) {
  ReplaceAll(text, "\\n", "\n");
  if (!HasColorCode(text)) return text;
  ReplaceAll(text, "[-]", "[FFFFFF]");
  size_t closed = ReplaceAll(text, "[FFFFFF]", "</color>");
  size_t opened = std::ranges::count(text, '[');
  for (; closed < opened; ++closed) text += "</color>";
  ReplaceAll(text, "[", "<color=#");
  ReplaceAll(text, "]", ">");
  return text;
}

std::string StripSymbols(std::string text, std::string_view replacement) {
  return Replaced(std::move(text), replacement, SymbolLength);
}

std::string WithoutTags(std::string typed) {
  return Replaced(std::move(typed), "*",
                  [](std::string_view text) { return std::max(SymbolLength(text), TagLength(text)); });
}
