#include "platform/AuthManager.h"

#include "data/DataText.h"
#include "engine/Json.h"
#include "platform/NativeWebview.h"
#include "platform/WebAPIBase.h"

namespace {

using Code = AuthManager::AuthErrorCode;
constexpr int32_t token_check_ok_sec = 6 * 60 * 60;
constexpr const char* AuthTypeCode[] = {"account", "twitter", "facebook", "google", "line", "apple", "steam"};
constexpr const char* AuthMethodTypeCode[] = {"register", "calling", "release"};

/// A text of an answer in JSON; empty unless its "status" is true.
std::string Granted(const std::string& answer, std::string_view key) {
  auto json = Json::Parse(answer);
  return json && (*json)["status"].As(false) ? (*json)[key].As<std::string>("") : "";
}

/// Keeps the answer's text, and leaves the judgement to the manager.
struct AuthWebAPI : WebAPIBase {
  std::string path;
  HttpRequest::Pairs fields;
  int32_t status = 0;
  std::string text;
  std::string apiUrl() const override { return path; }
  HttpRequest::Pairs SettingData(const Account&) const override { return fields; }
  bool ResponseCode(const HttpRequest& request) override {
    status = request.status();
    text = request.text();
    return WebAPIBase::ResponseCode(request);
  }
};

}  // namespace

struct AuthManager::Question {
  const char* apiUrl;
  int32_t connectionErrCode, parameterErrCode;
  size_t length = 0;  ///< of a good answer; 0: any but none
};

void AuthManager::OnCreated() {
  SceneObject* browser = SceneObject::Create("NativeWebview");
  browser->SurviveScenes();
  browser->Add<NativeWebview>()->URLSchemaHandleDelegate.Add(this, &AuthManager::onLoadCallbackURL);
}

void AuthManager::Initialize(AuthAccountBaseSettings value) {
  if (isInitialized()) return;
  settings = std::move(value);
  account.emplace(settings.isDev);
}

void AuthManager::CleanLocalAccount() {
  uuid.clear();
  account->CleanLocalAccountData();
}

TaskOf<AuthManager::Answer> AuthManager::Ask(const Question* question, HttpRequest::Pairs fields) {
  AuthWebAPI api;
  api.path = question->apiUrl;
  api.fields = std::move(fields);
  co_await api.ConnectionAsync(settings.AuthDomain, {});
  Answer answer{Code::None, api.status, std::move(api.text)};
  if (answer.status == 0) {
    answer.code = question->connectionErrCode;
  } else if (answer.status == 403) {
    answer.code = Code::AuthLocaleError;
  } else if (answer.status != 200 || (answer.text.empty() && !question->length)) {
    answer.code = question->parameterErrCode;
  } else if (question->length && answer.text.size() != question->length) {
    answer.code = question->parameterErrCode;
    answer.status = 0;
  }
  co_return answer;
}

// --- signing in

TaskHandle<AuthManager::AuthResult> AuthManager::Auth(bool reStart) {
  if (!signIn.ended()) {
    if (!reStart) return {};
    StopTasks();
  }
  return signIn = StartTask(authProc());
}

TaskOf<AuthManager::AuthResult> AuthManager::authProc() {
  static constexpr Question create{"uuid/create_auth", Code::AuthCreateNetworkError, Code::AuthCreateUnkownParamReturn};
  static constexpr Question check{"uuid/check_auth", Code::AuthCheckNetworkError, Code::AuthCheckUnkownParamReturn};
  static constexpr Question getUUID{"uuid/getUuid", Code::AuthGetUUIDNetWorkError, Code::AuthGetUUIDUnknownParamReturn,
                                    11};
  auto failed = [](const Answer& answer) { return AuthResult{false, false, answer.code, answer.status}; };

  bool isNewAccount = AuthKey().empty(), isRefresh = true;
  if (isNewAccount) {
    Answer key = co_await Ask(&create, {{"platform_code", settings.PlatformCode}});
    if (!key) co_return failed(key);
    // A network that wants its users to sign in answers with a page of its own.
    if (!AuthAccountData::IsPasscode(key.text)) co_return AuthResult{false, false, create.parameterErrCode};
    if (!account->SaveAuthKey(key.text)) co_return AuthResult{false, false, Code::AuthStoreError};
  }
  if (!AuthToken().empty()) {
    Answer left = co_await Ask(&check, {{"at", AuthToken()}});
    if (!left) co_return failed(left);
    auto seconds = ParseNumber<int32_t>(left.text);
    if (!seconds) co_return AuthResult{false, false, Code::AuthCheckUnkownParamReturn, 0};
    isRefresh = *seconds < token_check_ok_sec;
  }
  if (isRefresh) {
    Answer token = co_await RefreshTokenTask();
    if (!token) co_return failed(token);
  }
  Answer id = co_await Ask(&getUUID, {{"at", AuthToken()}, {"platform_code", settings.PlatformCode}});
  if (!id) co_return failed(id);
  uuid = id.text;
  co_return AuthResult{true, isNewAccount};
}

TaskOf<AuthManager::Answer> AuthManager::RefreshTokenTask() {
  static constexpr Question refresh{"uuid/auth", Code::AuthRefreshNetworkError, Code::AuthRefreshUnknownParamReturn,
                                    32};
  Answer token = co_await Ask(&refresh, {{"at", AuthKey()}, {"platform_code", settings.PlatformCode}});
  if (token) account->SaveAuthToken(token.text);
  co_return token;
}

TaskOf<bool> AuthManager::RefreshToken() {
  if (!isInitialized()) co_return false;
  Answer token = co_await RefreshTokenTask();
  co_return bool(token);
}

// --- linking with another sign-in

TaskHandle<AuthManager::Migration> AuthManager::AccountMigration(AuthType type, AuthMethodType method,
                                                                 Function<TaskOf<bool>()> mayOverwrite) {
  if (!migration.ended()) StopTasks();
  return migration = StartTask(Migrate(type, method, std::move(mayOverwrite)));
}

TaskOf<AuthManager::Migration> AuthManager::Migrate(AuthType type, AuthMethodType method,
                                                    Function<TaskOf<bool>()> mayOverwrite) {
  static constexpr Question getPreparedKey{"linkage/getPreparedkey", 0, Code::AuthGetUUIDNetWorkError};
  static constexpr Question getPasscode{"linkage/getPasscode", 0, Code::AuthGetUUIDNetWorkError};
  using Result = AccountMigrationResult;
  auto lost = [](AuthMethodType step, const Answer& answer) {
    return Migration{Result::ErrConnection, static_cast<int32_t>(step),
                     answer.status == 0 || answer.status == 200 ? 0 : Code::AuthGetUUIDNetWorkError};
  };

  Answer prepared = co_await Ask(&getPreparedKey, {{"region_code", settings.LanguageCode},
                                                   {"distribution_code", settings.DistributionCode},
                                                   {"platform_code", settings.PlatformCode},
                                                   {"auth_method_code", AuthMethodTypeCode[size_t(method)]},
                                                   {"auth_type_code", AuthTypeCode[size_t(type)]},
                                                   {"legacy_token", AuthToken()}});
  std::string preparedKey = prepared ? Granted(prepared.text, "prepared_key") : "";
  if (preparedKey.empty()) co_return lost(method, prepared);

  auto otKey = co_await OneTimeKey(preparedKey);
  if (!otKey) co_return Migration{Result::Non};
  if (otKey->empty()) co_return Migration{Result::Success};

  Answer answer = co_await Ask(
      &getPasscode, {{"otkey", *otKey}, {"legacy_token", AuthToken()}, {"platform_code", settings.PlatformCode}});
  if (answer.status != 200) co_return lost(AuthMethodType::Calling, answer);
  auto json = Json::Parse(answer.text);
  if (!json || !(*json)["status"].As(false)) co_return Migration{Result::Err};
  Result result = co_await OverwritePasscode((*json)["passcode"].As<std::string>(""), std::move(mayOverwrite));
  co_return Migration{result};
}

/// What the page in the browser hands over; empty when it had nothing to, and nothing when the player left it.
TaskOf<std::optional<std::string>> AuthManager::OneTimeKey(std::string preparedKey) {
  returned.reset();
  NativeWebview::OpenBrowser(settings.AuthDomain + "linkage/launchBrowser?prepared_key=" + preparedKey);
  for (;;) {
    co_await Until([this] { return returned.has_value(); });
    std::string url = *std::exchange(returned, {});
    if (url.empty()) co_return std::nullopt;
    if (!url.starts_with(settings.URLScheme)) continue;
    size_t key = url.find("otkey=", settings.URLScheme.size());
    if (key == url.npos) co_return "";
    std::string rest = url.substr(key + 6);
    co_return rest.substr(0, rest.find('&'));
  }
}

TaskOf<AuthManager::AccountMigrationResult> AuthManager::OverwritePasscode(std::string passcode,
                                                                           Function<TaskOf<bool>()> mayOverwrite) {
  if (passcode.empty()) co_return AccountMigrationResult::Success;
  if (!AuthAccountData::IsPasscode(passcode)) co_return AccountMigrationResult::Err;
  if (passcode == AuthKey()) co_return AccountMigrationResult::SuccessSameAuthKey;
  if (!co_await mayOverwrite()) co_return AccountMigrationResult::Non;
  uuid.clear();
  account->SaveAuthKey(passcode);
  co_return AccountMigrationResult::SuccessRestart;
}
