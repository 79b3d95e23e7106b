#include "api/ServerAPI.h"

#include "app/ServerInfo.h"

void ServerAPI::ExecPacketSendEvent(const AnyRequest& request) {
  Guarded([&] { packetSendEvent(request); });
}

TaskOf<PacketPtr> ServerAPI::EasyPacketChange(AnyRequest request, PacketTest isAnswer,
                                              std::optional<HostAndPort> server) {
  if (!server) server = ServerInfo::currentServerInfo->ProxyGameServerHostPort();
  TcpSocketWrapper socket;
  PacketPtr answer;
  if (co_await socket.SetupSocket(server->host, server->port)) {
    ExecPacketSendEvent(request);
    answer = co_await socket.exchangePaketTask(request, isAnswer, easyPacketChangeTimeout);
  }
  Guarded([&] { packetRecieveEvent(0, answer); });
  co_return answer;
}
