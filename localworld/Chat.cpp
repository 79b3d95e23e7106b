#include "api/Friends.h"
#include "app/GameConstants.h"
#include "localworld/GameServer.h"
#include "localworld/Neighbours.h"
#include "net/messages/Guild.h"
#include "net/messages/Party.h"

namespace localworld {
namespace {

/// What a neighbour says to a word, and does about it.
struct Answer {
  const char* word;
  int32_t who;
  std::string text;
  void (*then)(Client&, const Neighbour&) = nullptr;
};

void InviteToParty(Client& client, const Neighbour& who) {
  client.Send(PartyInvitePromptRespons{who.number, who.name, "", who.number});
}
void AskToBeFriends(Client& client, const Neighbour& who) {
  Social& own = client.account->social;
  if (std::ranges::count(own.friends, who.number) || std::ranges::count(own.received, who.number)) return;
  own.received.push_back(who.number);
  client.Send(FriendPromptRespons{who.number, who.name, ""});
}
void InviteToGuild(Client& client, const Neighbour& who) {
  if (client.account->guild.guild.info.guild_no) return;
  client.Send(GuildInvitePromptResponsePacket{who.number, who.name, who.guild, ""});
}

const Answer* AnswerTo(std::string line) {
  static const Answer answers[] = {
      {"number", 9002, fmt::format("Our party's number is {}. Come along!", openParty)},
      {"party", 9001, "We have a place left!", InviteToParty},
      {"friend", 9006, "You can count on me.", AskToBeFriends},
      {"guild", 9001, "The Lamps of the Fens take everybody in.", InviteToGuild},
      {"thank", 9002, "Any time!"},
      {"hello", 9006, "Hello! Where do the lamps come from?"},
  };
  std::ranges::transform(line, line.begin(), [](char c) { return 'A' <= c && c <= 'Z' ? c + 'a' - 'A' : c; });
  auto found = std::ranges::find_if(answers, [&](auto& answer) { return line.find(answer.word) != std::string::npos; });
  return found == std::end(answers) ? nullptr : found;
}

/// The neighbours hear what players say, and answer after a moment.
class Conversation {
 public:
  explicit Conversation(GameServer& server) : server(server), polling(Loop::poll.Listen([this] { Speak(); })) {}
  void Hear(const Client& client, const ChatRequestPacket& line) {
    constexpr double moment = 2;
    if (auto* answer = AnswerTo(line.outMessage)) {
      replies.push_back({frameClock.realTime + moment, &client, answer, line.outChatType});
    }
  }

 private:
  struct Reply {
    double time;
    const Client* to;  // who may have gone since
    const Answer* answer;
    ChatType channel;
  };
  void Speak() {
    while (!replies.empty() && replies.front().time <= frameClock.realTime) {
      Reply reply = replies.front();
      replies.pop_front();
      auto client = std::ranges::find(server.clients, reply.to, [](auto& one) { return one.get(); });
      if (client == server.clients.end() || !(*client)->account) continue;
      const Neighbour& who = *FindNeighbour(reply.answer->who);
      (*client)->Send(ChatResponsePacket{.inName = who.name,
                                         .inMessage = reply.answer->text,
                                         .inChatType = reply.channel,
                                         .inCharacterNo = who.number});
      if (reply.answer->then) reply.answer->then(**client, who);
    }
  }
  GameServer& server;
  std::deque<Reply> replies;
  Subscription polling;
};

}  // namespace

void AnswerChatRequests(GameServer& server) {
  auto neighbours = std::make_shared<Conversation>(server);
  // Everybody near hears what is said, the speaker too.
  server.OnAccount<ChatRequestPacket>([neighbours](Client& client, Account& account, const ChatRequestPacket& line) {
    ChatResponsePacket said{
        .inMessage = line.outMessage, .inChatType = line.outChatType, .inTargetCharacterNo = line.outTargetCharacterNo};
    if (auto* character = Playing(account)) {
      said.inName = character->info.inCharaName, said.inCharacterNo = character->number();
    }
    for (auto& other : client.server.clients) other->Send(said);
    neighbours->Hear(client, line);
  });
  // The neighbours know only one language.
  server.On<TranslateUpRequestPacket>([](Client& client, const TranslateUpRequestPacket& line) {
    bool known = line.toLangCode == GameConstants::ToLanguageCode(LanguageType::English);
    client.Send(TranslateUpResponsePacket{known ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, known ? line.srcText : ""});
  });
}

}  // namespace localworld
