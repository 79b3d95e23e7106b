#include "localworld/Clock.h"
#include "localworld/GameServer.h"

void localworld::AnswerSessionRequests(GameServer& server) {
  server.On<PingRequestPacket>([](Client& client, auto&) {
    client.Send(PingResponsePacket());
    int32_t field = client.seat ? std::exchange(client.destination, 0) : 0;
    if (field) client.server.Answer(client, TextCommand{"mapchange", std::to_string(field)});
  });
  server.On<KpiEventRequest>([](Client& client, auto&) { client.Send(KpiEventRespons()); });
  server.On<ServerDebugRequestPacket>([](Client& client, auto&) { client.Send(ServerDebugResponsePacket{"8.0.1.0"}); });
  server.On<GetProcessMappingRequest>([](Client& client, const GetProcessMappingRequest& request) {
    client.Send(GetProcessMappingResponse{{{request.server_group_no, "127.0.0.1", client.server.port(), true}}});
  });
  server.On<CommandRequestPacket>(
      [](Client& client, const CommandRequestPacket& command) { client.server.Answer(client, command); });
  server.On<DebugCommandRequestPacket>(
      [](Client& client, const DebugCommandRequestPacket& command) { client.server.Answer(client, command); });

  server.OnCommand("GetSrvTimeMs", [](Client&, auto&) { return std::to_string(SinceEpoch().count()); });
  server.OnNotice("SetSesTimeout", [](auto&, auto&) {});  // nobody is sent away for being silent
  for (auto name : {"clientlog", "clientlog2"}) {
    server.OnNotice(name, [](Client&, const TextCommand& command) { LogInfo("a client says: {}", command.all_args); });
  }
}
