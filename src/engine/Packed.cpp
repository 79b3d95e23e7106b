/*
 * Appends raw bytes to `written`, or takes them from the front of `rest`.
 */
#include "engine/Packed.h"

namespace engine {

void Packed::Bytes(void* data, size_t size) {
  if (!input) {
    auto* start = static_cast<const uint8_t*>(data);
    written.insert(written.end(), start, start + size);
  } else if (size > rest.size()) {
    broken = true;
    // With nothing left, later reads that aren't empty fail too.
    rest = {};
  } else if (size) {
    memcpy(data, rest.data(), size);
    rest = rest.subspan(size);
  }
}

}  // namespace engine
