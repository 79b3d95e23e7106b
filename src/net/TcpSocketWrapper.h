#pragma once
#include <deque>

#include "engine/TcpSocket.h"
#include "net/Packets.h"
#include "types/ServerMapping.h"

/// Builds the frames that go to the server.
class GameConnection {
 public:
  void create() { m_renban = 0; }
  /// The frame's sequence byte runs from 1 to 100, then 0, 1, 2 … Throws `BadMessage` for a request that can't be sent.
  std::span<const uint8_t> MakeFullPacket(const RequestPacket& request);

 private:
  int32_t incRenban() { return m_renban = m_renban == 100 ? 0 : m_renban + 1; }
  int32_t m_renban = 0;
  BinaryOutputStream frame;
};

/// Waits for an answer of the class `T`; null when none came.
template <class T>
class [[nodiscard]] AnswerTask {
 public:
  explicit AnswerTask(TaskOf<PacketPtr> task) : task(std::move(task)) {}
  bool await_ready() const { return task.await_ready(); }
  auto await_suspend(auto outer) { return task.await_suspend(outer); }
  std::shared_ptr<T> await_resume() { return MessageIn<T>(task.await_resume()); }

 private:
  TaskOf<PacketPtr> task;
};

/// One connection to a game server: sends requests, cuts what arrives into messages. Every new connection has its own.
class TcpSocketWrapper {
 public:
  using PacketRecieveHandler = Function<void(int32_t packetType, const PacketPtr& packet)>;

  /// True once connected; false when that fails, or takes too long.
  TaskOf<bool> SetupSocket(std::string connect_url, int32_t Port);
  /// Without `flush` the request waits for the next one that has it.
  void SendPacket(const AnyRequest& requestPaket, bool flush = true);
  /// Cuts, parses, queues and announces every message that has arrived whole. A handler may call it again.
  void UpdateRecieveBuf();
  /// The oldest message that nobody has taken, or null.
  PacketPtr PopPacketTry(int32_t& dst_type);
  /// Also while messages wait that came before the link was lost.
  bool Connected() const { return socket.connected() || !responsPcaketBuf.empty() || FrameWaits(); }
  HostAndPort ConnectToHost() const { return {socket.remoteAddress(), socket.remotePort()}; }
  void CloseSocket();

  /// Raised for every message, before it can be taken.
  Event<int32_t, const PacketPtr&> packetRecieveEvent;

  /// Sends the request and waits for the answer; null when none came in time or the link was lost. Of several that
  /// arrive in one frame, the last counts.
  template <class T>
  AnswerTask<T> exchangePaketTask(AnyRequest requestPaket, std::optional<double> timeout_time = {}) {
    return AnswerTask<T>(exchangePaketTask(std::move(requestPaket), IsMessage<T>, timeout_time));
  }
  TaskOf<PacketPtr> exchangePaketTask(AnyRequest requestPaket, PacketTest isAnswer, std::optional<double> timeout_time,
                                      bool first = false);
  /// The same for the first answer that `cond` accepts.
  template <class T>
  AnswerTask<T> trapPaketTask(AnyRequest requestPaket, Function<bool(const T&)> cond) {
    auto accepts = [cond](const PacketPtr& packet) {
      auto message = MessageIn<T>(packet);
      return message && cond(*message);
    };
    return AnswerTask<T>(exchangePaketTask(std::move(requestPaket), accepts, {}, true));
  }

 private:
  struct ResponseInfo {
    int32_t type;
    PacketPtr packet;
  };
  struct Header;
  std::optional<Header> NextFrame() const;
  bool FrameWaits() const;
  bool checkRecvSeqNo(int32_t packetSeqNo);
  void Deliver(const Header& header, std::span<const uint8_t> body);

  TcpSocket socket;
  GameConnection m_gameconnection;
  std::vector<uint8_t> unflushed;
  size_t cut = 0;  // received bytes that are already cut into frames
  int32_t lastPacketSeqNo = 0;
  std::deque<ResponseInfo> responsPcaketBuf;
};
