/*
 * Converts between numbers and their big-endian bytes by reversing the byte order, which fits a
 * machine that is itself little-endian. At turns an offset into a checked span of fixed size, and
 * the named functions at the end combine it with Get or Set.
 */
#pragma once

using Bytes = std::vector<uint8_t>;

/// Big-endian numbers inside byte arrays.
namespace BinUtil {

template <class T>
T Get(std::span<const uint8_t, sizeof(T)> bytes) {
  std::array<uint8_t, sizeof(T)> swapped;
  std::reverse_copy(bytes.begin(), bytes.end(), swapped.begin());
  return std::bit_cast<T>(swapped);
}
template <class T>
void Set(std::span<uint8_t, sizeof(T)> bytes, T value) {
  auto swapped = std::bit_cast<std::array<uint8_t, sizeof(T)>>(value);
  std::reverse_copy(swapped.begin(), swapped.end(), bytes.begin());
}

/// The place of a number, or an error when the array is too short for it.
template <size_t size, class Byte>
std::span<Byte, size> At(std::span<Byte> bytes, size_t offset) {
  // The size is compared first because the subtraction would wrap for a short array. In 10 bytes,
  // a 4-byte number may start at 6 at the latest.
  if (bytes.size() < size || offset > bytes.size() - size) throw std::out_of_range("number beyond the end of the data");
  return std::span<Byte, size>(bytes.data() + offset, size);
}
inline int32_t GetIntBe(std::span<const uint8_t> bin, size_t offset) { return Get<int32_t>(At<4>(bin, offset)); }
inline int16_t GetShortBe(std::span<const uint8_t> bin, size_t offset) { return Get<int16_t>(At<2>(bin, offset)); }
inline void SetIntBe(std::span<uint8_t> bin, size_t offset, int32_t value) { Set(At<4>(bin, offset), value); }
// Only the low 16 bits are kept, so 70000 is stored as 4464.
inline void SetShortBe(std::span<uint8_t> bin, size_t offset, int32_t value) {
  Set(At<2>(bin, offset), static_cast<int16_t>(value));
}

}  // namespace BinUtil
