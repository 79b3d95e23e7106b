#pragma once

/// What goes wrong with a message whose bytes can't be right, or that can't be written.
struct BadMessage : std::runtime_error {
  using runtime_error::runtime_error;
};

/// Reads a message body. All numbers are big-endian. A read that finds too few bytes gives 0 and consumes nothing.
class BinaryInputStream {
 public:
  explicit BinaryInputStream(std::span<const uint8_t> data) : data(data) {}

  size_t available() const { return data.size() - index; }
  size_t position() const { return index; }
  void seek(size_t position) { index = std::min(position, data.size()); }
  bool EndOfStream() const { return index == data.size(); }

  uint8_t ReadByte() { return Read<uint8_t>(); }
  bool ReadBool() { return ReadByte() != 0; }
  int16_t ReadShort() { return Read<int16_t>(); }
  int32_t ReadShortAsInt() { return Read<uint16_t>(); }
  int32_t ReadInt() { return Read<int32_t>(); }
  int64_t ReadLongLong() { return Read<int64_t>(); }
  float ReadFloat() { return std::bit_cast<float>(Read<int32_t>()); }
  double ReadDouble() { return std::bit_cast<double>(Read<int64_t>()); }
  /// The length counts bytes of UTF-8. When they are not all there, the text is that many zero characters.
  std::string ReadStdString(bool lengthUseTwoBytes);

 private:
  template <class T>
  T Read() {
    if (available() < sizeof(T)) return 0;
    std::make_unsigned_t<T> value = 0;
    for (size_t i = 0; i < sizeof(T); ++i) value = static_cast<decltype(value)>(value << 8 | data[index + i]);
    index += sizeof(T);
    return static_cast<T>(value);
  }
  std::span<const uint8_t> data;
  size_t index = 0;
};

/// Writes a message body, or a whole frame.
class BinaryOutputStream {
 public:
  void WriteByte(int value) { bytes.push_back(static_cast<uint8_t>(value)); }
  void WriteBool(bool value) { WriteByte(value); }
  void WriteShort(int value) { Write(static_cast<uint16_t>(value), 2); }
  void WriteInt(int32_t value) { Write(static_cast<uint32_t>(value), 4); }
  void WriteLongLong(int64_t value) { Write(static_cast<uint64_t>(value), 8); }
  void WriteJavaFloat(float value) { Write(std::bit_cast<uint32_t>(value), 4); }
  void WriteDouble(double value) { Write(std::bit_cast<uint64_t>(value), 8); }
  /// A text that is too long for its length is cut.
  void WriteStdString(std::string_view text, bool lengthUseTwoBytes);
  void WriteBytes(std::span<const uint8_t> data) { bytes.insert(bytes.end(), data.begin(), data.end()); }
  /// Up to 255 it is one byte; a larger one is the byte 1 and two more.
  void WritePacketType(int32_t id);

  void Clear() { bytes.clear(); }
  size_t size() const { return bytes.size(); }
  uint8_t* at(size_t position) { return &bytes[position]; }
  const std::vector<uint8_t>& getBuffer() const { return bytes; }

 private:
  void Write(uint64_t value, int width) {
    while (width--) bytes.push_back(static_cast<uint8_t>(value >> 8 * width));
  }
  std::vector<uint8_t> bytes;
};
