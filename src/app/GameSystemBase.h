#pragma once
#include "app/ServerInfo.h"
#include "types/Version.h"

/// What the start-up learns for the whole run, and the component that the client's long tasks run on.
class GameSystemBase : public Component {
 public:
  static inline Ref<GameSystemBase> base_inst;
  static bool isInitFinished() { return base_inst.alive(); }

  static inline bool DevelopFlag = false;
  static inline bool isUnderReview = false;  ///< a shop is reviewing this very version
  static inline std::optional<Version> clientcompatibleServerVersion;
  static inline std::optional<Version> serverVersion;
  static inline ServerMappingInfoList OptionalServerMapping;  ///< for worlds that the master data doesn't know
  static bool isDevelopServer() {
    return ServerInfo::currentServerInfo && ServerInfo::currentServerInfo->isDevelopServer;
  }
  static bool IsGoogleplayPlatform();
};
