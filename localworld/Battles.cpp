#include "localworld/Battles.h"

#include "core/Collections.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/Clock.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"

namespace localworld {
namespace {

constexpr auto kept = std::chrono::hours(72);

template <class Battle>
void Keep(std::vector<Battle>& battles, Battle battle, int64_t number) {
  DateTime now = Now();
  std::erase_if(battles, [now](auto& old) { return old.record.expire_date < now; });
  battle.record.room_no = number;
  battle.record.join_date = now, battle.record.expire_date = now + kept;
  for (auto& player : battle.players) player.room_no = number;
  battles.insert(battles.begin(), std::move(battle));
}

template <class Battle>
auto RecordsOf(const std::vector<Battle>& battles) {
  std::vector<decltype(Battle::record)> records;
  for (auto& battle : battles) records.push_back(battle.record);
  return records;
}

template <class Battle>
Battle* Find(std::vector<Battle>& battles, int64_t number) {
  return FindIn(battles, number, [](auto& battle) { return battle.record.room_no; });
}

template <class Battle>
decltype(Battle::players) PlayersOf(std::vector<Battle>& battles, int64_t number) {
  Battle* battle = Find(battles, number);
  return battle ? battle->players : decltype(Battle::players)();
}

}  // namespace

PvPvEBattleRoyalUseGoddessOnBattleRecordResponsePacket Bless(Account& account, int32_t itemNo, int64_t number) {
  auto* match = Find(account.battles.matches, number);
  float rate = gr().constData.GetGoldBoostItemEffect(itemNo);
  if (!match || match->record.goddess_item_used || rate <= 0 || !TakeFromBag(account, itemNo, 1)) {
    return {GAMEAPIRESULT_FAIL};
  }
  auto& record = match->record;
  auto gold = static_cast<int64_t>(static_cast<float>(record.base_gold) * rate);
  record.goddess_item_used = true;
  record.goddess_gold_rate = rate;
  record.total_gold += gold, account.money += gold;
  return {GAMEAPIRESULT_OK, gold};
}

void PastBattles::Add(PvPvEBattleRoyalBattleRecord record, std::vector<PvPvEBattleRoyalBattleRecordDetail> players) {
  int64_t number = matches.empty() ? 1 : matches[0].record.room_no + 1;
  Keep(matches, {std::move(record), std::move(players)}, number);
}
void PastBattles::Add(ArenaBattleRecord record, std::vector<ArenaBattleRecordDetail> players) {
  int64_t number = arenas.empty() ? 1 : arenas[0].record.room_no + 1;
  Keep(arenas, {std::move(record), std::move(players)}, number);
}
void PastBattles::Fields(Wire& w) {
  for (auto& match : w.list32(matches)) w.record(match);
  for (auto& arena : w.list32(arenas)) w.record(arena);
}

void AnswerBattleRequests(GameServer& server) {
  server.OnAccount<PvPvEBattleRoyalGetBattleRecordsRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(PvPvEBattleRoyalGetBattleRecordsResponsePacket{RecordsOf(account.battles.matches)});
  });
  server.OnAccount<PvPvEBattleRoyalGetBattleRecordDetailRequestPacket>(
      [](Client& client, Account& account, const PvPvEBattleRoyalGetBattleRecordDetailRequestPacket& request) {
        client.Send(
            PvPvEBattleRoyalGetBattleRecordDetailResponsePacket{PlayersOf(account.battles.matches, request.room_no)});
      });
  server.OnAccount<PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket>(
      [](Client& client, Account& account, const PvPvEBattleRoyalUseGoddessOnBattleRecordRequestPacket& request) {
        client.Send(Bless(account, request.goddess_item_id, request.room_no));
        client.server.accounts.Save();
      });
  server.OnAccount<ArenaGetBattleRecordsRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(ArenaGetBattleRecordsResponsePacket{RecordsOf(account.battles.arenas)});
  });
  server.OnAccount<ArenaGetBattleRecordDetailRequestPacket>(
      [](Client& client, Account& account, const ArenaGetBattleRecordDetailRequestPacket& request) {
        client.Send(ArenaGetBattleRecordDetailResponsePacket{PlayersOf(account.battles.arenas, request.room_no)});
      });
}

}  // namespace localworld
