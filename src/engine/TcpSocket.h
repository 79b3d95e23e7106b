#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace engine {

/// A TCP connection that never blocks. It is served at `Loop::poll`.
class TcpSocket {
 public:
  TcpSocket();
  ~TcpSocket();
  TcpSocket(const TcpSocket&) = delete;

  /// Drops the old connection, if any, and starts a new one; done when `connecting` turns false.
  void Connect(const std::string& host, int port);
  void Close();
  bool connecting() const { return attempt != nullptr; }
  /// False from the frame on in which the link was lost; what was received before stays readable.
  bool connected() const { return handle >= 0; }

  /// Goes to the network at once. What it doesn't take yet follows in later frames; without a connection it is dropped.
  void Send(std::span<const uint8_t> bytes);
  std::span<const uint8_t> received() const { return incoming; }
  void Consume(size_t count) { incoming.erase(incoming.begin(), incoming.begin() + static_cast<ptrdiff_t>(count)); }

  /// The address of the other end; empty and 0 without a connection.
  std::string remoteAddress() const;
  int remotePort() const;

 private:
  friend class TcpListener;
  struct Attempt;
  void Use(int newHandle);
  void Poll();
  void Read();
  void Write();
  std::unique_ptr<Attempt> attempt;
  int handle = -1;
  std::vector<uint8_t> incoming, outgoing;
  Subscription polling;
};

/// Takes connections from this machine only.
class TcpListener {
 public:
  /// Port 0 takes any free one. Throws when the port is in use.
  explicit TcpListener(int port = 0);
  ~TcpListener();
  TcpListener(const TcpListener&) = delete;
  int port() const;
  /// The next connection, or null when none is waiting.
  std::unique_ptr<TcpSocket> Accept();

 private:
  int handle;
};

}  // namespace engine
