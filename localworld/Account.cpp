#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/People.h"
#include "localworld/Rooms.h"

namespace localworld {
namespace {

constexpr uint8_t mostCharacters = 5;

/// Who still plays with this account on another device is sent away.
void SignIn(Client& client, const std::string& name) {
  client.account = &client.server.accounts.SignIn(name);
  for (auto& other : client.server.clients) {
    if (other.get() != &client && other->account == client.account) {
      other->SendAway(ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin);
    }
  }
}

ChrAddResponsePacket AddCharacter(Client& client, const ChrAddRequestPacket& wishes) {
  Accounts& accounts = client.server.accounts;
  if (client.account->characters.size() >= mostCharacters) return {ChrAddResponsePacket::FAILED};
  if (wishes.outName.empty()) return {ChrAddResponsePacket::NAME_FAILED};
  if (accounts.IsTaken(wishes.outName)) return {ChrAddResponsePacket::NAME_EXIST};
  Character& who = client.account->Create(wishes, accounts.NewCharacterNo());
  BeginLessons(client, who);
  accounts.Save();
  return {ChrAddResponsePacket::SUCCESS, who.number()};
}

std::string Rename(Client& client, const TextCommand& command) {
  auto number = command.Number(0);
  Character* who = client.account && number ? client.account->Find(static_cast<int32_t>(*number)) : nullptr;
  size_t blank = command.all_args.find(' ');
  if (!who || blank == std::string::npos) return std::to_string(GAMEAPIRESULT_INVAILD_PARAMETER);
  std::string name = command.all_args.substr(blank + 1);
  if (client.server.accounts.IsTaken(name)) return std::to_string(GAMEAPIRESULT_TOO_MANY_AMOUNT);
  who->info.inCharaName = name;
  who->info.need_rename = false;
  client.server.accounts.Save();
  return std::to_string(GAMEAPIRESULT_OK);
}

void SendCharacters(Client& client) {
  constexpr int32_t firstBattlefield = 30000;
  for (auto& who : client.account->characters) {
    if (who.info.inFieldNo >= firstBattlefield && !client.server.rooms->Runs(*client.account, who.room)) who.GoHome();
  }
  ChrListResponsePacket list{.inChrMax = mostCharacters, .inLastLoginCharacterNo = client.account->playing};
  for (auto& who : client.account->characters) list.inCharaInfo.push_back(who.info);
  client.Send(list);
  for (auto& who : client.account->characters) client.Send(who.look);
}

}  // namespace

void AnswerAccountRequests(GameServer& server) {
  server.On<AuthRequest>([](Client& client, const AuthRequest& request) {
    uint8_t result = request._unique_id.empty() ? uint8_t{AuthResponse::RESULT_NOT_FOUND} : client.server.authResult;
    if (result == AuthResponse::RESULT_OK) SignIn(client, request._unique_id);
    client.Send(AuthResponse{.inResult = result});
  });
  server.On<ChrListRequestPacket>([](Client& client, auto&) {
    if (client.account) SendCharacters(client);
  });
  server.On<ChrAddRequestPacket>([](Client& client, const ChrAddRequestPacket& wishes) {
    if (client.account) client.Send(AddCharacter(client, wishes));
  });
  server.On<CharaChangeRequest>([](Client& client, const CharaChangeRequest& request) {
    if (client.account && client.account->Find(request.playerNo)) client.account->playing = request.playerNo;
  });
  server.On<CharaDelRequest>([](Client& client, const CharaDelRequest& request) {
    bool gone = client.account && client.account->Find(request.playerNo);
    if (gone) {
      Forget(client.server, request.playerNo);
      std::erase_if(client.account->characters, [&](auto& who) { return who.number() == request.playerNo; });
    }
    client.Send(CharaDelResponse{gone ? CharaDelResponse::PACKET_RES_OK : CharaDelResponse::PACKET_RES_NG});
  });
  server.OnCommand("RenameSelf", Rename);
  server.OnAccount<AccountEmotionListRequestPacket>([](Client& client, Account& account, auto&) {
    AccountEmotionListResponsePacket answer;
    for (int32_t item : account.learned) {
      if (auto* emotion = gr().emotionData.FindByItemNo(item)) answer.emotion_id.push_back(emotion->emotion_no);
    }
    client.Send(answer);
  });
}

}  // namespace localworld
