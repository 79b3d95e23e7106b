#include "net/messages/Session.h"

#include "data/DataText.h"
#include "net/Packets.h"

void RegisterSessionMessages(PacketRegistry& registry) {
  registry.Requests<PingRequestPacket, CommandRequestPacket, DebugCommandRequestPacket, KpiEventRequest,
                    GetProcessMappingRequest, ServerDebugRequestPacket>();
  registry.Responses<Dummy0x100Response, ErrorResponsePacket, PingResponsePacket, CommandPacket, KpiEventRespons,
                     GetProcessMappingResponse, ServerDebugResponsePacket, ForceDisconnectEventPacket,
                     MaintenanceInfoEvent>();
}

void ErrorResponsePacket::Fields(Wire& w) {
  w.uint8(requestPacketType);
  w.int32(errorCode, uid);
  w.string2(serverSourceFile);
  w.int32(serverSourceFileLine);
  if (w.more()) w.uint16(requestPacketType);
}

void TextCommand::Fields(Wire& w) {
  w.string1(command);
  w.string2(all_args);
}

std::vector<std::string> TextCommand::words() const {
  std::vector<std::string> words(1);
  for (char c : all_args) {
    if (c == ' ') {
      words.emplace_back();
    } else {
      words.back() += c;
    }
  }
  return words;
}

std::optional<int64_t> TextCommand::Number(size_t word) const {
  auto all = words();
  if (word >= all.size()) return {};
  return ParseNumber<int64_t>(all[word]);
}

void KpiEventRequest::Fields(Wire& w) {
  w.uint8(type);
  w.int32(progress_id);
}
void KpiEventRespons::Fields(Wire& w) { w.skip(1); }

void GetProcessMappingRequest::Fields(Wire& w) { w.int32(server_group_no); }
void GetProcessMappingResponse::Fields(Wire& w) {
  ServerMappingInfoList worlds[2];  // they travel in two groups, each of one world
  for (auto& info : infoS) worlds[info.serverGroupNo != infoS[0].serverGroupNo].push_back(info);
  if (w.reading()) infoS.clear();
  for (auto& world : worlds) {
    int32_t serverGroupNo = world.empty() ? 0 : world[0].serverGroupNo;
    w.int32(serverGroupNo);
    for (auto& info : w.list8(world)) {
      info.serverGroupNo = serverGroupNo;
      w.string1(info.connect_url);
      w.uint16(info.connection_port);
      w.boolean(info.is_title_server);
    }
    if (w.reading()) infoS.insert(infoS.end(), world.begin(), world.end());
  }
}

void ServerDebugResponsePacket::Fields(Wire& w) { w.string1(serverVersion); }

void ForceDisconnectEventPacket::Fields(Wire& w) { w.int32(forceLogoutType); }

void MaintenanceInfoEvent::Fields(Wire& w) {
  w.uint8(maintenance_type);
  w.dateOrNone(maintenance_start_time);
}
