#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

enum class Reachability : uint8_t { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork };
/// Over which kind of network this host can be reached now. For a name that would have to be looked up: any outside
/// host.
Reachability ReachabilityOf(const std::string& host);

/// As long as one exists somebody waits for what other programs send: its arrival ends the rest of a frame.
class AwaitedAnswer {
 public:
  AwaitedAnswer() { ++count; }
  ~AwaitedAnswer() { --count; }
  AwaitedAnswer(const AwaitedAnswer&) = delete;
  static bool isDue() { return count > 0; }
  /// The handles where it may arrive.
  static inline std::vector<int> sources;

 private:
  static inline int count = 0;
};

}  // namespace engine
