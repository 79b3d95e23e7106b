#pragma once
#include "api/Exchange.h"

/// Text commands: a name and blank-separated arguments.
class GameCommandApi {
 public:
  using Words = Function<void(const std::vector<std::string>& words)>;

  template <class... Args>
  static void RequestCommand(std::string command, const Args&... args) {
    Send(CommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }
  template <class... Args>
  static void RequestDebugCommand(std::string command, const Args&... args) {
    Send(DebugCommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }
  template <class... Args>
  static void RequestMulticastDebugCommand(std::string command, const Args&... args) {
    RequestDebugCommand("multicastDebugCommand", command, args...);
  }

  /// The server answers with a command of the same name.
  template <class... Args>
  static ExchangeHandle<CommandPacket> CallCommand(std::string command, const Args&... args) {
    return Call(command, CommandRequestPacket{{command, CommandArguments(args...)}});
  }
  template <class... Args>
  static ExchangeHandle<CommandPacket> CallCommand(Words dst, std::string command, const Args&... args) {
    return Call(command, CommandRequestPacket{{command, CommandArguments(args...)}}, std::move(dst));
  }
  template <class... Args>
  static ExchangeHandle<CommandPacket> CallDebugCommand(Words dst, std::string command, const Args&... args) {
    return Call(command, DebugCommandRequestPacket{{command, CommandArguments(args...)}}, std::move(dst));
  }

  static void RequestDebugEvalSkillCommand(std::string script);
  static void RequestDebugEvalSkillCommand(SeatNo target, Vector3 position, std::string script) {
    RequestDebugCommand("evalSkillScript", target.seatNo, position.x, position.y, position.z, script);
  }
  static void RequestDebugEvalDamagedSkillCommand(SeatNo target, Vector3 position, std::string script) {
    RequestDebugCommand("evalDamagedSkillScript", target.seatNo, position.x, position.y, position.z, script);
  }

 private:
  static void Send(AnyRequest request);
  static ExchangeHandle<CommandPacket> Call(std::string command, AnyRequest request, Words dst = {});
};
