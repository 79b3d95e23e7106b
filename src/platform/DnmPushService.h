#pragma once
#include "engine/Http.h"
#include "platform/MessagingPlatform.h"

enum class LanguageType : int32_t;

/// Registers this device with the push service and tells it what the player does.
class dnmPushSDK : public Component {
 public:
  static constexpr const char* SDK_VERSION = "3.2.1";
  enum EventId : int32_t { EVENT_ID_FIRST = 1, EVENT_ID_LASTLOGIN, EVENT_ID_LASTPURCHASE };

  void LoginWithInitialize(int32_t serverId, int32_t languageId, const std::string& accountId);
  void Login();
  void Purchase();
  void FirstLaunch() { CustomEvent(EVENT_ID_FIRST); }
  void CustomEvent(int32_t eventId);
  const std::string& pushDeviceToken() const { return token; }

  Task OnStarted() override;

 private:
  void RegistUser();
  void SendEvent(int32_t eventId, Function<void()> answered = {});
  void Receive(const MessagingPlatform::Data& data);
  void ReportOpened(const MessagingPlatform::Data& data);
  void WebPOST(std::string path, HttpRequest::Pairs fields, Function<void()> answered);
  HttpRequest::Pairs User() const;

  static constexpr int32_t platformID = 2;
  int32_t serviceId = 0, languageId = 0;
  std::string accountId, token;
  bool registered = false, needsFirstLaunch = false, needsLogin = false;
  MessagingPlatform::Data notification;  // came before the registration
};

/// The push service for the rest of the client. Does nothing where there are no notifications.
namespace Context {
class DnmPushService {
 public:
  static void Login(int32_t serverID, LanguageType language, const std::string& accountId);
  static void FirstLaunch();
  static void Purchase();
  static void LastLogin() {}  // the sign-in itself has told it
  static const std::string& pushDeviceToken();

 private:
  static int32_t ToLanguageType(LanguageType language);
};
}  // namespace Context
