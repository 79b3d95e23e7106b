#pragma once
#include "net/PacketType.h"
#include "types/DateTime.h"
#include "types/ServerApiResult.h"

/// A message whose number says it all.
template <PacketType id>
struct EmptyMessage {
  static constexpr auto packetId = id;
  void Fields(Wire&) {}
};

struct ResultFields {
  ServerApiResult result{};
  void Fields(Wire& w);
};

/// An answer that says no more than how it went.
template <PacketType id>
struct OnlyResult : ResultFields {
  static constexpr auto packetId = id;
};
