/*
 * Talks to the server about time and player progress, and prepares the list of the current world's
 * servers. Requests whose answers can't be told apart queue on taskBlockGroup under a key.
 * UpdateServerMappingTask reads the tables in gr(), so it has to run after they are loaded, and it
 * needs ServerInfo::currentServerInfo to be set.
 */
#include "api/CommonApi.h"
#include "app/GameSystemBase.h"
#include "core/CommonUtilBase.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"
#include "net/NetManager.h"
#include "net/messages/Session.h"

TaskHandle<PacketPtr> CommonApi::AskInTurn(std::string blockKey, AnyRequest request, PacketTest isAnswer,
                                           std::optional<double> timeOut) {
  return CommonUtilBase::StartTask([=]() -> TaskOf<PacketPtr> {
    co_await Until([&] { return !taskBlockGroup.CheckBlock(blockKey); });
    // Nothing is awaited between the end of the wait and this call, so no other task on the same
    // thread can take the key in between. `busy` stays in scope until the answer is there.
    auto busy = taskBlockGroup.Block(blockKey);
    co_return co_await AskServer(request, isAnswer, timeOut);
  });
}

TaskOf<std::optional<CommonApi::ServerMoment>> CommonApi::GetServerTime() {
  auto answer = co_await GameCommandApi::CallCommand("GetSrvTimeMs");
  auto milliseconds = answer ? answer->Number(0) : std::nullopt;
  if (!milliseconds) co_return std::nullopt;
  // The time zone is added so that the result reads as local time: with an offset of 9 hours, 0 ms
  // becomes 09:00 on 1 January 1970.
  co_return ServerMoment(std::chrono::milliseconds(*milliseconds) + serverTimeZone);
}

void CommonApi::UpdateServerMappingTask() {
  ServerInfo& server = *ServerInfo::currentServerInfo;
  ServerMappingInfoList own;
  auto takeFrom = [&](const ServerMappingInfoList& all) {
    std::ranges::copy_if(all, std::back_inserter(own),
                         [&](auto& info) { return info.serverGroupNo == server.serverGroupNo; });
  };
  takeFrom(gr().serverMappingInfoList);
  if (own.empty()) takeFrom(GameSystemBase::OptionalServerMapping);
  // The last resort is the current server itself, so the list is never left empty.
  if (own.empty()) own = {{server.serverGroupNo, server.host, server.port, false}};
  server.serverMappingInfoList = std::move(own);
}

Task CommonApi::KpiCallTaskNoAuth(KpiEventRequest::KpiType kpi_type) {
  co_await Exchange<KpiEventRespons>(KpiEventRequest{kpi_type}, 5);
}

Task CommonApi::KpiCallTask(KpiEventRequest::KpiType kpi_type, std::optional<HostAndPort> host) {
  Ref<NetManager> net = NetManager::inst;
  if (!net) co_return;
  co_await net->StartAuth(host ? std::vector{*host} : std::vector<HostAndPort>(), true);
  co_await KpiCallTaskNoAuth(kpi_type);
  // `net` is tested again because the manager can disappear during the two waits.
  if (net) net->EndAuth();
}

bool CommonApi::LoadSleepStop(bool defaultValue) {
  // A stored value other than 1 reads as false; the default is passed on as 1 or 0.
  return KeyValueStore::Local().GetInt("OptionControlSleepStop", defaultValue) == 1;
}
int32_t CommonApi::LoadSalonIsFirst() { return KeyValueStore::Local().GetInt("HairSalonIsFirst"); }
