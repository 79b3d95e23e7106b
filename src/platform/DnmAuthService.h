#pragma once
#include "platform/AuthManager.h"

enum class LanguageType : int32_t;

/// The player's account at the maker's platform, as the rest of the client sees it.
class DnmAuthService {
 public:
  /// Of the addresses with which a browser returns from a linkage.
  static constexpr const char* urlScheme = "dunmerehalvoken";

  // Empty before the first sign-in.
  static std::string dunmereID();
  static std::string dunmereToken();
  static std::string GetAuthDomain(bool isTest);
  static std::string GetSmsDomain(bool isTest);
  /// The service's code for a language: "jp", "zh-CN" …
  static const char* ToLanguageTypeForDnmAuth(LanguageType language);

  struct LoginResult {
    bool success = false, isNewAccount = false;
    int32_t status = 0;  ///< HTTP status of what failed
  };
  /// Ends the client when it has no account after all.
  static TaskOf<LoginResult> Login(LanguageType language, bool isAuthTest);
  /// True when there is a new token; `AccountInfo` has it then.
  static TaskOf<bool> RefreshToken();

  // The linkage with another sign-in: brings that one's account to this device, or links this one. They tell the player
  // what went wrong.
  static TaskOf<bool> CallingAccount(AuthManager::AuthType type);
  static TaskOf<bool> RegisterAccount(AuthManager::AuthType type);
  static void OpenFaqWebPage();
};
