#include "platform/WebAPIBase.h"

HttpRequest::Pairs WebAPIBase::SettingData(const Account& account) const {
  return {{"dunmere_id", account.id},
          {"dunmere_token", account.token},
          {"platform_code", account.platformCode},
          {"distribution_code", account.distributionCode}};
}

Task WebAPIBase::ConnectionAsync(std::string url, Account account) {
  HttpRequest request(url + apiUrl());
  request.Form(SettingData(account));
  Status = State::InProgress;
  request.Send();
  for (double start = frameClock.gameTime; !request.done(); co_await NextFrame()) {
    if (connectionTimeout < 0 || frameClock.gameTime - start <= connectionTimeout) continue;
    Status = State::Timeout;
    co_return;
  }
  if (request.status() == 0) {
    Status = State::ProtocolError;
    ConnectionError(request.error());
  } else {
    ResponseCode(request);
  }
}

bool WebAPIBase::ResponseCode(const HttpRequest& request) {
  bool good = request.status() == 200 && ReceiveData(request.text());
  Status = good ? State::Success : State::Err;
  return good;
}
