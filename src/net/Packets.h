#pragma once
#include "net/ToText.h"
#include "net/Wire.h"

/// A message to the game server, as the link sees it.
class RequestPacket {
 public:
  virtual ~RequestPacket() = default;
  virtual int32_t packetId() const = 0;
  virtual void WriteRequestBody(BinaryOutputStream& request) const = 0;
};

template <class T>
class Request final : public RequestPacket {
 public:
  explicit Request(T message) : message(std::move(message)) {}
  int32_t packetId() const override { return message.packetId; }
  void WriteRequestBody(BinaryOutputStream& request) const override {
    Wire wire(request);
    T(message).Fields(wire);
  }
  T message;
};

/// Any request, where its class doesn't matter: `SendPacket(PartyExpelRequest{playerNo})`.
class AnyRequest {
 public:
  AnyRequest() = default;
  AnyRequest(std::shared_ptr<const RequestPacket> packet) : packet(std::move(packet)) {}
  template <class T>
  requires requires(T message, Wire& wire) {
    message.packetId;
    message.Fields(wire);
  }
  AnyRequest(T message) : packet(static_cast<const RequestPacket*>(new Request<T>(std::move(message)))) {}

  explicit operator bool() const { return packet != nullptr; }
  const RequestPacket& operator*() const { return *packet; }
  const RequestPacket* operator->() const { return packet.get(); }

 private:
  std::shared_ptr<const RequestPacket> packet;
};

class ResponsePacket;
using PacketPtr = std::shared_ptr<ResponsePacket>;
using PacketTest = Function<bool(const PacketPtr&)>;
struct ReceivePacketInfo {
  int32_t type = 0;
  PacketPtr packet;
};

/// A message from the game server. Handlers, exchanges and stores share it.
class ResponsePacket {
 public:
  virtual ~ResponsePacket() = default;
  virtual void Fields(Wire& w) = 0;
  virtual std::string ToText() const = 0;
  void ReadResponse(BinaryInputStream& response) {
    Wire wire(response);
    Fields(wire);
  }

  uint8_t BodyVersion = 0;

  /// The message of a received frame. A number that no class is registered for gives an `UnknownResponsePacket`.
  static PacketPtr CreatePacket(int32_t packetType, std::span<const uint8_t> body);
  /// The same with every field at its default.
  static PacketPtr CreatePacket(int32_t packetType);
};

template <class T>
class Response final : public ResponsePacket {
 public:
  Response() = default;
  explicit Response(T message) : message(std::move(message)) {}
  void Fields(Wire& w) override { message.Fields(w); }
  std::string ToText() const override { return ::ToText(message); }
  T message;
};

/// The message, if it is a `T`.
template <class T>
std::shared_ptr<T> MessageIn(const PacketPtr& packet) {
  auto* response = dynamic_cast<Response<T>*>(packet.get());
  return response ? std::shared_ptr<T>(packet, &response->message) : nullptr;
}

template <class T>
bool IsMessage(const PacketPtr& packet) {
  return dynamic_cast<Response<T>*>(packet.get());
}

/// Which class reads which number. Requests and responses are apart, since both use some numbers.
class PacketRegistry {
 public:
  template <class... T>
  void Responses() {
    (AddResponse<T>(T::packetId), ...);
  }
  template <class T>
  void AddResponse(int32_t packetId) {
    Insert(responses, packetId, []() -> ResponsePacket* { return new Response<T>; });
  }
  /// The game server's side reads these.
  template <class... T>
  void Requests() {
    (Insert(requests, T::packetId, []() -> ResponsePacket* { return new Response<T>; }), ...);
  }

  using Create = ResponsePacket* (*)();
  std::unordered_map<int32_t, Create> responses, requests;

 private:
  static void Insert(std::unordered_map<int32_t, Create>& messages, int32_t packetId, Create create);
};

/// Calls handlers of the link; what they throw is logged, and the next ones run.
void Guarded(auto handlers) {
  try {
    handlers();
  } catch (...) {
    detail::LogLostError(std::current_exception());
  }
}

/// All messages of the client.
const PacketRegistry& Packets();
