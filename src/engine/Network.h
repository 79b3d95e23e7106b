#pragma once
#include <cstdint>
#include <string>

namespace engine {

enum class Reachability : uint8_t { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork };
/// Over which kind of network this host can be reached now. For a name that would have to be looked up: any outside
/// host.
Reachability ReachabilityOf(const std::string& host);

}  // namespace engine
