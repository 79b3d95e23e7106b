#pragma once
#include "net/NetManager.h"

template <class T>
struct ExchangeOptions {
  NetManager::AnswerTo<T> dst = {};    ///< called with the answer, and not at all when none comes
  NetManager::Match<T> match = {};     ///< takes the first answer that it accepts; `dst` is then called at once
  std::optional<double> timeOut = {};  ///< seconds
};

/// Asks the game server. Awaited, it gives the answer, or null when none came.
///     auto answer = co_await Exchange<FriendDelRespons>(FrinedDelRequest{no});
///
/// An operation of the facade is one such line:
///     inline auto DelFriend(int32_t charactor_no) { return Exchange<FriendDelRespons>(FrinedDelRequest{charactor_no});
///     }
template <class T>
ExchangeHandle<T> Exchange(AnyRequest request) {
  return NetManager::Ask(std::move(request), IsMessage<T>);
}
/// Takes the first answer that `match` accepts.
template <class T, std::predicate<const T&> Match>
ExchangeHandle<T> Exchange(AnyRequest request, Match match) {
  return NetManager::Ask(std::move(request), [match](const PacketPtr& packet) {
    auto answer = MessageIn<T>(packet);
    return answer && match(*answer);
  });
}
template <class T>
ExchangeHandle<T> Exchange(AnyRequest request, ExchangeOptions<T> options) {
  auto* net = NetManager::inst.get();
  if (!net) return TaskHandle<PacketPtr>();
  if (!options.match) return net->ExchangePacket<T>(options.dst, std::move(request), options.timeOut);
  return net->ExchangePacketWithTrap<T>(options.dst, std::move(request), options.match, options.timeOut);
}

/// Hands on one field of the answer.
template <class T, class Argument, class Owner, class Field>
NetManager::AnswerTo<T> FieldTo(Function<void(Argument)> dst, Field Owner::*field) {
  if (!dst) return {};
  return [dst, field](const std::shared_ptr<T>& answer) { dst((*answer).*field); };
}
