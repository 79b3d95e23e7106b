#include "api/CommonApi.h"
#include "app/GameSystemBase.h"
#include "data/tables/GlobalResources.h"

TaskOf<std::optional<CommonApi::ServerMoment>> CommonApi::GetServerTime() {
  auto answer = co_await GameCommandApi::CallCommand("GetSrvTimeMs");
  auto milliseconds = answer ? answer->Number(0) : std::nullopt;
  if (!milliseconds) co_return std::nullopt;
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
  if (own.empty()) own = {{server.serverGroupNo, server.host, server.port, false}};
  server.serverMappingInfoList = std::move(own);
}
