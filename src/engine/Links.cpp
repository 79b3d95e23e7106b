#include "engine/Links.h"

#include <SDL2/SDL_misc.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include "engine/Configuration.h"
#include "engine/Window.h"

namespace engine {
namespace {

constexpr size_t longest = 8000;

/// Each address is one datagram to a socket. Players on one machine have data folders of their own, which the browser
/// doesn't know, so they share the socket: it belongs to who has listened last.
struct Mailbox {
  int handle = socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
  Subscription polling;

  Mailbox() {
    std::string path = Configuration::SettingsFolder() / "links";
    if (path.size() < sizeof address.sun_path) std::ranges::copy(path, address.sun_path);
  }
  ~Mailbox() { close(handle); }
  const sockaddr* place() const { return reinterpret_cast<const sockaddr*>(&address); }

  void Open() {
    unlink(address.sun_path);
    if (bind(handle, place(), sizeof address) != 0) return LogWarning("links from the browser can't be received");
    polling = Loop::poll.Listen([this] {
      char text[longest];
      for (ssize_t size; (size = recv(handle, text, sizeof text, 0)) > 0;) {
        Links::arrived(std::string(text, static_cast<size_t>(size)));
      }
    });
  }
};

bool IsAddress(std::string_view url) {
  std::string scheme(url.substr(0, url.find(':')));
  std::ranges::transform(scheme, scheme.begin(), [](uint8_t c) { return static_cast<char>(std::tolower(c)); });
  auto allowed = [](char c) { return std::isalnum(static_cast<uint8_t>(c)) || c == '+' || c == '-' || c == '.'; };
  return scheme.size() > 1 && scheme.size() < url.size() && std::isalpha(static_cast<uint8_t>(scheme[0])) &&
         std::ranges::all_of(scheme, allowed) && scheme != "file";
}

}  // namespace

void Links::Open(const std::string& url) {
  if (!IsAddress(url)) return LogWarning("\"{}\" is no address for the browser", url);
  if (browser) return browser(url);
  if (!Window::isOpen() || Window::offscreen() || SDL_OpenURL(url.c_str()) != 0) LogInfo("To be opened: {}", url);
}

void Links::Listen() {
  static std::unique_ptr<Mailbox> mailbox;
  mailbox = std::make_unique<Mailbox>();
  mailbox->Open();
}

bool Links::HandOver(const std::string& url) {
  Mailbox mailbox;
  return sendto(mailbox.handle, url.data(), url.size(), 0, mailbox.place(), sizeof mailbox.address) > 0;
}

}  // namespace engine
