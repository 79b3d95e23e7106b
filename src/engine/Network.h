#pragma once
#include <cstdint>

namespace engine {

/// How the device could reach other machines.
enum class Reachability : uint8_t { None, Carrier, LocalArea };
Reachability NetworkReachability();

}  // namespace engine
