#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"
#include "localworld/Progress.h"
#include "localworld/Rooms.h"
#include "localworld/Strength.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Event.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Profile.h"
#include "tutorial/TutorialManager.h"

namespace localworld {
namespace {

MobfieldInResponse Enter(Client& client, const MobfieldInRequest& request) {
  if (request.character_no && client.account) client.account->playing = request.character_no;
  Character* who = client.character();
  if (!who) return {.inResult = MOBFIELDIN_OTHER};
  // Battles end with the world that ran them.
  if (who->room && !client.server.rooms->Runs(*client.account, who->room)) who->GoHome();
  if (!who->room) UnpackPotions(*client.account);
  client.server.TakeSeat(client);
  client.isPlaying = true;
  client.server.fields->StepAside(client);
  TellMates(client);
  Count(client, AchieveType::MapArrival, who->info.inFieldNo);
  client.server.accounts.Save();  // who stops here comes back here
  return {.inResult = PACKET_RES_OK,
          .inCharacterNumber = who->number(),
          .inSeatNumber = client.seat,
          .inFieldNumber = who->info.inFieldNo,
          .inFieldGeometryNumber = who->info.inFieldNo,
          .inPos = who->position,
          .inRot = {0, who->angle, 0},
          .maxRandomFloor = 0,  // the answer ends at the first field that is absent
          .maxRandomFloor2 = 0,
          .in_world_channel = std::max(request.world_channel, 1),
          .startMobSeatNo = Fields::firstMonsterSeat,
          .isEnableHomeReturnIcon = true};
}

/// "field x y z angle", or only the field: then the character stands at its first entrance. Field 0 is the one it is
/// on. Large numbers are rooms.
void ChangeMap(Client& client, const TextCommand& command) {
  constexpr int64_t lastField = 2'000'000'000;
  int64_t target = std::atoll(command.all_args.c_str());
  if (target > lastField) return client.server.rooms->Enter(client, target);
  Character* who = client.character();
  std::vector<float> numbers;
  for (auto& word : command.words()) numbers.push_back(std::strtof(word.c_str(), nullptr));
  auto field = numbers.empty() ? 0 : static_cast<int32_t>(numbers[0]);
  if (who && field == 0 && numbers.size() > 3) {
    who->position = {numbers[1], numbers[2], numbers[3]};
    return client.Send(ForceWarpResponsePacket{.inSeatNumber = client.seat, .inPos = who->position});
  }
  if (!who || !gr().fieldData.Find(field)) return;
  Place place = Place::Entrance(field);
  if (numbers.size() > 4) place = {field, {numbers[1], numbers[2], numbers[3]}, numbers[4]};
  client.server.fields->Send(client, place);
}

std::string ChangeHome(Client& client, const TextCommand& command) {
  Character* who = client.character();
  auto words = command.words();
  if (!who || words.size() < 2) return std::to_string(GAMEAPIRESULT_FAIL);
  who->homeField = std::atoi(words[0].c_str());
  who->homeEntrance = std::atoi(words[1].c_str());
  return std::to_string(GAMEAPIRESULT_OK);
}

}  // namespace

void AnswerEntryRequests(GameServer& server) {
  server.On<MobfieldInRequest>(
      [](Client& client, const MobfieldInRequest& request) { client.Send(Enter(client, request)); });
  server.On<MobfieldOutRequest>([](Client& client, auto&) {
    GiveUpLead(client);
    client.server.Quit(client);
    client.server.accounts.Save();
  });
  server.On<ChannelChangeRequest>([](auto&, auto&) {});
  server.On<ChrStatRequestPacket>([](Client& client, auto&) {
    if (Character* who = client.character()) client.Send(who->Status(*client.account)), Grow(client);
  });
  server.On<InspectionNotifyRequestPacket>([](Client& client, auto&) {
    Character* who = client.character();
    int32_t now = who ? static_cast<int32_t>(who->Status(*client.account).inspection) : 0;
    client.Send(InspectionNotifyResponsePacket{now, now, who ? who->bestPower : 0});
  });
  server.On<PushNotificationSetupRequestPacket>(
      [](Client& client, auto&) { client.Send(PushNotificationSetupResponsePacket()); });
  server.On<PushNotificationModeRequestPacket>(
      [](Client& client, auto&) { client.Send(PushNotificationModeResponsePacket()); });

  server.OnNotice("EnSmartCh", [](auto&, auto&) {});
  server.OnNotice("SetObjRecieveRadius", [](Client& client, auto&) {  // it comes once a client is ready to play
    if (!client.seat || !client.character()) return;
    if (std::exchange(client.isReady, true)) return;  // only new settings
    client.Send(client.server.maintenance);           // loading a field forgets it
    client.Notify("notify_portal_unlock_check");      // the field's gates were there before the achievements
    if (!std::exchange(client.isGreeted, true)) TellFriendRequests(client);
    auto* field = gr().fieldData.Find(client.character()->info.inFieldNo);
    bool hunts = field && !field->isHomeOrLobby() && !TutorialManager::IsInTutorialMap(field->field_no);
    if (int32_t drops = hunts ? MoreDrops() : 0) client.Notify(fmt::format("notify_worldbuf_all 0 0 {}", drops));
    client.server.fields->ShowDrops(client);
    client.server.fields->ShowTraps(client);
    TellPace(client), ShowTonics(client);
    if (Room* room = client.server.rooms->Of(*client.account)) room->Remind();
  });
  server.OnNotice("mapchange", ChangeMap);
  server.OnCommand("ChangeHome", ChangeHome);
  server.OnCommand("GetHomeInfo", [](Client& client, auto&) {
    Character* who = client.character();
    return who ? fmt::format("{} {}", who->homeField, who->homeEntrance) : "0 0";
  });
}

}  // namespace localworld
