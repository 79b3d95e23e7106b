/*
 * Moves the read position and reads texts whose length is already known.
 */
#include "data/BinaryStreamReader.h"

#include "engine/Utf8.h"

void BinaryStreamReader::Seek(int64_t position) {
  if (position < 0) throw std::out_of_range("position before the start of the data");
  at = position;
}

std::string BinaryStreamReader::ReadText(int64_t size) {
  auto bytes = Take(size);
  // Take has then moved to the end, so after a cut-off text the numbers that follow read as 0.
  if (static_cast<int64_t>(bytes.size()) < size) return {};
  return ValidUtf8({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}
