#include "engine/Links.h"

#include <SDL2/SDL_misc.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include "engine/Configuration.h"
#include "engine/Input.h"
#include "engine/Window.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr size_t longest = 8000;

/// Each address is one datagram to a socket. Players on one machine have data folders of their own, which the browser
/// doesn't know, so their sockets lie together, and the one that was used last comes first.
class Mailbox {
 public:
  explicit Mailbox(fs::path path) : file(std::move(path)) {
    const std::string& name = file.native();
    if (name.size() < sizeof address.sun_path) std::ranges::copy(name, address.sun_path);
  }
  ~Mailbox() { close(handle); }

  void Open() {
    unlink(address.sun_path);
    if (bind(handle, place(), sizeof address) != 0) return LogWarning("links from the browser can't be received");
    polling = Loop::poll.Listen([this] {
      char text[longest];
      for (ssize_t size; (size = recv(handle, text, sizeof text, 0)) > 0;) {
        Links::arrived(std::string(text, static_cast<size_t>(size)));
      }
    });
    focus = Input::focusChanged.Listen([this](bool on) {
      if (on) ComeFirst();
    });
    ComeFirst();
  }
  /// False when nobody listens there any more.
  bool Take(std::string_view url) const {
    return sendto(handle, url.data(), url.size(), 0, place(), sizeof address) > 0;
  }

 private:
  void ComeFirst() const {
    std::error_code ignored;
    fs::last_write_time(file, fs::file_time_type::clock::now(), ignored);
  }
  const sockaddr* place() const { return reinterpret_cast<const sockaddr*>(&address); }
  fs::path file;
  int handle = socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
  Subscription polling, focus;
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
  size_t player = std::hash<std::string>()(Configuration::DataFolder());
  mailbox = std::make_unique<Mailbox>(Configuration::SettingsFolder() / fmt::format("links.{:x}", player));
  mailbox->Open();
}

bool Links::HandOver(const std::string& url) {
  std::error_code ignored;
  std::multimap<fs::file_time_type, fs::path, std::greater<>> mailboxes;
  for (auto& file : fs::directory_iterator(Configuration::SettingsFolder(), ignored)) {
    if (file.is_socket(ignored)) mailboxes.emplace(file.last_write_time(ignored), file);
  }
  return std::ranges::any_of(mailboxes, [&](auto& entry) { return Mailbox(entry.second).Take(url); });
}

}  // namespace engine
