/*
 * Builds form texts, addresses and requests, and hands the requests to HttpUtil::StartWebRequest.
 * A form becomes text before it reaches the request, so later changes to the PostData don't touch
 * what was sent. The send methods go through the create methods, and the headers are settled in
 * one place, CreateGetRequest.
 */
#include "platform/HttpService.h"

#include "api/HttpUtil.h"
#include "core/Format.h"

void PostData::Set(const std::string& key, std::string value) {
  auto found = std::ranges::find(
      fields, key, [](auto& field) -> auto& { return field.first; });
  // The fields are a list searched from the front, which keeps the sending order: setting "a" to 3
  // in a=1, b=2 gives a=3, b=2.
  if (found == fields.end()) {
    fields.emplace_back(key, std::move(value));
  } else {
    found->second = std::move(value);
  }
}

void PostData::SetIfAny(const std::string& key, std::string value) {
  if (!value.empty()) Set(key, std::move(value));
}

bool PostData::Has(std::string_view key) const {
  return std::ranges::any_of(fields, [&](auto& field) { return field.first == key; });
}

std::string PostData::ToText() const {
  std::string text;
  for (auto& [key, value] : fields) {
    // Before the first field the text is still empty, so no "&" leads, and an empty form gives an
    // empty text.
    if (!text.empty()) text += '&';
    text += key + '=' + value;
  }
  return text;
}

std::string PostData::Now() {
  auto now = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
  return FormatDate(DateTime(now.time_since_epoch()), "yyyy-MM-dd HH:mm:ss", Culture::english);
}

std::string HttpServiceAbstract::Protocol(std::string_view host, bool plainAllowed) {
  // Cuts off a port first, so "localhost:8080" is compared as "localhost"; without a colon the
  // whole host stays.
  std::string_view name = host.substr(0, host.find(':'));
  return plainAllowed || name == "127.0.0.1" || name == "localhost" ? "http" : "https";
}

std::string HttpServiceAbstract::CreateUrl(std::string_view protocol, std::string_view address, std::string_view path) {
  return fmt::format("{}://{}/{}", protocol, address, path);
}

std::string HttpServiceAbstract::CreateUrl(std::string_view address, std::string_view path) {
  // An address that ends with a slash gets no second one: "host/" and "a" give "host/a", just as
  // "host" and "a" do.
  return (std::filesystem::path(address) / path).string();
}

HttpServiceAbstract::Request HttpServiceAbstract::CreateGetRequest(std::string url) {
  auto request = std::make_shared<HttpRequest>(std::move(url));
  request->headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
  return request;
}

HttpServiceAbstract::Request HttpServiceAbstract::CreatePostRequest(std::string url, std::string postData) {
  // The content type of a form comes from here; only method and body differ.
  auto request = CreateGetRequest(std::move(url));
  request->method = "POST";
  request->body = std::move(postData);
  return request;
}

TaskOf<HttpServiceAbstract::Request> HttpServiceAbstract::SendGetRequest(std::string url) {
  return HttpUtil::StartWebRequest(CreateGetRequest(std::move(url)), usualPatience);
}

TaskOf<HttpServiceAbstract::Request> HttpServiceAbstract::SendPostRequest(std::string url, std::string postData,
                                                                          double patience) {
  return HttpUtil::StartWebRequest(CreatePostRequest(std::move(url), std::move(postData)), patience);
}
