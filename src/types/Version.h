#pragma once

/// Up to four numbers. One that is left out is lower than 0.
struct Version {
  std::array<int32_t, 4> parts{-1, -1, -1, -1};
  auto operator<=>(const Version&) const = default;

  /// Nothing when the text is no version.
  static std::optional<Version> Parse(std::string_view text);
  std::string ToText() const;
};
