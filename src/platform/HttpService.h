#pragma once
#include "engine/Http.h"

/// The fields of a form, in the order in which they are sent.
class PostData {
 public:
  PostData() = default;
  PostData(std::initializer_list<std::pair<std::string, std::string>> fields) : fields(fields) {}
  /// A field that is there already keeps its place.
  void Set(const std::string& key, std::string value);
  void Set(const std::string& key, int32_t value) { Set(key, std::to_string(value)); }
  /// Leaves it out when the value is empty.
  void SetIfAny(const std::string& key, std::string value);
  bool Has(std::string_view key) const;
  /// "a=1&b=2". The servers take the values as they are, so nothing is escaped.
  std::string ToText() const;
  /// What fields for a moment hold: the time in UTC.
  static std::string Now();

 private:
  HttpRequest::Pairs fields;
};

/// What all services share that ask over HTTP. Requests that are sent give the finished request, whatever its status,
/// or null when the answer stood still for so many seconds.
class HttpServiceAbstract : public Component {
 public:
  static constexpr double usualPatience = 5, patienceOfBuyers = 30;
  using Request = std::shared_ptr<HttpRequest>;

  /// "https"; on this very machine, where nobody listens in between, and where operators allow it, "http".
  static std::string Protocol(std::string_view host, bool plainAllowed = false);
  static std::string CreateUrl(std::string_view protocol, std::string_view address, std::string_view path);
  /// Joined as file paths are: a path that begins with "/" stands alone.
  static std::string CreateUrl(std::string_view address, std::string_view path);

  static Request CreateGetRequest(std::string url);
  static Request CreatePostRequest(std::string url, std::string postData);
  static TaskOf<Request> SendGetRequest(std::string url);
  static TaskOf<Request> SendPostRequest(std::string url, std::string postData, double patience = usualPatience);
  static TaskOf<Request> SendPostRequest(std::string url, const PostData& postData, double patience = usualPatience) {
    return SendPostRequest(std::move(url), postData.ToText(), patience);
  }
};

/// For simple downloads.
class HttpService : public HttpServiceAbstract {};
