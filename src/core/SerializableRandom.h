#pragma once
#include "engine/Xml.h"

/// Random numbers whose state can be kept, so that a sequence goes on exactly where it stopped.
class SerializableRandom {
 public:
  explicit SerializableRandom(int32_t Seed);
  SerializableRandom();

  /// 0 up to, but not including, the largest whole number.
  int32_t Next() { return InternalSample(); }
  int32_t Next(int32_t maxValue);
  /// Up to, but not including, `maxValue`.
  int32_t Next(int32_t minValue, int32_t maxValue);
  /// 0 up to 1.
  double NextDouble() { return InternalSample() * (1.0 / MBIG); }
  void NextBytes(std::span<uint8_t> buffer);

  void ReadXml(const XmlElement& from);
  void WriteXml(XmlElement& to) const;

 private:
  static constexpr int32_t MBIG = INT32_MAX, MSEED = 161803398;
  int32_t InternalSample();
  std::array<int32_t, 56> SeedArray{};  // the first one isn't used
  int32_t inext = 0, inextp = 21;
};

/// Exponential curves over 0 to 1. They start and end a little beside 0 and 1.
class EaseCurve {
 public:
  static float ExpOut(float v) { return 1 - Exp(v); }
  static float ExpIn(float v) { return Exp(1 - v); }
  static float ExpInOut(float v) { return v <= 0.5f ? 0.5f * ExpIn(2 * v) : 0.5f + 0.5f * ExpOut(2 * v - 1); }
  static float ExpOutIn(float v) { return v <= 0.5f ? 0.5f * ExpOut(2 * v) : 0.5f + 0.5f * ExpIn(2 * v - 1); }

 private:
  static float Exp(float v) { return static_cast<float>(std::exp(-5.0 * v)); }
};
