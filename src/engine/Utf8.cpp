#include "engine/Utf8.h"

#include <unicode/utf8.h>

namespace engine {

std::string ValidUtf8(std::string_view bytes) {
  char all = 0;
  for (char byte : bytes) all |= byte;
  if (!(all & 0x80)) return std::string(bytes);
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
