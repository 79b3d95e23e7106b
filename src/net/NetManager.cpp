/*
 * Runs the session frame by frame: it looks for a lost link, handles what was received, pings,
 * starts waiting work and sends what others have queued. Received packets pass a filter into
 * responsePacketBufferCurrent, then go to their handler and to packetRecieveEvent within a time
 * limit; what doesn't fit stays for the next frame. Exchange() builds request and answer on top of
 * this by listening to that event. Everything depends on socketWapper, which CloseSocket()
 * empties, so code that runs handlers or waits has to look at it again.
 */
#include "net/NetManager.h"

#include "api/CommonApi.h"
#include "app/GameSystem.h"
#include "engine/Input.h"
#include "engine/Network.h"
#include "engine/Window.h"

namespace {

// In seconds. Who waits holds a window; in a battle that costs a life.
constexpr double longestAnswer = 30, longestInBattle = 5;

}  // namespace

void NetManager::OnCreated() {
  inst = this;
  // Filters that change nothing, so that sending and receiving can call them without a test.
  requestPacketModifer = [](const AnyRequest& request) { return request; };
  receivePacketModifer = [](int32_t, const PacketPtr& packet) { return packet; };
  StartPingInterval();
  Input::paused.Add(this, [this](bool paused) {
    // Only the return from a pause matters: the link may have died meanwhile.
    if (!paused) Resume();
  });
}

void NetManager::OnUpdate() {
  // Losses are looked for first. If the link is down but packets are left from the last frame,
  // linkIsLost() is still false, so they are handled below and the loss is noticed in a later
  // frame.
  if (isLostConnectionInField()) StartReloginWithConfirmation();
  if (isLostConnectionInLoginWorking()) StartConnectionLost();
  if (isLostAtTitle()) CloseSocket();  // who waits for an answer there learns that none will come
  if (!linkIsLost()) ExecuteReceivePacket();
  if ((isLogin() || isLoginWorking) && !linkIsLost()) SendPing();
  UpdateProgress();
  CheckStartAsyncProcess();
  SendPacketExternal();
}

// --- sending

bool NetManager::SendPacket(AnyRequest requestPaket, bool flush) {
  if (!requestPaket || !socketWapper) return false;
  AnyRequest request = requestPacketModifer(requestPaket);
  // A request the filter swallows counts as sent: the caller gets true, but nothing goes out and
  // no event is raised.
  if (!request) return true;
  socketWapper->SendPacket(request, flush);
  Guarded([&] { packetSendEvent(request); });
  return true;
}

void NetManager::SendPacketExternal() {
  // The connection is tested in each round, since a listener of packetSendEvent may close it.
  // These requests don't pass requestPacketModifer.
  while (socketWapper) {
    AnyRequest request = externalSendBuffer();
    if (!request) return;
    socketWapper->SendPacket(request);
    Guarded([&] { packetSendEvent(request); });
  }
}

// --- receiving

float NetManager::allPacketExecMaxTime() {
  int frameRate = Window::frameRate < 1 ? 60 : std::min(Window::frameRate, 60);
  // Half a frame: 8.3 ms at 60 frames per second, 16.7 ms at 30. Rates above 60 count as 60, and
  // so does one below 1, which also avoids a division by zero. Handlers may start during the first
  // 70 percent of it, 5.8 ms at 60.
  return 1000.f / static_cast<float>(frameRate) * 0.5f;
}

void NetManager::TakeReceivedPackets() {
  while (auto socket = socketWapper) {  // a handler may close the connection
    ReceivePacketInfo received;
    received.packet = socket->PopPacketTry(received.type);
    if (!received.packet) break;
    // A filter that gives null drops the packet for handlers and listeners alike.
    received.packet = receivePacketModifer(received.type, received.packet);
    if (received.packet) responsePacketBufferCurrent.push_back(std::move(received));
  }
  // These are added behind the packets from the socket and aren't filtered; type 0 marks the end.
  for (auto received = externalReceiveBuffer(); received.type; received = externalReceiveBuffer()) {
    responsePacketBufferCurrent.push_back(std::move(received));
  }
}

/// Runs what was received, for as long as the frame allows; the rest comes first in the next one.
void NetManager::ExecuteReceivePacket() {
  TakeReceivedPackets();
  Stopwatch time;
  bool late = false;
  // A handler that closes the connection empties the list.
  for (size_t i = 0; i < responsePacketBufferCurrent.size(); ++i) {
    // A copy, because a handler may clear the list while this packet is in use; for the same
    // reason the loop counts an index and asks for the size anew.
    ReceivePacketInfo received = responsePacketBufferCurrent[i];
    if (late || !Execute(received, time.milliseconds())) {
      responsePacketBufferNext.push_back(std::move(received));
    } else {
      // Once late, all that follows is put off in its order. A packet that Execute() refuses
      // doesn't set this, so a later one without a handler can still run in the same frame.
      late = time.milliseconds() >= allPacketExecMaxTime();
    }
  }
  responsePacketBufferCurrent.clear();
  // What was put off becomes the current list, so new packets queue up behind it and linkIsLost()
  // still sees it.
  std::swap(responsePacketBufferCurrent, responsePacketBufferNext);
}

/// False when it is too late in the frame for another handler.
bool NetManager::Execute(const ReceivePacketInfo& received, double elapsed) {
  auto handler = systemPacketMetaDictionary().find(received.type);
  if (handler != systemPacketMetaDictionary().end()) {
    // Only packets with a handler are held back here. The first of a frame starts with hardly any
    // time elapsed, so even slow handlers get through one by one.
    if (elapsed >= systemPacketExecMaxTime()) return false;
    Guarded([&] { handler->second.action(*this, received.packet); });
  }
  Guarded([&] { packetRecieveEvent(received.type, received.packet); });
  return true;
}

void NetManager::ClearResponsePacket() {
  responsePacketBufferCurrent.clear();
  responsePacketBufferNext.clear();
}

// --- exchanges

TaskHandle<PacketPtr> NetManager::StartExchange(Component* owner, Expected expected) {
  // The wait runs as a task of the owner and therefore ends with it.
  return owner->StartTask(Exchange(std::move(expected)));
}

// Gives an empty handle when there is no NetManager. Without `match` and `dst`, the first packet
// that passes isAnswer is the result.
TaskHandle<PacketPtr> AskServer(AnyRequest request, PacketTest isAnswer, std::optional<double> timeOut) {
  auto* net = NetManager::inst.get();
  if (!net) return {};
  return net->StartExchange(net, {std::move(request), std::move(isAnswer), {}, {}, timeOut});
}

bool TellServer(AnyRequest request) { return NetManager::inst && NetManager::inst->SendPacket(std::move(request)); }

TaskOf<PacketPtr> NetManager::Exchange(Expected expected) {
  if (!expected.request || !socketWapper) co_return nullptr;
  PacketPtr answer;
  int received = 0;
  auto take = [&](int32_t, const PacketPtr& packet) {
    // First and Trap take a single answer; Parallel goes on taking them while it listens.
    if ((received && expected.kind != ExchangeKind::Parallel) || !expected.isAnswer(packet)) return;
    ++received;  // also when `match` or `dst` throws
    // A rejected message gives its place back, so the wait goes on for the right one.
    if (expected.match && !expected.match(packet)) return void(--received);
    answer = packet;
    // Trap and Parallel call `dst` from within the event, First only after the wait is over.
    if (expected.kind != ExchangeKind::First) expected.dst(packet);
  };
  // Listening starts before the request is sent, so no answer can slip by.
  auto listening = packetRecieveEvent.Listen(take);
  for (int i = 0; i < expected.count; ++i) SendPacket(expected.request);
  bool fights = isLogin() && GameSystem::isPvPPlaying();
  // A limit given by the caller goes first; otherwise it is 5 s during PvP and 30 s elsewhere.
  double limit = frameClock.realTime + expected.timeOut.value_or(fights ? longestInBattle : longestAnswer);
  std::optional<AwaitedAnswer> awaited;
  if (limit < INFINITY) awaited.emplace();  // what another player decides may take hours
  co_await Until([&] { return !socketWapper || received >= expected.count || frameClock.realTime > limit; });
  listening = {};
  // A closed connection gives null even if an answer had arrived, and First then doesn't call
  // `dst`.
  if (!socketWapper) co_return nullptr;
  if (answer && expected.kind == ExchangeKind::First) expected.dst(answer);
  // Null after a timeout without an answer; a Parallel exchange gives the last answer that came,
  // even if some are missing.
  co_return answer;
}

// --- the connection

void NetManager::CloseSocket() {
  CommonApi::taskBlockGroup.ClearBlock();
  ClearResponsePacket();
  // A ping of the old connection must not count as a silence of the next one.
  pingSentTime.reset();
  // The member is emptied before the socket closes, so whatever asks meanwhile finds no
  // connection, and waiting exchanges end.
  if (auto socket = std::exchange(socketWapper, nullptr)) socket->CloseSocket();
}

/// What came before the link was lost is handled first: it may say why.
bool NetManager::linkIsLost() const {
  return !socketWapper || (!socketWapper->Connected() && responsePacketBufferCurrent.empty());
}

// --- hits that don't count

void NetManager::SpecifiedSecondDamageAnnul(float time, bool isForce) {
  double end = frameClock.realTime + time;
  // At 100 s with protection until 103 s, a call for 2 s changes nothing, but a forced one ends it
  // at 102 s. Unforced, a time of 0 or less has no effect.
  if (isForce || end > std::max(damageAnnulEnd, frameClock.realTime)) damageAnnulEnd = end;
}

// --- work that waits its turn

void NetManager::CheckStartAsyncProcess() {
  if (asyncProcessOrderQueue.empty() || isDuringAsyncProcessing) return;
  // Set before the task starts, so that the flag ends up false even if the task finishes at once.
  isDuringAsyncProcessing = true;
  StartTask([this]() -> Task {
    while (!asyncProcessOrderQueue.empty()) {
      // Taken out of the queue before it runs, since the work may itself add to the queue or clear
      // it. The next piece starts only when this one has ended.
      auto next = std::move(asyncProcessOrderQueue.front());
      asyncProcessOrderQueue.pop_front();
      co_await StartTask(next);
    }
    isDuringAsyncProcessing = false;
  });
}

void NetManager::ClearAsycnOrderProcess() {
  asyncProcessOrderQueue.clear();
  // Needed when the running task was stopped, as in StartConnectionLost(): it can no longer reset
  // the flag itself, and no later work would start.
  isDuringAsyncProcessing = false;
}
