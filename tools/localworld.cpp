#include <csignal>

#include "engine/Configuration.h"
#include "engine/Http.h"
#include "engine/Network.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/GameServer.h"
#include "localworld/WebServer.h"

static volatile std::sig_atomic_t ended = 0;

/// The local world as a program of its own, for clients on this machine: `localworld [--port N] [--file FILE]
/// [--lessons no]`. The web server takes the port of the settings' "webApiHost".
int main(int count, char** arguments) try {
  if (Configuration::Text("gameServerHost") != "127.0.0.1") return 0;  // the client plays elsewhere
  int port = Configuration::Number("gameServerPort");
  auto file = Configuration::DataFolder() / "localworld";
  bool teaches = true;
  for (int i = 1; i + 1 < count; i += 2) {
    std::string_view option = arguments[i];
    if (option == "--port") port = std::stoi(arguments[i + 1]);
    if (option == "--file") file = arguments[i + 1];
    if (option == "--lessons") teaches = arguments[i + 1] != std::string_view("no");
  }
  localworld::LoadData();
  localworld::GameServer server(port, file);
  server.teaches = teaches;
  std::string web = Configuration::Text("webApiHost");
  localworld::WebServer webServer(server, std::stoi(web.substr(web.find(':') + 1)));
  localworld::ServeBundles(webServer);
  localworld::ServeArchives(webServer, std::filesystem::read_symlink("/proc/self/exe").parent_path() / "data");
  LogInfo("The local world listens on ports {} and {}", server.port(), webServer.port());
  for (int signal : {SIGTERM, SIGINT}) std::signal(signal, [](int) { ended = 1; });  // it saves before it goes
  AwaitedAnswer questions;
  for (Stopwatch watch; !ended;) {
    double passed = watch.seconds();
    watch.Restart();
    Loop::Frame(passed);
    Loop::Frame(0);  // what has just arrived is answered, too
    HttpRequest::Rest(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
  }
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
