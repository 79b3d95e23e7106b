#pragma once
#include "net/Packets.h"
#include "net/Wire.h"

/// Bytes that a message of this class could have, with all fields made up.
inline std::vector<uint8_t> MadeUp(PacketRegistry::Create create, std::mt19937& random) {
  std::unique_ptr<ResponsePacket> message(create());
  Wire any(random);
  message->Fields(any);
  BinaryOutputStream out;
  Wire wire(out);
  message->Fields(wire);
  return out.getBuffer();
}

/// By their numbers, so that the same ones are chosen each time.
inline auto Sorted(const std::unordered_map<int32_t, PacketRegistry::Create>& messages) {
  std::vector<std::pair<int32_t, PacketRegistry::Create>> sorted(messages.begin(), messages.end());
  std::ranges::sort(sorted, {}, [](auto& message) { return message.first; });
  return sorted;
}
