#pragma once
#include <string>
#include <string_view>

#include "engine/Http.h"
#include "engine/Json.h"

struct MHD_Daemon;
struct MHD_Connection;

namespace localworld {

class GameServer;
struct Account;

struct WebRequest {
  std::string method, path, body;
  HttpRequest::Pairs headers, fields;  ///< fields of the address, then of the form
  bool isDelayed = false;

  /// Empty when it wasn't sent.
  std::string Field(std::string_view name) const;
  std::string Header(const char* name) const;  ///< in large or small letters
};

struct WebAnswer {
  WebAnswer() = default;
  WebAnswer(std::string text, std::string type = "text/html; charset=utf-8", int status = 200)
      : text(std::move(text)), type(std::move(type)), status(status) {}
  WebAnswer(const std::same_as<Json> auto& json) : text(json.ToText()), type("application/json") {}
  static WebAnswer Error(int status) { return {"", "text/plain", status}; }
  std::string text;
  std::string type = "text/html; charset=utf-8";
  int status = 200;
};

/// The world's HTTP server, for this machine only. It is served at `Loop::poll`. Each feature adds its paths in a file
/// of its own.
class WebServer {
 public:
  /// Port 0 takes any free one. Throws when the port is in use.
  explicit WebServer(GameServer& game, int port = 0);
  ~WebServer();
  WebServer(const WebServer&) = delete;
  int port() const;
  /// "http://127.0.0.1:PORT" and the path.
  std::string Url(std::string_view path = "/") const;
  /// Sends this program's own client here with all its questions.
  void Use() const;

  using Answerer = Function<WebAnswer(const WebRequest&)>;
  void On(std::string path, Answerer answer) { answers[std::move(path)] = std::move(answer); }
  /// Serves the files below `folder` under `path`, which ends with a slash. The last folder for a path counts.
  void Folder(std::string path, std::filesystem::path folder) { folders[std::move(path)] = std::move(folder); }

  /// Serves under `path` what `make` gives for the rest of an address; each file is made once.
  using Maker = Function<std::optional<std::string>(const std::string& rest)>;
  void Made(std::string path, Maker make) { makers[std::move(path)] = std::move(make); }

  GameServer& game;
  /// What was asked for, in order; a test reads it.
  std::vector<std::string> log;
  /// How badly questions fare, by path. Tests make it so.
  struct Trouble {
    double delay = 0;     ///< seconds until somebody looks at it
    bool isLost = false;  ///< it is done, but the link breaks before the answer
  };
  std::map<std::string, Trouble> troubles;

 private:
  struct Callbacks;
  void Poll();
  int Answer(MHD_Connection* connection, const WebRequest& request);
  std::filesystem::path FindFile(const std::string& path) const;
  /// Null when nobody makes it.
  const std::string* Make(const std::string& path);
  MHD_Daemon* daemon = nullptr;
  std::unordered_map<std::string, Answerer> answers;
  std::map<std::string, std::filesystem::path> folders;
  std::map<std::string, Maker> makers;
  std::unordered_map<std::string, std::string> made;
  std::vector<std::pair<double, MHD_Connection*>> delayed;  // until then
  Subscription polling;
};

/// Whose token the request shows, or null.
Account* AccountOf(WebServer& web, const WebRequest& request);
/// Answers players who show the token of their account.
void OnAccount(WebServer& web, const std::string& path, Function<WebAnswer(Account&, const WebRequest&)> answer);
void AnswerAccountService(WebServer& web);
void AnswerWebApi(WebServer& web);
void AnswerStore(WebServer& web);
void AnswerShop(WebServer& web);
void AnswerPush(WebServer& web);

}  // namespace localworld
