#include "app/ServerInfo.h"

#include "app/GameConstants.h"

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
  for (size_t left = hosts.size(); do_shuffle && left > 1; --left) {
    std::swap(hosts[left - 1], hosts[Random::Range(0, static_cast<int32_t>(left))]);
  }
  return hosts;
}

HostAndPort ServerMappingInfoList::GetTitleServerHostRandom() const {
  auto hosts = GetTitleServerHostArray(false);
  return hosts.empty() ? HostAndPort() : hosts[Random::Range(0, static_cast<int32_t>(hosts.size()))];
}
