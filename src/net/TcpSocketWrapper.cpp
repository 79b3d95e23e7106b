/*
 * Carries requests and messages over one TCP connection. Outgoing requests are framed, collected
 * and sent on a flush. Incoming bytes stay in the socket's buffer until a frame is whole; it is
 * then parsed, queued for PopPacketTry and announced through the event that exchanges listen to.
 * Nothing is cut in the background: messages move only when UpdateRecieveBuf runs, directly, from
 * PopPacketTry or from a waiting exchange.
 */
#include "net/TcpSocketWrapper.h"

#include "engine/Network.h"

namespace {

constexpr size_t headerSize = 12;
constexpr int32_t largestFrame = 16 << 20;
constexpr int32_t lastSequenceNumber = 2'000'000'000;
constexpr double longestConnect = 5;  // seconds; the network itself may try for minutes

}  // namespace

// The returned span points into the reused buffer, so it must be copied before the next call, as
// SendPacket does.
std::span<const uint8_t> GameConnection::MakeFullPacket(const RequestPacket& request) {
  frame.Clear();
  frame.WriteByte(0);
  frame.WriteShort(0);
  frame.WritePacketType(request.packetId());
  request.WriteRequestBody(frame);
  // The length leaves out the three leading bytes and is stored high byte first: 300 becomes 1 and
  // 44.
  size_t length = frame.size() - 3;
  // Thrown before the counter moves, so a rejected request uses up no sequence number.
  if (length > 0xFFFF) throw BadMessage("the request is too long");
  *frame.at(0) = static_cast<uint8_t>(incRenban());
  *frame.at(1) = static_cast<uint8_t>(length >> 8);
  *frame.at(2) = static_cast<uint8_t>(length);
  return frame.getBuffer();
}

TaskOf<bool> TcpSocketWrapper::SetupSocket(std::string connect_url, int32_t Port) {
  CloseSocket();
  socket.Connect(connect_url, Port);
  Stopwatch passed;
  co_await Until([&] { return !socket.connecting() || passed.seconds() > longestConnect; });
  if (socket.connecting()) socket.Close();
  m_gameconnection.create();
  co_return socket.connected();
}

void TcpSocketWrapper::SendPacket(const AnyRequest& requestPaket, bool flush) {
  if (!socket.connected()) return;
  try {
    auto frame = m_gameconnection.MakeFullPacket(*requestPaket);
    unflushed.insert(unflushed.end(), frame.begin(), frame.end());
  } catch (const std::exception& error) {
    LogError("request {} is not sent: {}", requestPaket->packetId(), error.what());
  }
  // A request that failed above has added nothing, but those collected earlier still go out.
  if (!flush) return;
  socket.Send(unflushed);
  unflushed.clear();
}

struct TcpSocketWrapper::Header {
  int32_t length;  // of what follows the sequence number
  bool sequenced;
  int32_t sequenceNumber;
  uint8_t bodyVersion;
  int32_t type;
  size_t bodySize() const { return static_cast<size_t>(length) - 3; }
};

/// The header of the next frame that is there whole.
std::optional<TcpSocketWrapper::Header> TcpSocketWrapper::NextFrame() const {
  BinaryInputStream in(socket.received().subspan(cut));
  if (in.available() < headerSize) return {};
  Header header{in.ReadInt(), in.ReadBool(), in.ReadInt(), in.ReadByte(), in.ReadShortAsInt()};
  bool possible = header.length >= 3 && header.length <= largestFrame;
  // An impossible length is returned as a header instead of waiting for more bytes, so that
  // UpdateRecieveBuf can close the link.
  if (possible && in.available() < header.bodySize()) return {};
  return header;
}

bool TcpSocketWrapper::FrameWaits() const { return NextFrame().has_value(); }

void TcpSocketWrapper::UpdateRecieveBuf() {
  while (auto header = NextFrame()) {
    if (header->length < 3 || header->length > largestFrame) {
      LogError("the link is closed: a frame can't be {} bytes long", header->length);
      return CloseSocket();
    }
    if (header->sequenced && !checkRecvSeqNo(header->sequenceNumber)) {
      LogError("the link is closed: message {} came after {}", header->sequenceNumber, lastPacketSeqNo);
      socket.Close();  // what has arrived still counts
    }
    // With cut at 0 and a length of 10, the body is bytes 12 to 18 and the next frame starts at
    // 19.
    size_t start = cut + headerSize;
    cut = start + header->bodySize();  // first, since a handler may call this again
    Deliver(*header, socket.received().subspan(start, header->bodySize()));
  }
  socket.Consume(cut);
  cut = 0;
}

void TcpSocketWrapper::Deliver(const Header& header, std::span<const uint8_t> body) {
  try {
    auto packet = ResponsePacket::CreatePacket(header.type, body);
    // Set before the packet is queued and announced, so handlers can rely on it.
    packet->BodyVersion = header.bodyVersion;
    responsPcaketBuf.push_back({header.type, packet});
    packetRecieveEvent(header.type, packet);
  } catch (const std::exception& error) {
    LogError("message {} with {} bytes: {}", header.type, body.size(), error.what());
  }
}

/// Numbers follow each other; after the last one any may come.
bool TcpSocketWrapper::checkRecvSeqNo(int32_t packetSeqNo) {
  if (packetSeqNo > lastSequenceNumber || packetSeqNo == lastPacketSeqNo) return false;
  // The count starts at 0, so the first numbered message must be 1. Once 2000000000 is reached,
  // any other number up to that limit is accepted.
  if (lastPacketSeqNo != lastSequenceNumber && packetSeqNo != lastPacketSeqNo + 1) return false;
  lastPacketSeqNo = packetSeqNo;
  return true;
}

PacketPtr TcpSocketWrapper::PopPacketTry(int32_t& dst_type) {
  UpdateRecieveBuf();
  dst_type = 0;
  if (responsPcaketBuf.empty()) return nullptr;
  auto oldest = std::move(responsPcaketBuf.front());
  responsPcaketBuf.pop_front();
  dst_type = oldest.type;
  return oldest.packet;
}

// Unlike closing only the socket, this also drops received bytes, unsent requests and messages
// nobody has taken.
void TcpSocketWrapper::CloseSocket() {
  socket.Close();
  socket.Consume(socket.received().size());
  cut = 0;
  unflushed.clear();
  responsPcaketBuf.clear();
}

TaskOf<PacketPtr> TcpSocketWrapper::exchangePaketTask(AnyRequest requestPaket, PacketTest isAnswer,
                                                      std::optional<double> timeout_time, bool first) {
  PacketPtr answer;
  // Listening starts before the request is sent, so no answer can slip by. Without first, a later
  // match in the same pass replaces an earlier one. The answer also stays in the queue for
  // PopPacketTry.
  auto listening = packetRecieveEvent.Listen([&](int32_t, const PacketPtr& packet) {
    if (!(first && answer) && isAnswer(packet)) answer = packet;
  });
  if (requestPaket) SendPacket(requestPaket);
  AwaitedAnswer awaited;
  double limit = frameClock.realTime + timeout_time.value_or(INFINITY);
  co_await Until([&] {
    // Runs before the link is checked, so an answer that arrived just before the loss is still
    // found.
    UpdateRecieveBuf();
    return answer || !socket.connected() || frameClock.realTime > limit;
  });
  co_return answer;
}
