#pragma once

struct HostAndPort {
  std::string host;
  int32_t port = 0;
  bool operator==(const HostAndPort&) const = default;
  std::string ToString() const { return fmt::format("{}:{}", host, port); }
};

/// One game server of a world.
struct ServerMappingInfo {
  int32_t serverGroupNo = 0;  ///< the world
  std::string connect_url;
  int32_t connection_port = 0;
  bool is_title_server = false;
  bool operator==(const ServerMappingInfo&) const = default;
};

struct ServerMappingInfoList : std::vector<ServerMappingInfo> {
  using vector::vector;
  /// The title servers of the current world; without any, all its servers.
  std::vector<HostAndPort> GetTitleServerHostArray(bool do_shuffle) const;
  /// One of them; without any, an empty one.
  HostAndPort GetTitleServerHostRandom() const;
};
