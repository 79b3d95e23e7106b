#pragma once
#include "net/TcpSocketWrapper.h"

/// Asks a game server over a connection of its own, before or beside the session.
class ServerAPI {
 public:
  static constexpr double easyPacketChangeTimeout = 10;

  // For observers.
  static inline Event<const AnyRequest&> packetSendEvent;
  static inline Event<int32_t, const PacketPtr&> packetRecieveEvent;
  static void ExecPacketSendEvent(const AnyRequest& request);

  /// Null when the server can't be reached or doesn't answer in time. Without a host it is the current world's.
  template <class T>
  static AnswerTask<T> EasyPacketChange(AnyRequest request, std::optional<HostAndPort> server = {}) {
    return AnswerTask<T>(Ask(std::move(request), IsMessage<T>, std::move(server)));
  }

 private:
  static TaskOf<PacketPtr> Ask(AnyRequest request, PacketTest isAnswer, std::optional<HostAndPort> server);
};
