#pragma once
#include "engine/Http.h"

/// One question to the account service.
class WebAPIBase {
 public:
  enum class State : int32_t {
    Non,
    InProgress,
    Success,
    Err,
    ProtocolError,
    DataProcessingError,
    ConnectionError,
    Timeout
  };
  struct Account {
    std::string id, token, platformCode, distributionCode, countryCode;
  };
  /// In game time; below 0 it waits for as long as it takes.
  explicit WebAPIBase(double connectionTimeout = -1) : connectionTimeout(connectionTimeout) {}
  virtual ~WebAPIBase() = default;

  State Status = State::Non;
  Task ConnectionAsync(std::string url, Account account);

 protected:
  /// Put right behind the service's address.
  virtual std::string apiUrl() const = 0;
  virtual HttpRequest::Pairs SettingData(const Account& account) const;
  virtual bool ResponseCode(const HttpRequest& request);
  virtual bool ReceiveData(std::string_view) { return true; }
  virtual void ConnectionError(const std::string&) {}

 private:
  double connectionTimeout;
};
