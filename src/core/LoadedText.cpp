#include "core/LoadedText.h"

namespace {

size_t ReplaceAll(std::string& text, std::string_view old, std::string_view by) {
  size_t count = 0;
  for (size_t at = 0; (at = text.find(old, at)) != text.npos; at += by.size(), ++count)
    text.replace(at, old.size(), by);
  return count;
}

bool HasColorCode(std::string_view text) {
  for (size_t at = 0; (at = text.find('[', at)) != text.npos; ++at) {
    if (at + 7 < text.size() && text[at + 7] == ']' &&
        std::ranges::all_of(text.substr(at + 1, 6), [](unsigned char c) { return std::isxdigit(c); })) {
      return true;
    }
  }
  return false;
}

}  // namespace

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
