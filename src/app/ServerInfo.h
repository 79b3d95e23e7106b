#pragma once
#include "types/ServerMapping.h"

/// The web site that an account belongs to.
enum class ProxyWebSiteCode : uint8_t {
  Jp = 1,
  TestJp,
  Eng,
  TestEng,
  Kr,
  TestKr,
  Tw,
  TestTw,
  Thailand,
  TestThailand,
  Fr,
  TestFr,
  De,
  TestDe,
  Pt = 17,
  TestPt,
  Es,
  TestEs,
  Cn,
  TestCn,
  Id = 25,
  TestId,
  Unknown = 255
};

/// One world with its servers. Everything that connects reads the current one.
struct ServerInfo {
  int32_t serverGroupNo = 0;  ///< the world
  std::string name;
  std::string host;  ///< game server that answers single questions
  int32_t port = 0;
  std::string resourceServerUrl;
  std::string resourceDirPathForVersion;
  std::string datFileName;
  std::string webAPIHttpHost;
  bool isDevelopServer = false;
  std::optional<ProxyWebSiteCode> proxyWebSiteCode;
  ServerMappingInfoList serverMappingInfoList;

  std::string ResourceServerXmlUrl() const { return resourceServerUrl + resourceDirPathForVersion; }
  std::string DataServerDataUrl() const { return ResourceServerXmlUrl(); }
  std::string ResourceServerUrl() const;
  HostAndPort ProxyGameServerHostPort() const { return {host, port}; }

  /// Set by the first scene, before anything else runs.
  static std::optional<ServerInfo> currentServerInfo;
};
inline std::optional<ServerInfo> ServerInfo::currentServerInfo;
