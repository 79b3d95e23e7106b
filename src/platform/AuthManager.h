#pragma once
#include "engine/Http.h"
#include "platform/AuthAccountData.h"

/// What the account manager must know of the service and the client.
struct AuthAccountBaseSettings {
  std::string AuthDomain;     ///< with scheme and closing "/"
  std::string SMSAuthDomain;  ///< the same for the service that checks phone numbers
  std::string URLScheme;      ///< leads from a browser back into the client
  std::string LanguageCode;
  bool isDev = false;  ///< a development service has an account record of its own
  std::string DistributionCode = "googleplay", PlatformCode = "android";
};

/// The client of the maker's account service. Signs in with the account's key, which makes this device the player's,
/// and links the account with other sign-ins.
class AuthManager : public Component {
 public:
  enum class AuthType : int32_t { Account, Twitter, Facebook, Google, Line, Apple, Steam, All };
  enum class AuthMethodType : int32_t { Register, Calling, Release, All };
  struct AuthErrorCode {
    enum : int32_t {
      None = 0,
      AuthCreateNetworkError = 5,
      AuthCreateUnkownParamReturn,
      AuthCheckNetworkError,
      AuthCheckUnkownParamReturn,
      AuthRefreshNetworkError,
      AuthRefreshUnknownParamReturn,
      AuthGetUUIDNetWorkError,
      AuthGetUUIDUnknownParamReturn,
      AuthStoreError,  ///< the new account's key can't be kept on this device
      AuthLocaleError = 403,
    };
  };
  enum class AccountMigrationResult : int32_t { Non, Err, ErrConnection, Success, SuccessRestart, SuccessSameAuthKey };

  /// Does nothing the second time.
  void Initialize(AuthAccountBaseSettings settings);
  bool isInitialized() const { return account.has_value(); }

  struct AuthResult {
    bool success = false, newAccount = false;
    int32_t category = 0;  ///< an `AuthErrorCode`
    int32_t errcode = 0;   ///< the HTTP status
  };
  /// Signs in; a device without an account gets one. While another sign-in runs, it fails at once, unless `reStart`
  /// ends that one and everything else that runs here.
  TaskHandle<AuthResult> Auth(bool reStart = false);
  TaskOf<bool> RefreshToken();

  struct Migration {
    AccountMigrationResult result = AccountMigrationResult::Non;
    int32_t methodType = 0, errorcode = 0;
  };
  /// Sends the player to the service's page in the browser and waits for the return. `mayOverwrite` asks whether
  /// another account may take the place of this device's. A linkage that waits already is ended.
  TaskHandle<Migration> AccountMigration(AuthType type, AuthMethodType method, Function<TaskOf<bool>()> mayOverwrite);
  /// The address with which the browser came back; empty when the player came back without.
  void onLoadCallbackURL(const std::string& url) { returned = url; }
  void CleanLocalAccount();

  const std::string& UUID() const { return uuid; }
  std::string AuthToken() const { return account ? account->AuthToken() : ""; }
  std::string AuthKey() const { return account ? account->AuthKey() : ""; }

  void OnCreated() override;

 private:
  struct Question;
  struct Answer {
    int32_t code = 0, status = 0;
    std::string text;
    explicit operator bool() const { return code == AuthErrorCode::None; }
  };
  TaskOf<Answer> Ask(const Question* question, HttpRequest::Pairs fields);
  TaskOf<AuthResult> authProc();
  TaskOf<Answer> RefreshTokenTask();
  TaskOf<Migration> Migrate(AuthType type, AuthMethodType method, Function<TaskOf<bool>()> mayOverwrite);
  TaskOf<std::optional<std::string>> OneTimeKey(std::string preparedKey);
  TaskOf<AccountMigrationResult> OverwritePasscode(std::string passcode, Function<TaskOf<bool>()> mayOverwrite);

  AuthAccountBaseSettings settings;
  std::optional<AuthAccountData> account;
  std::string uuid;
  std::optional<std::string> returned;
  TaskHandle<AuthResult> signIn;
  TaskHandle<Migration> migration;
};
