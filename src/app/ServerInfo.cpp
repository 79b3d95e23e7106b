#include "app/ServerInfo.h"

#include "app/GameConstants.h"
#include "core/Collections.h"

std::string ServerInfo::ResourceServerUrl() const { return ResourceServerXmlUrl() + GameConstants::ResourceDirPath(); }

std::vector<HostAndPort> ServerMappingInfoList::GetTitleServerHostArray(bool do_shuffle) const {
  if (!ServerInfo::currentServerInfo) return {};
  int32_t world = ServerInfo::currentServerInfo->serverGroupNo;
  std::vector<HostAndPort> titleServers, servers;
  for (auto& info : *this) {
    if (info.serverGroupNo != world) continue;
    servers.push_back({info.connect_url, info.connection_port});
    if (info.is_title_server) titleServers.push_back(servers.back());
  }
  auto& hosts = titleServers.empty() ? servers : titleServers;
  if (do_shuffle) Shuffle(hosts);
  return hosts;
}

HostAndPort ServerMappingInfoList::GetTitleServerHostRandom() const {
  auto hosts = GetTitleServerHostArray(false);
  return hosts.empty() ? HostAndPort() : OneOf(hosts);
}
