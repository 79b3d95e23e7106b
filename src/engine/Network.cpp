#include "engine/Network.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <memory>
#include <string_view>

namespace engine {

Reachability NetworkReachability() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first)) return Reachability::None;
  std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, &freeifaddrs);
  Reachability best = Reachability::None;
  for (ifaddrs* at = first; at; at = at->ifa_next) {
    bool usable = at->ifa_addr && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
    if (!usable) continue;
    if (!std::string_view(at->ifa_name).starts_with("ww")) return Reachability::LocalArea;
    best = Reachability::Carrier;
  }
  return best;
}

}  // namespace engine
