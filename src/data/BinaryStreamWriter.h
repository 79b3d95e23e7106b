#pragma once
#include "data/BinUtil.h"

/// Writes what `BinaryStreamReader` reads. A text or list that is too long for its count is an error.
class BinaryStreamWriter {
 public:
  template <class T>
  requires std::is_arithmetic_v<T>
  void Write(T value) {
    bytes.resize(bytes.size() + sizeof(T));
    BinUtil::Set(std::span(bytes).template last<sizeof(T)>(), value);
  }
  void Write(Vector3 value) { Write(value.x), Write(value.y), Write(value.z); }
  template <class T>
  void WriteArray(std::span<const T> values) {
    Write(static_cast<int16_t>(Fitting(values.size(), INT16_MAX)));
    for (const T& value : values) Write(value);
  }
  /// The length before the text has one byte.
  void WriteShortString(std::string_view text) {
    Write(static_cast<uint8_t>(Fitting(text.size(), UINT8_MAX)));
    WriteRaw({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
  }
  /// The length before the text has two bytes.
  void WriteString(std::string_view text) {
    Write(static_cast<uint16_t>(Fitting(text.size(), UINT16_MAX)));
    WriteRaw({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
  }
  void WriteRaw(std::span<const uint8_t> raw) { bytes.insert(bytes.end(), raw.begin(), raw.end()); }

  const Bytes& ToBytes() const { return bytes; }

 private:
  static size_t Fitting(size_t size, size_t most) {
    if (size > most) throw std::length_error(fmt::format("{} bytes or elements, but only {} fit", size, most));
    return size;
  }
  Bytes bytes;
};
