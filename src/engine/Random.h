#pragma once
#include <cstdint>
#include <random>

namespace engine {

/// The shared random source; tests seed it.
class Random {
 public:
  static void Seed(uint32_t seed) { source.seed(seed); }
  /// Whole number from `low` up to, but not including, `high`.
  static int32_t Range(int32_t low, int32_t high) {
    return high <= low ? low : std::uniform_int_distribution<int32_t>(low, high - 1)(source);
  }
  static float Range(float low, float high) { return low + (high - low) * Value(); }
  /// 0 up to 1.
  static float Value() { return static_cast<float>(source() >> 8) * (1.f / 16777216); }

 private:
  static inline std::mt19937 source{std::random_device{}()};
};

}  // namespace engine
