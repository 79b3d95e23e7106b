/*
 * Tells whether a host could be reached, and over which kind of network, by asking the system for
 * its routes. It finds the device's own address for the way out, then the interface that has this
 * address. It shows that a route exists, not that the host answers.
 */
#include "engine/Network.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace engine {
namespace {

/// Where packets to this address would leave the device; nothing without a route. Asking sends none.
std::optional<in_addr> LocalEndTo(in_addr address) {
  sockaddr_in end{.sin_family = AF_INET, .sin_port = htons(9), .sin_addr = address, .sin_zero = {}};
  socklen_t size = sizeof end;
  int probe = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
  if (probe < 0) return {};
  // Connecting a datagram socket just picks a route. getsockname then overwrites `end`, the target
  // so far, with the device's own address.
  bool routed = connect(probe, reinterpret_cast<sockaddr*>(&end), size) == 0 &&
                getsockname(probe, reinterpret_cast<sockaddr*>(&end), &size) == 0;
  close(probe);
  return routed ? std::optional(end.sin_addr) : std::nullopt;
}

/// Whether the device can reach addresses of the newer kind; some networks know no others.
bool HasRoute6() {
  sockaddr_in6 end{};
  end.sin6_family = AF_INET6;
  end.sin6_port = htons(9);
  inet_pton(AF_INET6, "2001:db8::1", &end.sin6_addr);
  int probe = socket(AF_INET6, SOCK_DGRAM | SOCK_CLOEXEC, 0);
  if (probe < 0) return false;
  bool routed = connect(probe, reinterpret_cast<sockaddr*>(&end), sizeof end) == 0;
  close(probe);
  return routed;
}

bool IsOfCarrier(in_addr address) {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool found = false;
  for (ifaddrs* at = all; at; at = at->ifa_next) {
    // Interfaces without an address have a null pointer here.
    if (!at->ifa_addr || at->ifa_addr->sa_family != AF_INET) continue;
    if (reinterpret_cast<sockaddr_in*>(at->ifa_addr)->sin_addr.s_addr != address.s_addr) continue;
    std::string_view name = at->ifa_name;
    // The kind is judged by the interface's name alone.
    found = name.starts_with("ww") || name.starts_with("ppp");
  }
  freeifaddrs(all);
  return found;
}

}  // namespace

Reachability ReachabilityOf(const std::string& host) {
  in_addr address{};
  // Host names aren't looked up: whatever isn't a numeric IPv4 address is replaced by a fixed
  // outside one, so the answer is about the general way out.
  if (inet_pton(AF_INET, host.c_str(), &address) != 1) inet_pton(AF_INET, "192.0.2.1", &address);
  auto local = LocalEndTo(address);
  // With just an IPv6 route the interface isn't examined, and the answer is the local network.
  if (!local) return HasRoute6() ? Reachability::ViaLocalAreaNetwork : Reachability::NotReachable;
  return IsOfCarrier(*local) ? Reachability::ViaCarrierDataNetwork : Reachability::ViaLocalAreaNetwork;
}

}  // namespace engine
