#pragma once
#include "net/Packets.h"

/// An exchange that runs: await it for the answer. It is null when none came.
template <class T>
class ExchangeHandle : public TaskHandle<PacketPtr> {
 public:
  ExchangeHandle(TaskHandle<PacketPtr> task) : TaskHandle(std::move(task)) {}
  struct Answer : End {
    using End::End;
    std::shared_ptr<T> await_resume() const { return MessageIn<T>(End::await_resume()); }
  };
  Answer operator co_await() const { return Answer(*this); }
};

/// Sends the request over the session's link and takes the first message that is an answer. Null without a session.
TaskHandle<PacketPtr> AskServer(AnyRequest request, PacketTest isAnswer, std::optional<double> timeOut = {});
/// Sends what has no answer. False without a session.
bool TellServer(AnyRequest request);
