#pragma once
#include "api/Exchange.h"
#include "net/messages/Session.h"
#include "types/ServerApiResult.h"

/// Text commands: a name and blank-separated arguments.
class GameCommandApi {
 public:
  template <class... Args>
  static void RequestCommand(std::string command, const Args&... args) {
    TellServer(CommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }
  template <class... Args>
  static void RequestDebugCommand(std::string command, const Args&... args) {
    TellServer(DebugCommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }
  template <class... Args>
  static void RequestMulticastDebugCommand(std::string command, const Args&... args) {
    RequestDebugCommand("multicastDebugCommand", command, args...);
  }

  /// The server answers with a command of the same name, which holds its words.
  template <class... Args>
  static ExchangeHandle<CommandPacket> CallCommand(std::string command, const Args&... args) {
    return Call(CommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }
  template <class... Args>
  static ExchangeHandle<CommandPacket> CallDebugCommand(std::string command, const Args&... args) {
    return Call(DebugCommandRequestPacket{{std::move(command), CommandArguments(args...)}});
  }

  /// The result code that an answer begins with; `GAMEAPIRESULT_FAIL` without one.
  static TaskOf<ServerApiResult> ResultOf(ExchangeHandle<CommandPacket> answer);

  static void RequestDebugEvalSkillCommand(std::string script);
  static void RequestDebugEvalSkillCommand(SeatNo target, Vector3 position, std::string script) {
    RequestDebugCommand("evalSkillScript", target.seatNo, position.x, position.y, position.z, script);
  }
  static void RequestDebugEvalDamagedSkillCommand(SeatNo target, Vector3 position, std::string script) {
    RequestDebugCommand("evalDamagedSkillScript", target.seatNo, position.x, position.y, position.z, script);
  }

 private:
  template <class T>
  static ExchangeHandle<CommandPacket> Call(T request) {
    return Exchange<CommandPacket>(request, SameName{request.command});
  }
  struct SameName {
    std::string name;
    bool operator()(const CommandPacket& answer) const { return answer.command == name; }
  };
};
