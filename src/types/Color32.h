#pragma once

class Wire;

/// A colour as the server and the tables keep it.
struct Color32 {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Color32&) const = default;
  static Color32 From(const Color& color) {
    uint32_t all = color.bytes();
    return {uint8_t(all >> 24), uint8_t(all >> 16), uint8_t(all >> 8), uint8_t(all)};
  }
  operator Color() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
  /// Red, green and blue travel; what arrives is opaque.
  void Fields(Wire& w);
};
