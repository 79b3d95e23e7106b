#include "engine/Utf8.h"

#include <unicode/utf8.h>

namespace engine {

/// Eight bytes at a time: most texts are plain ones, and short.
static bool IsAscii(std::string_view bytes) {
  uint64_t all = 0, next;
  for (; bytes.size() >= sizeof next; bytes.remove_prefix(sizeof next)) {
    memcpy(&next, bytes.data(), sizeof next);
    all |= next;
  }
  for (char byte : bytes) all |= static_cast<uint8_t>(byte);
  return !(all & 0x8080808080808080);
}

std::string ValidUtf8(std::string_view bytes) {
  if (IsAscii(bytes)) return std::string(bytes);
  std::string text;
  for (size_t at = 0; at < bytes.size();) {
    UChar32 character;
    U8_NEXT_OR_FFFD(bytes, at, bytes.size(), character);
    char units[U8_MAX_LENGTH];
    size_t length = 0;
    U8_APPEND_UNSAFE(units, length, character);
    text.append(units, length);
  }
  return text;
}

}  // namespace engine
