#pragma once
#include "net/messages/Message.h"
#include "types/ServerMapping.h"

constexpr PacketType PACKET_TYPE_PING{2}, PACKET_TYPE_KPIEVENT{3}, PACKET_TYPE_FORCE_DISCONNECT_EVENT{7},
    PACKET_TYPE_GET_MAPPING{11}, PACKET_TYPE_MAINTENANCE_INFO{13}, PACKET_TYPE_DEBUGCOMMAND{34},
    PACKET_TYPE_COMMAND{37}, PACKET_TYPE_ERROR{255}, PACKET_TYPE_0x100{256}, PACKET_TYPE_GET_SERVER_VERSION{499};

void RegisterSessionMessages(PacketRegistry& registry);

/// Whatever no class is registered for.
struct UnknownResponsePacket {
  int32_t packetType = 0;
  void Fields(Wire&) {}
};

struct Dummy0x100Response : EmptyMessage<PACKET_TYPE_0x100> {};
struct PingRequestPacket : EmptyMessage<PACKET_TYPE_PING> {};
struct PingResponsePacket : EmptyMessage<PACKET_TYPE_PING> {};

struct ErrorResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ERROR;
  PacketType requestPacketType{};
  int32_t errorCode = 0;
  int32_t uid = 0;
  std::string serverSourceFile;
  int32_t serverSourceFileLine = 0;
  void Fields(Wire& w);
};

/// The arguments of a text command: the values joined by single blanks, numbers with a point.
template <class... T>
std::string CommandArguments(const T&... values) {
  std::string text;
  ((text += fmt::format("{} ", values)), ...);
  if (!text.empty()) text.pop_back();
  return text;
}

struct TextCommand {
  std::string command;
  std::string all_args;
  /// The arguments, split at every single blank.
  std::vector<std::string> words() const;
  /// One of them, if it is a whole number.
  std::optional<int64_t> Number(size_t word) const;
  void Fields(Wire& w);
};
struct CommandRequestPacket : TextCommand {
  static constexpr auto packetId = PACKET_TYPE_COMMAND;
};
struct DebugCommandRequestPacket : TextCommand {
  static constexpr auto packetId = PACKET_TYPE_DEBUGCOMMAND;
};
/// A command of the server, or its answer to one of ours.
struct CommandPacket : TextCommand {
  static constexpr auto packetId = PACKET_TYPE_COMMAND;
};

struct KpiEventRequest {
  static constexpr auto packetId = PACKET_TYPE_KPIEVENT;
  enum KpiType : int32_t { GameSetup = 1, MakingSetup, TitleSetup, KPIProgress };
  KpiType type{};
  int32_t progress_id = 0;
  void Fields(Wire& w);
};
struct KpiEventRespons {
  static constexpr auto packetId = PACKET_TYPE_KPIEVENT;
  void Fields(Wire& w);
};

struct GetProcessMappingRequest {
  static constexpr auto packetId = PACKET_TYPE_GET_MAPPING;
  int32_t server_group_no = 0;
  void Fields(Wire& w);
};
struct GetProcessMappingResponse {
  static constexpr auto packetId = PACKET_TYPE_GET_MAPPING;
  ServerMappingInfoList infoS;
  void Fields(Wire& w);
};

struct ServerDebugRequestPacket : EmptyMessage<PACKET_TYPE_GET_SERVER_VERSION> {};
struct ServerDebugResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_SERVER_VERSION;
  std::string serverVersion;
  void Fields(Wire& w);
};

struct ForceDisconnectEventPacket {
  static constexpr auto packetId = PACKET_TYPE_FORCE_DISCONNECT_EVENT;
  enum class ForceLogoutType : int32_t { None, DuplicateLogin = 20, ResetLoginBonus = -1 };
  ForceLogoutType forceLogoutType{};
  void Fields(Wire& w);
};

enum class MaintenanceType : uint8_t { None, Maintenance, ReBoot, Extraordinary, Emergency };
struct MaintenanceInfoEvent {
  static constexpr auto packetId = PACKET_TYPE_MAINTENANCE_INFO;
  MaintenanceType maintenance_type{};
  DateTime maintenance_start_time;
  void Fields(Wire& w);
};
