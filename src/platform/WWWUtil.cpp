#include "platform/WWWUtil.h"

#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/Services.h"
#include "core/CommonUtilBase.h"
#include "core/LoadedText.h"
#include "engine/PictureFile.h"
#include "engine/Texture.h"
#include "platform/DnmAuthService.h"
#include "platform/XMLSettingService.h"

namespace WWWUtil {
namespace {

bool PlainAllowed() { return Services::operationSettingService().setting().disableHttpsRequest.currentValue(); }

/// The value of a field in a form; nothing when it isn't there.
std::optional<std::string_view> FieldOf(std::string_view form, std::string_view name) {
  size_t start = form.find(name);
  if (start == form.npos) return {};
  form.remove_prefix(start + name.size());
  return form.substr(0, form.find('&'));
}

bool NamesAnAccount(std::string_view form) {
  auto id = FieldOf(form, "dunmere_id="), token = FieldOf(form, "dunmere_token=");
  return (!id || id->size() == 10 || id->size() == 11) && (!token || !token->empty());
}

TaskOf<Loaded> Load(std::shared_ptr<HttpRequest> request, int32_t tryCount) {
  for (int32_t tries = 1;; ++tries) {
    request->Send();
    co_await Until([request] { return request->done(); });
    if (request->succeeded()) co_return Loaded{true, request->status(), {}, request->answer()};
    co_await Seconds(3);
    if (tries >= tryCount) break;
  }
  std::string error = request->error().empty() ? fmt::format("HTTP {}", request->status()) : request->error();
  co_return Loaded{false, request->status(), error, {}};
}

}  // namespace

TaskOf<Loaded> LoadWWW(std::string url, int32_t timeOut, int32_t tryCount) {
  return LoadWWW(std::move(url), {}, {}, timeOut, tryCount);
}

TaskOf<Loaded> LoadWWW(std::string url, std::string body, HttpRequest::Pairs headers, int32_t timeOut,
                       int32_t tryCount) {
  auto request = std::make_shared<HttpRequest>(std::move(url));
  request->timeout = timeOut;
  if (!body.empty() && !headers.empty()) {
    request->method = "PUT";
    request->body = std::move(body);
    request->headers = std::move(headers);
  }
  return Load(std::move(request), tryCount);
}

TaskOf<LoadedTexture> LoadWWWTexture(std::string url, int32_t timeOut, int32_t tryCount) {
  LoadedTexture result;
  for (; !result.texture && tryCount > 0; --tryCount) {
    HttpRequest request(url);
    request.timeout = timeOut;
    request.Send();
    co_await Until([&request] { return request.done(); });
    auto bitmap = request.succeeded() ? ReadPicture(request.answer()) : std::nullopt;
    if (bitmap) result.texture = std::make_shared<Texture>(std::move(*bitmap));
    result.error = request.error();
    if (!bitmap && result.error.empty()) result.error = "no picture";
  }
  co_return result;
}

TaskOf<bool> IsDoneOrTimeoutWWW(std::shared_ptr<const HttpRequest> operation, double timeout) {
  float progress = 0;
  for (double since = frameClock.realTime; !operation->done(); co_await NextFrame()) {
    if (operation->progress() > progress) {
      progress = operation->progress();
      since = frameClock.realTime;
    } else if (frameClock.realTime > since + timeout) {
      co_return true;
    }
  }
  co_return false;
}

TaskOf<WebText> HttpRequestTask(bool useHttps, std::string host, std::string uri, std::optional<std::string> postParam,
                                HttpRequest::Pairs headers, int32_t retryCountMax) {
  HttpRequest request((useHttps ? "https://" : "http://") + host + uri);
  if (postParam) {
    request.method = "POST";
    request.headers = {{"Content-type", "application/x-www-form-urlencoded"}};
    request.body = std::move(*postParam);
  }
  request.headers.insert(request.headers.end(), headers.begin(), headers.end());
  for (int32_t retries = 0;; ++retries) {
    request.Send();
    co_await Until([&request] { return request.done(); });
    WebText result{.status = std::to_string(request.status())};
    if (request.succeeded()) {
      result.text = request.text();
    } else {
      result.error = Format("Error uri:{0} info:{1} responseCode:{2}", request.url, request.error(), result.status);
    }
    if (result.text || retries >= retryCountMax) co_return result;
    co_await Seconds(1);
  }
}

std::string GetWebAPIRequestParamBase() {
  const AccountInfo& account = AccountInfo::inst();
  return fmt::format("dunmere_id={}&dunmere_token={}&platform_code={}&distribution_code={}", account.unique_id,
                     account.token, GameConstants::WebAPIPlatformCode(), GameConstants::WebAPIDistributionCode());
}

TaskOf<WebText> WebAPIRequestTask(std::string host, std::string uri, std::string postParam, Retry retry) {
  if (!NamesAnAccount(postParam)) co_return WebText{.error = "Invalid DunmereID or Token."};
  bool useHttps = HttpServiceAbstract::Protocol(host, retry.forceHttp || PlainAllowed()) == "https", renewed = false;
  double start = frameClock.realTime;
  for (int32_t resends = 0;; ++resends) {
    WebText result = co_await HttpRequestTask(useHttps, host, uri, postParam);
    if (result.status == "401" && !std::exchange(renewed, true)) {
      std::string old = AccountInfo::inst().token;
      co_await DnmAuthService::RefreshToken();
      if (old == AccountInfo::inst().token) co_return result;
      if (!old.empty()) ReplaceAll(postParam, old, AccountInfo::inst().token);
    } else if (retry.retryOnError && result.status == "0" && !CommonUtilBase::HasTimeoutError(result.error)) {
      if (frameClock.realTime - start > retry.timeoutTime) {
        result.error = fmt::format("Timeout: {}{} : {}", host, uri, result.error);
        co_return result;
      }
    } else if (result.text || resends >= retry.retryCnt) {
      co_return result;
    }
    co_await Seconds(1);
  }
}

std::string WebPageUrl(std::string_view path) {
  std::string host = GameConstants::WebAPIHttpHost();
  return HttpServiceAbstract::Protocol(host, PlainAllowed()) + "://" + host + std::string(path);
}

std::string Unescaped(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    int code = 0;
    if (text[i] == '%' && i + 2 < text.size() && std::sscanf(text.data() + i + 1, "%2x", &code) == 1) {
      result += static_cast<char>(code);
      i += 2;
    } else {
      result += text[i] == '+' ? ' ' : text[i];
    }
  }
  return result;
}

std::string Escaped(std::string_view text) {
  std::string result;
  for (uint8_t c : text) {
    bool plain = c < 128 && (std::isalnum(c) || std::strchr("-_.~", c));
    result += plain ? std::string(1, static_cast<char>(c)) : fmt::format("%{:02X}", c);
  }
  return result;
}

}  // namespace WWWUtil
