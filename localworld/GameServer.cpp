#include "localworld/GameServer.h"

#include "core/Collections.h"
#include "core/LoadedText.h"
#include "localworld/Clock.h"
#include "localworld/Field.h"
#include "localworld/Rooms.h"
#include "net/NetManager.h"

namespace localworld {

GameServer::GameServer(int port, std::filesystem::path file)
    : accounts(std::move(file)), listener(port), polling(Loop::poll.Listen([this] { Serve(); })) {
  AnswerWorldRequests(*this);
  AnswerSessionRequests(*this);
  AnswerAccountRequests(*this);
  AnswerEntryRequests(*this);
  AnswerFieldRequests(*this);
  AnswerInventoryRequests(*this);
  AnswerItemRequests(*this);
  AnswerEquipmentRequests(*this);
  AnswerImprovementRequests(*this);
  AnswerAvatarRequests(*this);
  AnswerSocialRequests(*this);
  AnswerPartyRequests(*this);
  AnswerChatRequests(*this);
  AnswerMailRequests(*this);
  AnswerMarketRequests(*this);
  AnswerProgressRequests(*this);
  AnswerCollectionRequests(*this);
  AnswerTutorialRequests(*this);
  AnswerShopRequests(*this);
  AnswerGuildRequests(*this);
  AnswerBattleRequests(*this);
  AnswerRoomRequests(*this);
  AnswerMatchRequests(*this);
  AnswerArenaRequests(*this);
}

GameServer::~GameServer() {
  rooms->End();
  accounts.Save();
}

void GameServer::Serve() {
  while (auto socket = listener.Accept()) clients.push_back(std::make_unique<Client>(*this, std::move(socket)));
  for (auto& client : clients) {
    if (!client->Serve()) Quit(*client);
  }
  constexpr double longestLoss = 2;  // seconds of play, when the program is killed
  bool someLeft = std::erase_if(clients, [](auto& client) { return !client->connected(); }) > 0;
  unsaved += frameClock.realDelta;
  if (!someLeft && unsaved < longestLoss) return;
  unsaved = 0;
  accounts.Save();
}

Client* GameServer::Playing(int32_t characterNo) {
  return FindWhere(clients, [=](auto& client) { return client->isPlaying && client->account->playing == characterNo; });
}

void GameServer::Quit(Client& client) {
  fields->Depart(client);
  if (!std::exchange(client.isPlaying, false)) return;
  client.account->social.lastSeen = Now();
  TellMates(client);
}

void GameServer::Announce(MaintenanceInfoEvent next) {
  maintenance = next;
  for (auto& client : clients) client->Send(maintenance);
}

void GameServer::TakeSeat(Client& client) {
  std::set<int32_t> taken;
  for (auto& other : clients) {
    if (other->account == client.account) fields->Depart(*other);
    taken.insert(other->seat);
  }
  SeatNo seat = 1;
  while (taken.contains(seat)) ++seat;
  client.seat = seat;
  client.itemCounts.clear();
  client.isReady = client.isPrepared = false;
}

void GameServer::OnCommand(std::string name, Command answer) {
  commands[name] = [name, answer](Client& client, const TextCommand& command) {
    client.Send(CommandPacket{{name, answer(client, command)}});
  };
}

void GameServer::OnNotice(std::string name, Function<void(Client&, const TextCommand&)> handler) {
  commands[std::move(name)] = std::move(handler);
}

void GameServer::Answer(Client& client, int32_t packetId, std::span<const uint8_t> body) {
  auto answer = requests.find(packetId);
  if (answer == requests.end()) return AnswerNothing(client, packetId);
  BinaryInputStream in(body);
  answer->second(client, in);
}

/// Nobody is to wait for ever for what this world doesn't have. Messages that also come unasked would be taken for
/// news.
void GameServer::AnswerNothing(Client& client, int32_t packetId) {
  LogWarning("the local world has no answer to request {}", packetId);
  bool isNews = NetManager::systemPacketMetaDictionary().contains(packetId);
  if (isNews || !Packets().responses.contains(packetId)) return;
  BinaryOutputStream body;
  Wire wire(body);
  ResponsePacket::CreatePacket(packetId)->Fields(wire);
  client.SendBody(packetId, body.getBuffer());
}

void GameServer::Answer(Client& client, const TextCommand& command) {
  auto answer = commands.find(command.command);
  if (answer == commands.end()) return LogWarning("the local world has no answer to \"{}\"", command.command);
  answer->second(client, command);
}

// --- one client

void Client::SendBody(int32_t packetId, std::span<const uint8_t> body) {
  if (packetId == server.link.lost) return;
  BinaryOutputStream frame;
  frame.WriteInt(static_cast<int32_t>(body.size()) + 3);
  frame.WriteBool(true);
  frame.WriteInt(++sent);
  frame.WriteByte(0);
  frame.WriteShort(packetId);
  frame.WriteBytes(body);
  outgoing.insert(outgoing.end(), frame.getBuffer().begin(), frame.getBuffer().end());
  due.emplace_back(frameClock.realTime + server.link.delay, frame.size());
}

/// Names with blanks stay one word of the command.
void Client::Notify(std::string_view notice, std::string name) {
  ReplaceAll(name, " ", "\u00a0");
  Send(CommandPacket{{"syschatlog", fmt::format("{}{}{}", notice, name.empty() ? "" : " ", name)}});
}

bool Client::connected() const { return socket->connected(); }

void Client::SendAway(ForceDisconnectEventPacket::ForceLogoutType reason) {
  Send(ForceDisconnectEventPacket{reason});
  SendDue();
  socket->Close();
}

bool Client::Serve() {
  while (ReadFrame()) {
  }
  if (seat) TellItemCounts(*this);
  if (isReady && std::exchange(account->hasNewMail, false)) Notify("notify_mail_recieve");
  if (isReady && std::exchange(account->hasNewMailFromTeam, false)) Notify("notify_gm_mail_recieve");
  SendDue();
  return socket->connected();
}

/// A client's frame: sequence byte, length, number of one or three bytes, body.
bool Client::ReadFrame() {
  auto received = socket->received();
  BinaryInputStream in(received);
  if (in.available() < 3) return false;
  uint8_t number = in.ReadByte();
  auto length = static_cast<size_t>(in.ReadShortAsInt());
  if (in.available() < length) return false;
  if (number != (sequence == 100 ? 0 : sequence + 1)) {
    LogError("the local world hangs up: request {} came after {}", number, sequence);
    socket->Close();
    return false;
  }
  sequence = number;
  int32_t packetId = in.ReadByte();
  if (packetId == PACKET_TYPE_2BYTE) packetId = in.ReadShortAsInt();
  if (in.position() > 3 + length) {
    LogError("the local world hangs up: a request can't be {} bytes long", length);
    socket->Close();
    return false;
  }
  std::vector<uint8_t> body(received.begin() + static_cast<ptrdiff_t>(in.position()),
                            received.begin() + static_cast<ptrdiff_t>(3 + length));
  socket->Consume(3 + length);
  Guarded([&] { server.Answer(*this, packetId, body); });
  return socket->connected();
}

void Client::SendDue() {
  size_t ready = 0;
  for (auto& [time, size] : due) {
    if (time <= frameClock.realTime) ready += size;
  }
  Link& link = server.link;
  if (link.bytesAtATime) ready = std::min(ready, link.bytesAtATime);
  if (link.cutAfter) ready = std::min(ready, *link.cutAfter);
  socket->Send(std::span(outgoing).first(ready));
  outgoing.erase(outgoing.begin(), outgoing.begin() + static_cast<ptrdiff_t>(ready));
  for (size_t left = ready; left;) {
    size_t part = std::min(left, due.front().second);
    left -= part;
    if (!(due.front().second -= part)) due.pop_front();
  }
  if (link.cutAfter && !(*link.cutAfter -= ready)) socket->Close();
}

}  // namespace localworld
