#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// One HTTP request. It goes on at `Loop::poll` and ends with this object. Certificates are always checked.
class HttpRequest {
 public:
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  explicit HttpRequest(std::string url);
  ~HttpRequest();
  HttpRequest(const HttpRequest&) = delete;

  // To be set before `Send`.
  std::string url;
  std::string method = "GET";
  Pairs headers;
  std::string body;
  double timeout = 0;  ///< seconds until it is given up; 0 waits as long as something moves
  /// Makes it a POST of these fields, escaped as forms are.
  void Form(const Pairs& fields);

  void Send();
  /// Whether an answer is still to come.
  static bool underWay();
  /// Waits, at most until then: an answer ends it, so that nobody who waits for it waits for the frame too.
  static void Rest(std::chrono::steady_clock::time_point end);
  bool done() const { return finished; }
  /// How much of the answer is here, 0 to 1. It grows with every byte, also when the length isn't known.
  float progress() const;

  /// 0 when no answer came; `error` then tells why.
  int status() const { return code; }
  const std::string& error() const { return failure; }
  bool succeeded() const { return finished && code > 0 && code < 400; }
  const std::vector<uint8_t>& answer() const { return content; }
  std::string_view text() const { return {reinterpret_cast<const char*>(content.data()), content.size()}; }

 private:
  friend struct HttpTransfers;
  struct Transfer;
  void Finish(int status, std::string error);
  std::unique_ptr<Transfer> transfer;
  double deadline = 0, lastMove = 0;
  int64_t moved = 0;  // bytes, both ways
  bool finished = false;
  int code = 0;
  std::string failure;
  std::vector<uint8_t> content;
};

}  // namespace engine
