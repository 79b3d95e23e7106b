#pragma once
#include <deque>

#include "engine/TcpSocket.h"
#include "localworld/Accounts.h"
#include "net/Packets.h"
#include "net/messages/Session.h"

namespace localworld {

class Fields;
class GameServer;
class Rooms;

/// One client's connection.
class Client {
 public:
  Client(GameServer& server, std::unique_ptr<TcpSocket> socket) : server(server), socket(std::move(socket)) {}
  GameServer& server;
  Account* account = nullptr;      ///< once it has signed in
  SeatNo seat;                     ///< on its field; 0 outside
  int32_t destination = 0;         ///< a field for which it sets off when it next says that it is there
  int32_t ferryman = 0;            ///< who has offered a journey
  double offerEnd = 0;             ///< until then he takes those aboard who speak to him again
  std::vector<size_t> itemCounts;  ///< of the bags, as told last
  bool isPlaying = false;          ///< in the world, also on the way from field to field
  bool isReady = false;            ///< it shows its field
  bool isPrepared = false;         ///< for the battle of its party
  bool isGreeted = false;          ///< and knows who has asked for something meanwhile
  /// The one that plays, or null.
  Character* character() const { return account ? account->Find(account->playing) : nullptr; }

  template <class T>
  void Send(T message) {
    Send(T::packetId, std::move(message));
  }
  /// For messages that travel under several numbers, or under none of their own.
  template <class T>
  void Send(int32_t packetId, T message) {
    BinaryOutputStream body;
    Wire wire(body);
    message.Fields(wire);
    SendBody(packetId, body.getBuffer());
  }
  void SendBody(int32_t packetId, std::span<const uint8_t> body);
  /// One of the notices that clients know, with a name in it.
  void Notify(std::string_view notice, std::string name = "");

  /// Reads, answers and sends; false once the connection has ended.
  bool Serve();
  bool connected() const;
  /// Tells why, and ends the connection.
  void SendAway(ForceDisconnectEventPacket::ForceLogoutType reason);

 private:
  bool ReadFrame();
  void SendDue();
  std::unique_ptr<TcpSocket> socket;
  std::vector<uint8_t> outgoing;
  std::deque<std::pair<double, size_t>> due;  // bytes of `outgoing`, and the time from which they may be sent
  int32_t sent = 0;                           // messages
  uint8_t sequence = 0;                       // of the last request
};

/// How well the link works. Tests make it worse.
struct Link {
  double delay = 0;                ///< seconds before a message leaves
  size_t bytesAtATime = 0;         ///< 0 sends all there is
  std::optional<size_t> cutAfter;  ///< bytes that still go out before the link is cut
  int32_t lost = 0;                ///< messages of this number never leave
};

/// Plays the game server for everybody who connects from this machine. It is served at `Loop::poll`. Each feature
/// adds its answers in a file of its own.
class GameServer {
 public:
  /// Port 0 takes any free one. Without a file the accounts are forgotten at the end.
  explicit GameServer(int port = 0, std::filesystem::path file = {});
  ~GameServer();
  GameServer(const GameServer&) = delete;
  int port() const { return listener.port(); }

  template <class T>
  void On(Function<void(Client&, const T&)> answer) {
    requests[T::packetId] = [answer](Client& client, BinaryInputStream& body) {
      T request;
      Wire wire(body);
      request.Fields(wire);
      answer(client, request);
    };
  }
  /// The same for those who have signed in; others get no answer.
  template <class T>
  void OnAccount(Function<void(Client&, Account&, const T&)> answer) {
    On<T>([answer](Client& client, const T& request) {
      if (client.account) answer(client, *client.account, request);
    });
  }
  /// Answers a text command, given its arguments, with a command of the same name.
  using Command = Function<std::string(Client&, const TextCommand&)>;
  void OnCommand(std::string name, Command answer);
  /// The same for one that has no answer.
  void OnNotice(std::string name, Function<void(Client&, const TextCommand&)> handler);

  Accounts accounts;
  Link link;
  uint8_t authResult = AuthResponse::RESULT_OK;
  int32_t world = 120;               ///< its number in the data
  MaintenanceInfoEvent maintenance;  ///< the next one, if any; `Announce` tells of it
  bool teaches = false;              ///< new players begin with the tutorial, else behind it
  std::vector<std::unique_ptr<Client>> clients;
  std::shared_ptr<Fields> fields;
  std::shared_ptr<Rooms> rooms;

  /// Who plays this character now, or null.
  Client* Playing(int32_t characterNo);
  /// The player has left the world.
  void Quit(Client& client);
  /// To everybody; who comes later hears of it too.
  void Announce(MaintenanceInfoEvent next);
  /// The lowest free one. Wherever else the account still had one it gives it up.
  void TakeSeat(Client& client);
  void Answer(Client& client, int32_t packetId, std::span<const uint8_t> body);
  void Answer(Client& client, const TextCommand& command);

 private:
  void Serve();
  void AnswerNothing(Client& client, int32_t packetId);
  double unsaved = 0;  // seconds of play
  TcpListener listener;
  std::unordered_map<int32_t, Function<void(Client&, BinaryInputStream&)>> requests;
  std::unordered_map<std::string, Function<void(Client&, const TextCommand&)>> commands;
  Subscription polling;
};

void AnswerWorldRequests(GameServer& server);
void AnswerSessionRequests(GameServer& server);
void AnswerAccountRequests(GameServer& server);
void AnswerEntryRequests(GameServer& server);
void AnswerFieldRequests(GameServer& server);
void AnswerInventoryRequests(GameServer& server);
/// How full the bags are, when that has changed.
void TellItemCounts(Client& client);
void AnswerItemRequests(GameServer& server);
void AnswerEquipmentRequests(GameServer& server);
void AnswerImprovementRequests(GameServer& server);
void AnswerAvatarRequests(GameServer& server);
void AnswerSocialRequests(GameServer& server);
/// Who has asked to be a friend while the player was away.
void TellFriendRequests(Client& client);
void AnswerPartyRequests(GameServer& server);
void AnswerChatRequests(GameServer& server);
void AnswerMailRequests(GameServer& server);
void AnswerMarketRequests(GameServer& server);
void AnswerProgressRequests(GameServer& server);
void AnswerCollectionRequests(GameServer& server);
void AnswerTutorialRequests(GameServer& server);
/// Puts a new character to where its lessons begin, if it needs any.
void BeginLessons(Client& client, Character& who);
void AnswerShopRequests(GameServer& server);
void AnswerGuildRequests(GameServer& server);
void AnswerBattleRequests(GameServer& server);
void AnswerRoomRequests(GameServer& server);
void AnswerMatchRequests(GameServer& server);
void AnswerArenaRequests(GameServer& server);

}  // namespace localworld
