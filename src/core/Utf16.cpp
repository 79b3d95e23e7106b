#include "core/Utf16.h"

char32_t TakeCharacter(std::string_view& text) {
  auto first = static_cast<uint8_t>(text[0]);
  size_t size = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  char32_t character = size == 1 ? first : first & (0x7F >> size);
  for (size_t i = 1; i < size && i < text.size(); ++i) character = character << 6 | (text[i] & 0x3F);
  text.remove_prefix(std::min(size, text.size()));
  return character;
}

void AppendCharacter(std::string& text, char32_t character) {
  auto rest = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += static_cast<char>(0xC0 | character >> 6);
    rest(0);
  } else if (character < 0x10000) {
    text += static_cast<char>(0xE0 | character >> 12);
    rest(6), rest(0);
  } else {
    text += static_cast<char>(0xF0 | character >> 18);
    rest(12), rest(6), rest(0);
  }
}

size_t Utf16Length(std::string_view text) {
  // Every byte that starts a character counts, and those that start one of four bytes count twice.
  size_t units = 0;
  for (uint8_t byte : text) units += (byte & 0xC0) != 0x80, units += byte >= 0xF0;
  return units;
}

std::string Utf16Limited(std::string_view text, size_t units) {
  std::string_view rest = text;
  while (!rest.empty()) {
    std::string_view before = rest;
    size_t size = TakeCharacter(rest) > 0xFFFF ? 2 : 1;
    if (size > units) return std::string(text.substr(0, text.size() - before.size()));
    units -= size;
  }
  return std::string(text);
}
