#pragma once
#include "net/TcpSocketWrapper.h"

/// What the client asks beside the requests of `CommonApi`; most of it stands in other headers of this folder.
namespace ServerAPI {

// For observers.
inline Event<const AnyRequest&> packetSendEvent;
inline Event<int32_t, const PacketPtr&> packetRecieveEvent;
void ExecPacketSendEvent(const AnyRequest& request);

constexpr double easyPacketChangeTimeout = 10;
TaskOf<PacketPtr> EasyPacketChange(AnyRequest request, PacketTest isAnswer, std::optional<HostAndPort> server);
/// Asks a game server over a connection of its own, before or beside the session. Null when the server can't be reached
/// or doesn't answer in time. Without a host it is the current world's.
template <class T>
AnswerTask<T> EasyPacketChange(AnyRequest request, std::optional<HostAndPort> server = {}) {
  return AnswerTask<T>(EasyPacketChange(std::move(request), IsMessage<T>, std::move(server)));
}

}  // namespace ServerAPI
