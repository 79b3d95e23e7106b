#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"
#include "net/messages/Arena.h"
#include "net/messages/BattleRoyalResults.h"

namespace localworld {
namespace {

/// The battles that the neighbours fought with the player last evening.
constexpr int32_t battles = 3;
constexpr auto kept = std::chrono::hours(72);

DateTime Played(int32_t number) { return Now() - std::chrono::minutes(300 + 25 * number); }
int32_t Mode() {
  auto modes = gr().pvPvEBattleRoyalData.values();
  return modes.empty() ? 0 : modes[0]->id;
}

PvPvEBattleRoyalGetBattleRecordsResponsePacket Matches(const Account& account) {
  PvPvEBattleRoyalGetBattleRecordsResponsePacket answer{account.fame.matches};
  for (int32_t i = 0; i < battles; ++i) {
    answer.records.push_back({.room_no = battles - i,
                              .battle_royal_id = Mode(),
                              .win = i == 1,
                              .total_gold = 1200 + 340 * i,
                              .join_date = Played(i),
                              .expire_date = Played(i) + kept});
  }
  return answer;
}

PvPvEBattleRoyalGetBattleRecordDetailResponsePacket MatchPlayers(const Account& account, int64_t room) {
  PvPvEBattleRoyalGetBattleRecordDetailResponsePacket answer;
  int32_t place = 0;
  auto add = [&](int32_t number, const std::string& name) {
    answer.records.push_back({.room_no = room,
                              .battle_royal_id = Mode(),
                              .character_no = number,
                              .character_name = name,
                              .win = place < 3,
                              .total_gold = 900 - 70 * place,
                              .rp = 30 - 4 * place,
                              .artifact = 5 - place / 2,
                              .survival_time = 900 - 65 * place,
                              .team_type = place / 3 + 1});
    ++place;
  };
  if (auto* own = Playing(account)) add(own->number(), own->info.inCharaName);
  for (auto& who : Neighbours()) add(who.number, who.name);
  return answer;
}

/// More gold for a battle of the past.
PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket Bless(
    Account& account, const PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket& request) {
  auto& matches = account.fame.matches;
  auto match = std::ranges::find(matches, request.room_no, &PvPvEBattleRoyalBattleRecord::room_no);
  float rate = gr().constData.GetGoldBoostItemEffect(request.goddess_item_id);
  bool counts = match != matches.end() && !match->goddess_item_used && rate > 0;
  if (!counts || !TakeFromBag(account, request.goddess_item_id, 1)) return {GAMEAPIRESULT_FAIL};
  auto gold = static_cast<int64_t>(static_cast<float>(match->base_gold) * rate);
  match->goddess_item_used = true, match->goddess_gold_rate = rate;
  match->total_gold += gold;
  account.money += gold;
  return {GAMEAPIRESULT_OK, gold};
}

}  // namespace

void AnswerBattleRequests(GameServer& server) {
  server.OnAccount<PvPvEBattleRoyalGetBattleRecordsRequestPacket>(
      [](Client& client, Account& account, auto&) { client.Send(Matches(account)); });
  server.OnAccount<PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket>(
      [](Client& client, Account& account, const PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket& request) {
        client.Send(Bless(account, request));
      });
  server.OnAccount<PvPvEBattleRoyalGetBattleRecordDetailRequestPacket>(
      [](Client& client, Account& account, const PvPvEBattleRoyalGetBattleRecordDetailRequestPacket& request) {
        client.Send(MatchPlayers(account, request.room_no));
      });
  server.On<ArenaGetBattleRecordsRequestPacket>(
      [](Client& client, auto&) { client.Send(ArenaGetBattleRecordsResponsePacket()); });
}

}  // namespace localworld
