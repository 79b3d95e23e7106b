#include "localworld/Reckoning.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "localworld/Accounts.h"
#include "localworld/Dungeons.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"

namespace localworld {

int32_t Reckoning::relics() const {
  return result->is_escaped ? result->result_subbag_item_num + result->result_killbag_item_num : 0;
}

void Reckoning::Settle(const Story& story) {
  Character& player = *account.Find(account.playing);
  auto& own = story.players[0];
  auto& done = story.done;
  result = {.result = GAMEAPIRESULT_OK,
            .is_escaped = story.isEscaped,
            .old_player_lv = player.info.inLv,
            .old_exp = player.experience,
            .player_kill_count = own.player_kill_count,
            .mob_kill_count = MonstersThatCount(mode, done.mob_kill_count),
            .treasure_box_count = done.treasure_box_count,
            .alive_sec = own.alive_sec,
            .old_rankinfo = account.fame.rank,
            .subbag_add_limit = 15};
  auto gained = static_cast<float>(ExperienceOf(mode, {.minutes = own.alive_sec / 60,
                                                       .rivals = own.player_kill_count,
                                                       .monsters = done.mob_kill_count,
                                                       .chests = done.treasure_box_count,
                                                       .isEscaped = story.isEscaped}));
  player.Learn(static_cast<int32_t>(gained * TonicRate(account, "upExpRate")));
  result->new_player_lv = player.info.inLv;
  result->new_exp = player.experience;
  int32_t rankPoints = RankPoints(own, done.treasure_box_count);
  account.fame.Climb(rankPoints, false);
  result->new_rankinfo = account.fame.rank;
  Appraise(story);
  if (mode.isRewardTP) RewardTreasurePoints(own.alive_sec);
  Record(story, rankPoints);
  WearOut();
  player.wounds = 0;
}

int32_t Reckoning::RankPoints(const PvPvEBattleRoyalGlobalsPlayerData& player, int32_t chests) const {
  bool isTooShort = player.alive_sec < mode.isRewardAPTime && !player.is_escaped;  // who is quick has done it all
  if (!mode.isRewardAP || isTooShort) return 0;
  return (player.is_escaped ? mode.successAP : 0) +
         static_cast<int32_t>(mode.timeAPPerSec * static_cast<float>(player.alive_sec)) +
         player.player_kill_count * mode.playerKillAP + chests * mode.treasureBoxAP;
}

void Reckoning::RewardTreasurePoints(int32_t seconds) {
  auto worth = [](const char* name) { return gr().constData.GetValue(name, 1); };
  int32_t& points = result->treasure_point;
  points = seconds / worth("PvPvEBattleRoyal_TPGainTimeSec") + relics() * worth("PvPvEBattleRoyal_RelicItemTP");
  result->is_escaped ? points += worth("PvPvEBattleRoyal_EscapeTP") : points /= 2;
  int32_t& owned = account.shopping.treasurePoints;
  points = std::clamp(worth("LuckyBox_TPMax") - owned, 0, points);
  owned += points;
}

/// Only those who come back keep what they have found. A pass saves the best relics of those who don't. Potions from
/// home are lost only to those who have fallen.
void Reckoning::Appraise(const Story& story) {
  if (!story.players[0].is_dead) UnpackPotions(account);
  result->enable_bag_pass = account.shopping.Holds(PremiumPassType_BagPass);
  if (!story.isEscaped) SaveRelics(story.lost);
  auto& found = result->apprisal_data_array.emplace();
  for (auto type : {InventoryType::PVPVE_IN_MEMORY_SUBBAG, InventoryType::PVPVE_IN_MEMORY_KILLBAG,
                    InventoryType::PVPVE_IN_MEMORY_POUCH}) {
    auto items = std::exchange(account.Items(type).items, {});
    bool isRelicBag = type != InventoryType::PVPVE_IN_MEMORY_POUCH;
    auto& count = type == InventoryType::PVPVE_IN_MEMORY_KILLBAG ? result->result_killbag_item_num
                                                                 : result->result_subbag_item_num;
    if (isRelicBag) count = static_cast<int32_t>(items.size());
    for (auto& item : items) {
      auto* element = item.overwrittenItemElement();
      if (!element || gr().pvPvEBattleRoyalObjectData.IsKey(element->itemNo)) continue;
      int64_t paid = PaidFor(*element, item.itemCount);
      if (!isRelicBag && !element->canToInventory && !paid) continue;  // it stays there
      gold.gain_base_gold += paid;
      auto gained = item;
      if (std::exchange(gained.relic_box_item_no, 0)) gained = account.Return(gained);
      if (!isRelicBag && element->canToInventory) account.Return(item, InventoryType::BAG);
      found.push_back({item.itemUniqueNo, element->itemNo, gained});
    }
  }
  account.money += gold.gain_base_gold;
  AddBonuses();
}

void Reckoning::SaveRelics(const Items& lost) {
  auto& bag = account.Items(InventoryType::PVPVE_IN_MEMORY_SUBBAG).items;
  auto relics = std::exchange(bag, {});
  relics.insert(relics.end(), lost.begin(), lost.end());
  for (auto type : {InventoryType::PVPVE_IN_MEMORY_KILLBAG, InventoryType::PVPVE_IN_MEMORY_POUCH}) {
    account.Items(type).items.clear();
  }
  if (!result->enable_bag_pass || mode.disableLostProtect) return;
  std::erase_if(relics, [](auto& item) { return !item.relicBoxItemElement(); });
  std::ranges::stable_sort(relics, std::greater(), [](auto& item) {
    return std::pair(item.relicBoxItemElement()->rarity, item.relicBoxItemElement()->sellPriceGold);
  });
  auto saved = gr().constData.GetValue<int32_t>("PremiumBagPassPvPvECompensationCount", 0);
  relics.resize(std::min(relics.size(), static_cast<size_t>(saved)));
  bag = std::move(relics);
}

/// More gold with a pass, and as long as the day has some; who comes back also gets one more of certain items.
void Reckoning::AddBonuses() {
  auto part = [this](float rate) { return static_cast<int64_t>(static_cast<float>(gold.gain_base_gold) * rate); };
  gold.enable_gold_pass = account.shopping.Holds(PremiumPassType_GoldPass);
  if (gold.enable_gold_pass) {
    gold.gain_gold_pass_gold_rate = gr().constData.GetValue("PremiumGoldPassPvPvEGoldRate", 0.f);
    gold.gain_gold_pass_gold = part(gold.gain_gold_pass_gold_rate);
    account.money += gold.gain_gold_pass_gold;
  }
  if (!result->is_escaped) return;
  account.fame.StartDay();
  auto& bonuses = account.fame.bonuses;
  float rate = gr().constData.GetValue("GoldBoostGoldRate", 0.f);
  int64_t left = bonuses.gold_boost_limit - bonuses.gold_boost_today_amount;
  gold.gain_gold_boost_gold = std::min(part(rate), left);
  if (gold.gain_gold_boost_gold) gold.gain_gold_boost_gold_rate = rate;
  bonuses.gold_boost_today_amount += gold.gain_gold_boost_gold;
  account.money += gold.gain_gold_boost_gold;
  for (auto* boost : gr().pvPvEBattleRoyalItemBoostData.Find(mode.id)) {
    for (auto& [item, today, limit] : bonuses.item_boost_data_list) {
      if (item != boost->itemNo || today >= limit) continue;
      account.Give(item, 1);
      result->dungeon_item_boost_data_list.push_back({item, 1, ++today, limit});
    }
  }
}

/// Nobody has counted what others brought home: each minute one thing of those that the fallen carry here.
void Reckoning::GuessFinds(PvPvEBattleRoyalBattleRecordDetail& rival) const {
  int32_t bag = dungeonObjects().DropTableOf(mode.id, gr().constData.pvPvEBattleRoyalObjectDeadBodyNo());
  for (int32_t minute = 0; minute < rival.survival_time / 60; ++minute) {
    for (auto* find : DropsOf({bag})) {
      auto* item = gr().itemData.Find(find->itemNo);
      if (!item) continue;
      rival.artifact += item->isPvpvePickToRelicBag();
      rival.total_gold += PaidFor(*item, find->itemCount);
    }
  }
}

void Reckoning::Record(const Story& story, int32_t rankPoints) {
  int64_t total = gold.gain_base_gold + gold.gain_gold_pass_gold + gold.gain_gold_boost_gold;
  std::vector<PvPvEBattleRoyalBattleRecordDetail> details;
  for (auto& player : story.players) {
    bool isOwn = &player == &story.players[0];
    details.push_back({.battle_royal_id = mode.id,
                       .character_no = player.character_no,
                       .character_name = player.character_name,
                       .is_bot = player.is_bot && !FindNeighbour(player.character_no),
                       .win = player.is_escaped,
                       .total_gold = isOwn ? total : 0,
                       .rp = isOwn ? rankPoints : RankPoints(player, 0),
                       .artifact = isOwn ? relics() : 0,
                       .survival_time = player.alive_sec,
                       .team_type = player.team_type});
    bool isRival = player.team_type != story.players[0].team_type;  // mates leave the chests to the player
    if (isRival && player.is_escaped) GuessFinds(details.back());
  }
  account.battles.Add({.battle_royal_id = mode.id,
                       .win = story.isEscaped,
                       .total_gold = total,
                       .is_disconnect = story.isForfeited,
                       .is_decrease_equip_durability = true,
                       .base_gold = gold.gain_base_gold,
                       .premium_pass_gold_rate = gold.gain_gold_pass_gold_rate,
                       .gold_boost_gold_rate = gold.gain_gold_boost_gold_rate},
                      std::move(details));
  result->battle_royal_record_room_no = account.battles.matches[0].record.room_no;
}

void Reckoning::WearOut() {
  auto& worn = result->new_old_durability_info.emplace();
  for (int64_t uid : account.equipment.inEquipItemList) {
    auto item = uid ? Find(account, uid) : FoundItem();
    if (!item || item->durabilityData.durability <= 0) continue;
    auto before = item->durabilityData;
    item->durabilityData.durability = std::max(0, before.durability - DurabilityLost(result->is_escaped));
    worn.push_back({.item_uid = uid,
                    .old_durability = before.durability,
                    .old_max_durability = before.max_durability,
                    .new_durability = item->durabilityData.durability,
                    .new_max_durability = before.max_durability,
                    .taken_off = item->durabilityData.durability == 0});
  }
  for (auto& item : worn) {
    if (item.taken_off) TakeOff(account, item.item_uid);
  }
}

}  // namespace localworld
