#pragma once
#include "api/GameCommandApi.h"
#include "core/TaskBlockGroup.h"
#include "types/InventoryType.h"
#include "types/ServerMapping.h"

enum MailBoxCategory : int32_t;
class TcpSocketWrapper;
struct AccountInfo;
struct AuthResponse;

/// The requests of the game, one operation each, spread over the headers of this folder.
namespace CommonApi {

inline TaskBlockGroup taskBlockGroup;
inline std::set<InventoryType> isGetInventories;  ///< containers that are being listed
inline int32_t inventoryRequestIndex = 0;         ///< the last number given to an item request
inline bool isLastAuthGm = false;                 ///< the account last authenticated belongs to a game master

/// For answers that don't say what they belong to: each request waits until those before it with this key have theirs.
TaskHandle<PacketPtr> AskInTurn(std::string blockKey, AnyRequest request, PacketTest isAnswer,
                                std::optional<double> timeOut = {});

/// A moment of the server's clock.
using ServerMoment = std::chrono::local_time<std::chrono::milliseconds>;
/// Nothing when no usable answer came.
TaskOf<std::optional<ServerMoment>> GetServerTime();

inline auto GetServerVersionInfo() { return Exchange<ServerDebugResponsePacket>(ServerDebugRequestPacket()); }

struct Authenticated {
  std::shared_ptr<AuthResponse> answer;      ///< never null
  std::shared_ptr<TcpSocketWrapper> socket;  ///< only if the server lets the account in
};
/// Connects to one of the servers and signs in; tries up to four times, each time at the next server.
TaskOf<Authenticated> AuthLoginTask(AccountInfo& accinfo, std::vector<HostAndPort> trying_hostS, double eachTimeout);

/// Takes the current world's servers from the master data.
void UpdateServerMappingTask();

/// Tells the operators how far players come. It changes nothing when it fails.
Task KpiCallTaskNoAuth(KpiEventRequest::KpiType kpi_type);
/// The same before a session, which it opens and ends.
Task KpiCallTask(KpiEventRequest::KpiType kpi_type, std::optional<HostAndPort> host = {});
inline void SendClientLog(const std::string& text) { GameCommandApi::RequestCommand("clientlog", text); }
inline void SendClientLog2(const std::string& text) { GameCommandApi::RequestCommand("clientlog2", text); }

/// Announces a new mail.
void NotifyMailRecieveTask(MailBoxCategory notify_type);
bool LoadSleepStop(bool defaultValue);
/// 0 until the salon's introduction was shown.
int32_t LoadSalonIsFirst();

/// Asks whether to log out, and does it. The answer is also given to `callback`.
SceneObject* CreateLogoutDialog(Function<void(bool)> callback);
void LogoutTask();

}  // namespace CommonApi
