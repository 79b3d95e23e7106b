#pragma once
#include "net/AskServer.h"

/// Asks the game server. Awaited, it gives the answer, or null when none came.
///     auto answer = co_await Exchange<FriendDelRespons>(FrinedDelRequest{no});
///
/// An operation of the facade is one such line:
///     inline auto DelFriend(int32_t charactor_no) { return Exchange<FriendDelRespons>(FrinedDelRequest{charactor_no});
///     }
template <class T>
ExchangeHandle<T> Exchange(AnyRequest request, std::optional<double> timeOut = {}) {
  return AskServer(std::move(request), IsMessage<T>, timeOut);
}
/// Takes the first answer that `match` accepts.
template <class T, std::predicate<const T&> Match>
ExchangeHandle<T> Exchange(AnyRequest request, Match match, std::optional<double> timeOut = {}) {
  auto isAnswer = [match](const PacketPtr& packet) {
    auto answer = MessageIn<T>(packet);
    return answer && match(*answer);
  };
  return AskServer(std::move(request), isAnswer, timeOut);
}
