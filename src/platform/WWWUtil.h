#pragma once
#include "engine/Http.h"

namespace engine {
class Texture;
}

/// Downloads that are tried again, and questions to the web API in the form of ready texts.
namespace WWWUtil {

struct Loaded {
  bool succeeded = false;
  int status = 0;  ///< of HTTP; 0 without an answer
  std::string error;
  std::vector<uint8_t> bytes;
  std::string_view text() const { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
};
/// Tries up to `tryCount` times, three seconds apart, `timeOut` seconds each.
TaskOf<Loaded> LoadWWW(std::string url, int32_t timeOut = 30, int32_t tryCount = 6);
/// Sends `body` there with PUT.
TaskOf<Loaded> LoadWWW(std::string url, std::string body, HttpRequest::Pairs headers, int32_t timeOut,
                       int32_t tryCount);

struct LoadedTexture {
  std::string error;
  std::shared_ptr<const Texture> texture;  ///< null when it can't be had
};
TaskOf<LoadedTexture> LoadWWWTexture(std::string url, int32_t timeOut = 30, int32_t tryCount = 6);

/// Waits for a running request. True when nothing more of it arrived for `timeout` seconds; it still runs then.
TaskOf<bool> IsDoneOrTimeoutWWW(std::shared_ptr<const HttpRequest> operation, double timeout);

struct WebText {
  std::optional<std::string> text;  ///< nothing after a failure
  std::string error;
  std::string status;  ///< "0" when no answer came, empty when nothing was asked
};
/// Without a form it is a GET. Tried again after a second, up to `retryCountMax` times.
TaskOf<WebText> HttpRequestTask(bool useHttps, std::string host, std::string uri, std::optional<std::string> postParam,
                                HttpRequest::Pairs headers = {}, int32_t retryCountMax = 0);

/// The account's fields. Others are put behind it as "&key=value".
std::string GetWebAPIRequestParamBase();
struct Retry {
  int32_t retryCnt = 0;
  double timeoutTime = 15;    ///< for `retryOnError`
  bool retryOnError = false;  ///< also while no answer comes
  bool forceHttp = false;
};
/// Gets a new token when the server refuses the old one, and asks once more.
TaskOf<WebText> WebAPIRequestTask(std::string host, std::string uri, std::string postParam, Retry retry = {});

/// A page of the web API's host, such as "/shop/login/".
std::string WebPageUrl(std::string_view path);
// As a value stands in an address.
std::string Escaped(std::string_view text);
std::string Unescaped(std::string_view text);

}  // namespace WWWUtil
