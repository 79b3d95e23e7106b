#include "types/Version.h"

#include <charconv>

std::optional<Version> Version::Parse(std::string_view text) {
  Version version;
  const char* at = text.data();
  const char* end = at + text.size();
  size_t count = 0;
  for (;; ++at) {
    if (count == version.parts.size() || at == end || *at == '-') return {};
    auto number = std::from_chars(at, end, version.parts[count++]);
    if (number.ec != std::errc()) return {};
    at = number.ptr;
    if (at == end) break;
    if (*at != '.') return {};
  }
  return count < 2 ? std::nullopt : std::optional(version);
}

std::string Version::ToText() const {
  std::string text;
  for (int32_t part : parts) {
    if (part >= 0) text += (text.empty() ? "" : ".") + std::to_string(part);
  }
  return text;
}
