#pragma once
#include "data/BinUtil.h"

/// Reads the big-endian numbers and texts of a data file that is held in memory. Past its end, numbers are 0 and texts
/// empty.
class BinaryStreamReader {
 public:
  explicit BinaryStreamReader(std::span<const uint8_t> data) : data(data) {}

  template <class T>
  T Read() {
    if (at + static_cast<int64_t>(sizeof(T)) > length()) return Take(sizeof(T)), T();
    at += sizeof(T);
    return BinUtil::Get<T>(std::span<const uint8_t, sizeof(T)>(data.data() + at - sizeof(T), sizeof(T)));
  }
  bool ReadBool() { return ReadByte() != 0; }
  uint8_t ReadByte() { return Read<uint8_t>(); }
  int8_t ReadSByte() { return Read<int8_t>(); }
  int16_t ReadShort() { return Read<int16_t>(); }
  uint16_t ReadUShort() { return Read<uint16_t>(); }
  int32_t ReadInt() { return Read<int32_t>(); }
  uint32_t ReadUInt() { return Read<uint32_t>(); }
  int64_t ReadLong() { return Read<int64_t>(); }
  uint64_t ReadULong() { return Read<uint64_t>(); }
  float ReadFloat() { return Read<float>(); }
  double ReadDouble() { return Read<double>(); }
  Vector3 ReadVector3() {
    float x = ReadFloat(), y = ReadFloat(), z = ReadFloat();
    return {x, y, z};
  }
  Color ReadColor32() { return Color::Bytes(ReadUInt()); }

  /// A 16-bit count, then the elements. Elements beyond the end are 0; when not even one is there, the list is empty.
  template <class T>
  std::vector<T> ReadArray() {
    int16_t count = ReadShort();
    if (count < 0) throw std::length_error("negative count in a data file");
    if (count > 0 && length() < position() + static_cast<int64_t>(sizeof(T))) return Take(sizeof(T)), std::vector<T>();
    std::vector<T> values(count);
    for (T& value : values) value = Read<T>();
    return values;
  }

  /// The length before the text has one byte.
  std::string ReadShortString() { return ReadText(ReadByte()); }
  /// The length before the text has two bytes.
  std::string ReadString() { return ReadText(ReadUShort()); }
  void SkipShortString() { Skip(ReadByte()); }
  void SkipString() { Skip(ReadUShort()); }
  void Skip(int64_t size) { Seek(at + size); }

  /// From the start of the data; may lie past its end, but not before its start.
  void Seek(int64_t position);
  int64_t position() const { return at; }
  int64_t length() const { return static_cast<int64_t>(data.size()); }
  bool endOfStream() const { return at >= length(); }

 private:
  /// The next bytes, fewer at the end of the data.
  std::span<const uint8_t> Take(int64_t size) {
    if (endOfStream()) return {};
    auto bytes = data.subspan(at, std::min(size, length() - at));
    at += static_cast<int64_t>(bytes.size());
    return bytes;
  }
  std::string ReadText(int64_t size);

  std::span<const uint8_t> data;
  int64_t at = 0;
};
