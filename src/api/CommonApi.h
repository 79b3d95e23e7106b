#pragma once
#include "api/GameCommandApi.h"
#include "types/InventoryType.h"

/// The requests of the game, one operation each, spread over the headers of this folder.
namespace CommonApi {

inline std::set<InventoryType> isGetInventories;  ///< containers that are being listed
inline int32_t inventoryRequestIndex = 0;         ///< the last number given to an item request
inline bool isLastAuthGm = false;                 ///< the account last authenticated belongs to a game master

/// A moment of the server's clock.
using ServerMoment = std::chrono::local_time<std::chrono::milliseconds>;
/// Nothing when no usable answer came.
TaskOf<std::optional<ServerMoment>> GetServerTime();

inline auto GetServerVersionInfo(Function<void(const std::string&)> dst = {}) {
  return Exchange<ServerDebugResponsePacket>(
      ServerDebugRequestPacket(), {FieldTo<ServerDebugResponsePacket>(dst, &ServerDebugResponsePacket::serverVersion)});
}

/// Takes the current world's servers from the master data.
void UpdateServerMappingTask();

}  // namespace CommonApi
