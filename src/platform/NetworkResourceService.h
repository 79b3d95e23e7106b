#pragma once
#include "platform/HttpService.h"

/// Keeps downloads as files, one for each address; what stands behind "?" doesn't count.
class NetworkResourceService : public HttpServiceAbstract {
 public:
  /// Throws when it is no full address, or leads out of the cache.
  static std::string CreateCachePathFromUrl(const std::string& resourceUrl);
  static bool ExistCacheFromUrl(const std::string& resourceUrl);
  /// Empty when it isn't there yet.
  static std::string GetResourcePath(const std::string& resourceUrl);
  /// The file's path; empty when it can't be had. A new copy that fails leaves the old one.
  static TaskOf<std::string> LoadResource(std::string resourceUrl, bool isForceLoad = false);
  static void ClearCache();
};
