#include "platform/DnmAuthService.h"

#include "app/AccountInfo.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "core/LanguageNames.h"
#include "core/Wordings.h"
#include "engine/Configuration.h"
#include "engine/Links.h"
#include "ui/framework/AskLoss.h"

namespace {

TaskOf<bool> MayOverwrite() {
  return AskLoss({.message = Say(Text::AuthSDK1), .bgType = DialogOptions::BackgroundType::Blur});
}

TaskOf<bool> Migrate(AuthManager::AuthType type, AuthManager::AuthMethodType method) {
  using Result = AuthManager::AccountMigrationResult;
  auto end = co_await Services::dnmAuthService().AccountMigration(type, method, MayOverwrite);
  const char* message = "";
  if (end.result == Result::Err) message = "AuthSDK8";
  if (end.result == Result::ErrConnection) message = "LoginUI_Error";
  if (end.result == Result::SuccessSameAuthKey) message = "AuthSDK2";
  if (*message) {
    co_await ShowOk({.message = Say(message), .bgType = DialogOptions::BackgroundType::BlurButton});
  }
  co_return end.result == Result::Success || end.result == Result::SuccessRestart;
}

}  // namespace

std::string DnmAuthService::dunmereID() { return Services::dnmAuthService().UUID(); }
std::string DnmAuthService::dunmereToken() { return Services::dnmAuthService().AuthToken(); }

std::string DnmAuthService::GetAuthDomain(bool isTest) {
  return Configuration::Text(isTest ? "accountServiceTestUrl" : "accountServiceUrl");
}
std::string DnmAuthService::GetSmsDomain(bool isTest) {
  return Configuration::Text(isTest ? "phoneServiceTestUrl" : "phoneServiceUrl");
}

const char* DnmAuthService::ToLanguageTypeForDnmAuth(LanguageType language) {
  return language == LanguageType::Japanese ? "jp" : RowOf(language).code;
}

TaskOf<DnmAuthService::LoginResult> DnmAuthService::Login(LanguageType language, bool isAuthTest) {
  AuthManager& manager = Services::dnmAuthService();
  manager.Initialize({.AuthDomain = GetAuthDomain(isAuthTest),
                      .SMSAuthDomain = GetSmsDomain(isAuthTest),
                      .URLScheme = urlScheme,
                      .LanguageCode = ToLanguageTypeForDnmAuth(language),
                      .isDev = isAuthTest});
  auto result = co_await manager.Auth();
  if (dunmereID().empty()) {
    bool full = result.category == AuthManager::AuthErrorCode::AuthStoreError;
    co_await CommonApiBase::MessageBoxTask(Say(full ? "StoredDataUI1" : "SystemUI22"));
    co_await Services::ApplicationQuit(true);
  }
  co_return LoginResult{result.success, result.newAccount, result.errcode};
}

TaskOf<bool> DnmAuthService::RefreshToken() {
  bool valid = co_await Services::dnmAuthService().RefreshToken();
  if (valid) AccountInfo::inst().token = dunmereToken();
  co_return valid;
}

TaskOf<bool> DnmAuthService::CallingAccount(AuthManager::AuthType type) {
  return Migrate(type, AuthManager::AuthMethodType::Calling);
}
TaskOf<bool> DnmAuthService::RegisterAccount(AuthManager::AuthType type) {
  return Migrate(type, AuthManager::AuthMethodType::Register);
}

void DnmAuthService::OpenFaqWebPage() {
  Links::Open(fmt::format("{}{}/index.html", Configuration::Text("accountFaqUrl"),
                          ToLanguageTypeForDnmAuth(StringTable::languageType())));
}
