#include "localworld/WebServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>

#include "app/GameConstants.h"
#include "engine/Configuration.h"
#include "engine/File.h"
#include "engine/Network.h"
#include "net/Packets.h"

namespace localworld {
namespace {

constexpr size_t largestBody = 16 << 20;

std::string Find(const HttpRequest::Pairs& pairs, std::string_view name) {
  auto found = std::ranges::find(
      pairs, name, [](auto& pair) -> auto& { return pair.first; });
  return found == pairs.end() ? "" : found->second;
}

std::string Unescape(std::string text) {
  std::ranges::replace(text, '+', ' ');
  text.resize(MHD_http_unescape(text.data()));
  return text;
}

void ReadForm(std::string_view form, HttpRequest::Pairs& fields) {
  while (!form.empty()) {
    auto field = form.substr(0, form.find('&'));
    form.remove_prefix(std::min(form.size(), field.size() + 1));
    auto name = field.substr(0, field.find('='));
    field.remove_prefix(std::min(field.size(), name.size() + 1));
    if (!name.empty()) fields.emplace_back(Unescape(std::string(name)), Unescape(std::string(field)));
  }
}

int Queue(MHD_Connection* connection, int status, MHD_Response* response) {
  int result = MHD_queue_response(connection, static_cast<unsigned>(status), response);
  MHD_destroy_response(response);
  return result;
}

int Queue(MHD_Connection* connection, const WebAnswer& answer) {
  auto* response =
      MHD_create_response_from_buffer(answer.text.size(), const_cast<char*>(answer.text.data()), MHD_RESPMEM_MUST_COPY);
  MHD_add_response_header(response, "Content-Type", answer.type.c_str());
  return Queue(connection, answer.status, response);
}

}  // namespace

std::string WebRequest::Field(std::string_view name) const { return Find(fields, name); }
std::string WebRequest::Header(const char* name) const {
  auto found = std::ranges::find_if(headers, [=](auto& pair) { return strcasecmp(pair.first.c_str(), name) == 0; });
  return found == headers.end() ? "" : found->second;
}

struct WebServer::Callbacks {
  static MHD_Result Collect(void* pairs, MHD_ValueKind, const char* name, const char* value) {
    static_cast<HttpRequest::Pairs*>(pairs)->emplace_back(name, value ? value : "");
    return MHD_YES;
  }

  /// Called when the headers are here, for each piece of the body, and at its end.
  static MHD_Result Handle(void* server, MHD_Connection* connection, const char* path, const char* method, const char*,
                           const char* data, size_t* size, void** state) {
    auto*& request = reinterpret_cast<WebRequest*&>(*state);
    if (!request) {
      request = new WebRequest{.method = method, .path = path};
      MHD_get_connection_values(connection, MHD_HEADER_KIND, Collect, &request->headers);
      MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, Collect, &request->fields);
      return MHD_YES;
    }
    if (*size) {
      if (request->body.size() + *size > largestBody) return MHD_NO;
      request->body.append(data, *size);
      *size = 0;
      return MHD_YES;
    }
    auto& web = *static_cast<WebServer*>(server);
    auto found = web.troubles.find(path);
    Trouble trouble = found == web.troubles.end() ? Trouble() : found->second;
    if (trouble.delay > 0 && !std::exchange(request->isDelayed, true)) {
      web.delayed.emplace_back(frameClock.realTime + trouble.delay, connection);
      MHD_suspend_connection(connection);
      return MHD_YES;  // it is called again
    }
    if (request->Header("Content-Type").starts_with("application/x-www-form-urlencoded")) {
      ReadForm(request->body, request->fields);
    }
    int result = web.Answer(connection, *request);
    return trouble.isLost ? MHD_NO : static_cast<MHD_Result>(result);
  }

  static void Finish(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode) {
    delete static_cast<WebRequest*>(*state);
  }
};

WebServer::WebServer(GameServer& game, int port) : game(game) {
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {}};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  daemon = MHD_start_daemon(MHD_USE_EPOLL | MHD_ALLOW_SUSPEND_RESUME, 0, nullptr, nullptr, Callbacks::Handle, this,
                            MHD_OPTION_SOCK_ADDR, &address, MHD_OPTION_NOTIFY_COMPLETED, Callbacks::Finish, nullptr,
                            MHD_OPTION_END);
  if (!daemon) throw std::runtime_error(fmt::format("port {} can't be opened", port));
  AwaitedAnswer::sources.push_back(MHD_get_daemon_info(daemon, MHD_DAEMON_INFO_EPOLL_FD)->epoll_fd);
  polling = Loop::poll.Listen([this] { Poll(); });
  Folder("/resources/", "localworld/web/resources");
  Folder("/web/banner/", "localworld/web/banner");
  AnswerAccountService(*this);
  AnswerWebApi(*this);
  AnswerStore(*this);
  AnswerShop(*this);
  AnswerPush(*this);
}

WebServer::~WebServer() {
  for (auto& [due, connection] : delayed) MHD_resume_connection(connection);
  std::erase(AwaitedAnswer::sources, MHD_get_daemon_info(daemon, MHD_DAEMON_INFO_EPOLL_FD)->epoll_fd);
  MHD_stop_daemon(daemon);
}

void WebServer::Poll() {
  std::erase_if(delayed, [](auto& waiting) {
    bool isDue = waiting.first <= frameClock.realTime;
    if (isDue) MHD_resume_connection(waiting.second);
    return isDue;
  });
  MHD_run(daemon);
}

int WebServer::port() const { return MHD_get_daemon_info(daemon, MHD_DAEMON_INFO_BIND_PORT)->port; }
std::string WebServer::Url(std::string_view path) const { return fmt::format("http://127.0.0.1:{}{}", port(), path); }

int WebServer::Answer(MHD_Connection* connection, const WebRequest& request) {
  log.push_back(request.path);
  if (auto answer = answers.find(request.path); answer != answers.end()) {
    WebAnswer given = WebAnswer::Error(MHD_HTTP_INTERNAL_SERVER_ERROR);
    Guarded([&] { given = answer->second(request); });
    return Queue(connection, given);
  }
  if (auto* content = Make(request.path)) return Queue(connection, {*content, "application/octet-stream"});
  // Whole, because of a file that is still open only a little would go out each time.
  auto file = ReadFile(FindFile(request.path));
  if (!file) return Queue(connection, WebAnswer("not found", "text/plain", MHD_HTTP_NOT_FOUND));
  return Queue(connection, MHD_HTTP_OK,
               MHD_create_response_from_buffer(file->size(), file->data(), MHD_RESPMEM_MUST_COPY));
}

const std::string* WebServer::Make(const std::string& path) {
  if (auto known = made.find(path); known != made.end()) return &known->second;
  for (auto& [start, make] : makers) {
    if (!path.starts_with(start)) continue;
    std::optional<std::string> content;
    Guarded([&] { content = make(path.substr(start.size())); });
    if (content) return &(made[path] = std::move(*content));
  }
  return nullptr;
}

/// Empty when no folder holds it.
std::filesystem::path WebServer::FindFile(const std::string& path) const {
  for (auto& [start, folder] : folders) {
    if (!path.starts_with(start)) continue;
    std::error_code failed;
    auto top = std::filesystem::weakly_canonical(folder, failed);
    auto file = std::filesystem::weakly_canonical(top / path.substr(start.size()), failed);
    bool below = std::ranges::mismatch(top, file).in1 == top.end();  // no way out by ".." or a link
    if (below && std::filesystem::is_regular_file(file, failed)) return file;
  }
  return {};
}

void WebServer::Use() const {
  for (auto key :
       {"resourceServerUrl", "webApiHost", "webResourceUrl", "officialSiteUrl", "accountServiceUrl",
        "accountServiceTestUrl", "accountFaqUrl", "storeUrl", "messagingUrl", "pushServiceUrl", "attributionUrl"}) {
    std::string address = Configuration::Text(key);
    Configuration::Set(key, address.replace(address.rfind(':') + 1, 5, std::to_string(port())));
  }
  ServerInfo::currentServerInfo = GameConstants::PublicServerInfo();
}

}  // namespace localworld
