#include "localworld/PaperPlay.h"

#include "core/Collections.h"
#include "data/tables/AchievementData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/ShopItemData.h"
#include "data/tables/TutorialData.h"
#include "equipment/EquipSetManager.h"
#include "items/ItemUtil.h"
#include "localworld/Dungeons.h"
#include "localworld/Field.h"
#include "localworld/Items.h"
#include "localworld/Progress.h"
#include "localworld/Shop.h"
#include "localworld/Strength.h"

namespace localworld {
namespace {

using Bag = InventoryListResponsePacket::Bag;
using Mode = PvPvEBattleRoyalElement;
using Chest = PvPvEBattleRoyalObjectElement;

// How somebody plays who neither hurries nor dawdles.
constexpr int32_t hoursADay = 3, runsAnHour = 6, minutesBelow = 7, rivalsBeaten = 4;
constexpr double blowTime = 0.7, monsterBlowTime = 3, blowWorth = 1.3, walk = 12;

class PaperPlayer {
 public:
  PaperPlayer() {
    account.Create(Newcomer("Wren"), 1);
    for (auto* lesson : gr().tutorialData.values()) {
      account.money += lesson->rewardGold;
      for (auto& reward : lesson->rewardItems) {
        if (reward.item_no) account.Give(reward.item_no, reward.item_amount);
      }
    }
    Tidy();
  }

  PaperHour Play() {
    hour = {};
    if (++played % hoursADay == 0) dearSales = Fame::dearSalesADay;
    const Mode* mode = nullptr;
    for (int32_t i = 0; i < runsAnHour; ++i) Descend(*(mode = &Choose())), Tidy();
    CollectRewards();
    Strength own = StrengthOf(account);
    hour.level = who().info.inLv, hour.power = PowerOf(account);
    hour.attack = own.attack(), hour.hp = who().maxHp();
    hour.money = account.money;
    hour.dungeon = mode->name;
    hour.wears = Wears();
    hour.next = Next();
    hour.beatenBy = BeatenBy();
    return hour;
  }

 private:
  Character& who() { return account.characters[0]; }

  // --- a run

  static double TimeToBeat(const Monster& monster, const Strength& own) {
    return blowTime * monster.maxHp() / (blowWorth * own.attack());
  }
  /// The part of its hit points that a fight costs.
  double Danger(const Monster& monster, const Strength& own) {
    return TimeToBeat(monster, own) / monsterBlowTime * own.Soften(monster.strength()) / who().maxHp();
  }
  static std::vector<Monster> MonstersOf(const Mode& mode) {
    std::vector<Monster> monsters;
    int32_t field = gr().pvPvEBattleRoyalFieldData.FindAll(mode.id)[0]->fieldNo;
    for (auto* kind : gr().fieldMonsterData.GetMobsInField(field)) {
      if (kind->popGroupNo) continue;
      int32_t level = FieldOf(gr().fieldMonsterStatusData.Find(kind->mobstatus_no), &FieldMonsterStatusElement::lv);
      for (int32_t i = 0; i < kind->spawnCount; ++i) monsters.push_back({.kind = kind, .level = level});
    }
    return monsters;
  }
  /// The hardest dungeon that lets it in, and where it stands a chance.
  const Mode& Choose() {
    constexpr double bearable = 0.25;
    Strength own = StrengthOf(account);
    const Mode* best = nullptr;
    for (auto* mode : gr().pvPvEBattleRoyalData.FindAll(Mode::Type::Normal)) {
      if (mode->needEquipSeasonId) continue;  // it wears what is best
      auto monsters = MonstersOf(*mode);
      bool isHard = std::ranges::count_if(monsters, [&](auto& one) { return Danger(one, own) > bearable; }) > 1;
      if (!best || (mode->needInspection <= PowerOf(account) && !isHard)) best = mode;
    }
    return *best;
  }

  /// A monster stands before most chests, until the time is up.
  void Descend(const Mode& mode) {
    account.fame.StartDay();
    Run run{.minutes = minutesBelow, .rivals = rivalsBeaten, .isEscaped = true};
    auto monsters = MonstersOf(mode);
    auto chests = ChestsOf(mode);
    Strength own = StrengthOf(account);
    Finds found;
    int32_t body = gr().constData.GetValue("PvPvEBattleRoyalObjectDeadBodyNo", 9999);
    for (int32_t i = 0; i < run.rivals; ++i) Take(DropsOf({dungeonObjects().DropTableOf(mode.id, body)}), found);
    for (double left = 60 * minutesBelow; left > 0;) {
      left -= Fight(OneOf(monsters), own, run, found);
      left -= Open(mode, *OneOf(chests), run, found);
    }
    who().Learn(ExperienceOf(mode, run));
    beaten += run.monsters;
    ++hour.runs, hour.falls += !run.isEscaped;
    WearOut(run.isEscaped);
    if (run.isEscaped) BringHome(found), cleared.insert(mode.id);
  }
  static std::vector<const Chest*> ChestsOf(const Mode& mode) {
    std::vector<const Chest*> chests;
    for (auto* lot : dungeonObjects().Find(mode.id)) {
      auto* element = gr().pvPvEBattleRoyalObjectData.Find(lot->objectId, 0);
      if (element && element->isTreasureBox()) chests.insert(chests.end(), lot->count, element);
    }
    return chests;
  }
  static void Take(const Finds& more, Finds& found) { found.insert(found.end(), more.begin(), more.end()); }
  /// Gives how long it takes. Whoever is too strong is left alone.
  double Fight(const Monster& monster, const Strength& own, Run& run, Finds& found) {
    constexpr double tooStrong = 0.5;
    double danger = Danger(monster, own);
    if (danger >= tooStrong) return 0;
    ++run.monsters;
    Take(DropsOf({monster.kind->dropTableId1, monster.kind->dropTableId2}), found);
    if (Random::Value() < danger * danger) run.isEscaped = false;
    return walk + TimeToBeat(monster, own);
  }
  /// Gives how long it takes. A key opens one chest.
  static double Open(const Mode& mode, const Chest& chest, Run& run, Finds& found) {
    if (chest.requireKeyItem()) {
      auto key = std::ranges::find_if(found, [&](auto* item) {
        return item->itemNo == chest.interactCondition1 || item->itemNo == chest.interactCondition2;
      });
      if (key == found.end()) return walk;
      found.erase(key);
    }
    ++run.chests;
    Take(ContentsOf(dungeonObjects().DropTableOf(mode.id, chest.id)), found);
    return 2 * walk + chest.interactTimeSec;
  }

  void BringHome(const Finds& found) {
    int64_t before = account.money;
    size_t room = 15;
    int32_t hand = ItemUtil::GetWeaponCategoryNo(who().look.inRightweapon_no);
    for (auto* find : found) {
      auto* item = gr().itemData.Find(find->itemNo);
      if (!item) continue;
      bool isRelic = item->isPvpvePickToRelicBag();
      if (isRelic && (item->sellPriceGold < 1 || !room)) continue;
      account.money += PaidFor(*item, find->itemCount);
      if (isRelic) account.Give(ContentOf(*item, hand), 1), --room, ++hour.relics;
      if (!isRelic && item->canToInventory) account.Give(find->itemNo, find->itemCount);
    }
    hour.earned += account.money - before;
  }

  /// The gold for missions. What is asked only once takes no longer than an hour.
  void CollectRewards() {
    constexpr int32_t kinds = 4;  // of monsters, in equal numbers
    for (auto* mission : gr().achievementData.values()) {
      if (mission->achieveType() == AchieveType::PvPvEBattleRoyalTowerWaveClear) continue;  // it never climbs
      int64_t done = INT64_MAX;
      if (mission->achieveType() == AchieveType::LevelArrival) done = who().info.inLv;
      if (mission->achieveType() == AchieveType::OverallSubjugate) done = beaten;
      if (mission->achieveType() == AchieveType::SpecificSubjugate) done = beaten / kinds;
      if (mission->achieveType() == AchieveType::PvPvEBattleRoyalDungeonClear) {
        done = cleared.contains(std::atoi(mission->value[1].c_str())) ? 0 : -1;
      }
      bool isNew = mission->resetType == AchievementElement::ResetType::None && done >= mission->denominatorValue &&
                   rewarded.insert(mission).second;
      if (!isNew) continue;
      for (auto& reward : mission->rewards) {
        if (reward.type == AchievementElement::RewardType::Money)
          account.money += reward.amount, hour.earned += reward.amount;
      }
    }
  }

  // --- at home

  void WearOut(bool isEscaped) {
    for (int64_t uid : account.equipment.inEquipItemList) {
      if (auto item = Find(account, uid)) item->durabilityData.durability -= DurabilityLost(isEscaped);
    }
  }

  /// Puts on what is better, mends it, sells the rest, and spends what is left.
  void Tidy() {
    WearTheBest();
    std::vector<int64_t> worn;
    for (int64_t uid : account.equipment.inEquipItemList) {
      if (uid && !Find(account, uid)->itemElement()->isUnlimitedDurability) worn.push_back(uid);
    }
    int64_t before = account.money;
    auto kit = gr().constData.GetValue<int32_t>("RepairMaterialItemNo");
    while (Repair(account, worn) == GAMEAPIRESULT_TOO_LOW_COSTITEM && BuyForGold(account, kit, 10) == GAMEAPIRESULT_OK)
      continue;
    hour.repairs += before - account.money;
    Improve();
    SellTheRest();
    Buy();
  }

  void WearTheBest() {
    auto& worn = account.equipment.inEquipItemList;
    int32_t hand = ItemUtil::GetWeaponCategoryNo(who().look.inRightweapon_no);
    for (const Bag& item : std::vector(account.Items(InventoryType::BAG_EQUIP).items)) {
      auto* element = item.itemElement();
      if (element->isWeapon() && ItemUtil::GetWeaponCategoryNo(item.itemNo) != hand) continue;
      if (element->isShield() || std::ranges::count(worn, item.itemUniqueNo)) continue;
      for (EquipParts part : EquipSetManager::GetEquipParts(element)) {
        auto other = Find(account, worn[part]);
        if (part == EquipParts::LEFT) continue;
        if (other && CommonUtil::CalcInspection(*other.operator->()) >= CommonUtil::CalcInspection(item)) continue;
        worn[part] = item.itemUniqueNo, ++hour.better;
        if (part == EquipParts::RIGHT) who().look.inRightweapon_no = item.itemNo;
        break;
      }
    }
  }

  /// Whatever is of the same kind makes it better, as far as half of the money reaches.
  void Improve() {
    for (int64_t uid : account.equipment.inEquipItemList) {
      auto target = Find(account, uid);
      auto* element = target ? target->itemElement() : nullptr;
      if (!element || target->upgrade_count >= element->upgMaxLv) continue;
      auto& made = gr().itemBuildUpMaterialData.FindHashSet(element->buildUpMaterialTableId);
      for (auto type : {InventoryType::BAG, InventoryType::BAG_EQUIP}) {
        for (const Bag& item : std::vector(account.Items(type).items)) {
          auto* material = item.itemElement();
          bool suits = made.contains(item.itemNo) || material->ItemKindId() == element->ItemKindId();
          if (!suits || !FindSpare(account, item.itemUniqueNo)) continue;
          double price = element->buildUpCost * static_cast<double>(material->upgExp) * item.itemCount;
          if (price > static_cast<double>(account.money) / 2) continue;
          Upgrade(account, {.item_uid = uid, .materialItemList = {{item.itemUniqueNo, item.itemCount}}});
        }
      }
    }
  }

  /// The neighbours pay well, but buy little.
  void SellTheRest() {
    for (const Bag& item : std::vector(account.Items(InventoryType::BAG_EQUIP).items)) {
      auto spare = FindSpare(account, item.itemUniqueNo);
      if (!spare) continue;
      bool toNeighbours = dearSales > 0;
      int64_t price = toNeighbours ? MarketValue(*item.itemElement()) : item.itemElement()->sellPriceGold;
      account.money += price, hour.earned += price;
      dearSales -= toNeighbours;
      spare.Take(1);
    }
  }

  struct Wish {
    const ItemElement* item = nullptr;
    int64_t price = 0;
    bool atMira = false;
  };
  /// What would help most for its price: at Mira's counter, or on the market as far as that is open.
  Wish BestWish() {
    auto& worn = account.equipment.inEquipItemList;
    int32_t hand = ItemUtil::GetWeaponCategoryNo(who().look.inRightweapon_no), tier = 0;
    for (auto* mode : gr().pvPvEBattleRoyalData.FindAll(Mode::Type::Normal)) {
      if (mode->needInspection <= PowerOf(account)) tier = std::max(tier, mode->marketTier);
    }
    Wish best;
    double most = 0;
    for (auto* item : gr().itemData.values()) {
      bool suits = item->isWeapon() ? ItemUtil::GetWeaponCategoryNo(item->itemNo) == hand
                                    : item->isArmor() && !item->isShield() && !item->isCharm();
      if (!suits || item->tier > tier) continue;
      int32_t weakest = INT32_MAX;
      for (EquipParts part : EquipSetManager::GetEquipParts(item)) {
        auto other = Find(account, worn[part]);
        if (part != EquipParts::LEFT)
          weakest = std::min(weakest, other ? CommonUtil::CalcInspection(*other.operator->()) : 0);
      }
      auto* shop = gr().shopItemData.Find([=](const ShopItemElement& one) { return one.itemNo == item->itemNo; });
      bool atMira = shop && (shop->triggerAchieveIds.empty() || who().info.inLv >= 10);
      Wish wish{item, atMira ? item->buyPrice : MarketValue(*item) * 5 / 4, atMira};
      double gain = (item->inspectionBaseVal * 1.2 - weakest) / static_cast<double>(wish.price);
      if (gain > most) best = wish, most = gain;
    }
    return best;
  }
  void Buy() {
    Wish wish = BestWish();
    for (; wish.item && wish.price <= account.money; wish = BestWish()) {
      account.money -= wish.price;
      account.Give(wish.item->itemNo, 1);
      WearTheBest();
    }
    if (wish.item) return;  // it saves for that
    for (FoundItem least = LeastImproved(); least && PriceOfLevel(least) <= account.money; least = LeastImproved()) {
      int64_t before = account.money;
      for (int32_t level = least->upgrade_count; least->upgrade_count == level;) {
        int32_t material = MaterialFor(*least->itemElement());
        if (BuyForGold(account, material, 1) != GAMEAPIRESULT_OK) break;
        for (auto& item : account.Items(InventoryType::BAG).items) {
          if (item.itemNo != material) continue;
          Upgrade(account, {.item_uid = least->itemUniqueNo, .materialItemList = {{item.itemUniqueNo, 1}}});
          break;
        }
      }
      if (account.money == before) return;
    }
  }
  FoundItem LeastImproved() {
    FoundItem least;
    for (int64_t uid : account.equipment.inEquipItemList) {
      auto item = uid ? Find(account, uid) : FoundItem();
      if (!item || item->upgrade_count >= item->itemElement()->upgMaxLv) continue;
      if (!least || item->upgrade_count < least->upgrade_count) least = item;
    }
    return least;
  }
  /// The cheapest at Mira's that is made for it.
  static int32_t MaterialFor(const ItemElement& element) {
    return (*gr().itemBuildUpMaterialData.Find(element.buildUpMaterialTableId))[0]->itemId;
  }
  static int64_t PriceOfLevel(FoundItem item) {
    auto& element = *item->itemElement();
    auto exp = static_cast<double>(gr().itemLevelData.Find(element.upgTableId, item->upgrade_count)->exp - item->exp);
    auto* material = gr().itemData.Find(MaterialFor(element));
    return static_cast<int64_t>(
        exp * (element.buildUpCost + static_cast<double>(material->buyPrice) / static_cast<double>(material->upgExp)));
  }

  // --- what it says of itself

  std::string Wears() {
    auto& worn = account.equipment.inEquipItemList;
    std::map<int32_t, int32_t, std::greater<>> pieces;
    for (int64_t uid : worn) {
      auto item = uid ? Find(account, uid) : FoundItem();
      if (item && !item->itemElement()->isCharm() && !item->itemElement()->isWeapon())
        ++pieces[item->itemElement()->tier];
    }
    auto weapon = Find(account, worn[EquipParts::RIGHT]);
    hour.tier = weapon->itemElement()->tier;
    std::string text = fmt::format("{} +{}", weapon->itemElement()->fullName(), weapon->upgrade_count);
    for (auto [tier, count] : pieces) text += fmt::format(", {} T{}", count, tier);
    return text;
  }
  std::string Next() {
    Wish wish = BestWish();
    if (wish.item) return fmt::format("{} for {} G", wish.item->fullName(), wish.price);
    FoundItem least = LeastImproved();
    if (!least) return "nothing that money buys";
    return fmt::format("{} +{} for {} G", least->itemElement()->fullName(), least->upgrade_count + 1,
                       PriceOfLevel(least));
  }
  std::string BeatenBy() {
    Strength own = StrengthOf(account);
    for (auto* mode : gr().pvPvEBattleRoyalData.FindAll(Mode::Type::Normal)) {
      for (auto& monster : MonstersOf(*mode)) {
        if (Danger(monster, own) < 1) continue;
        return fmt::format("{}, level {}", gr().monsterData.Find(monster.kind->monster_no)->monster_jname,
                           monster.level);
      }
    }
    return "nobody";
  }

  Account account;
  PaperHour hour;
  int64_t beaten = 0;
  int32_t played = 0, dearSales = 0;  ///< hours, and what the neighbours still buy today
  std::set<int32_t> cleared;          ///< dungeons
  std::set<const AchievementElement*> rewarded;
};

}  // namespace

std::vector<PaperHour> PlayOnPaper(size_t hours) {
  PaperPlayer player;
  std::vector<PaperHour> all;
  while (all.size() < hours) all.push_back(player.Play());
  return all;
}

std::string Describe(const std::vector<PaperHour>& hours) {
  std::string text =
      "| hour | level | power | attack | HP | where | wears | relics, better | earned | repairs | next | beaten by |\n";
  text += "| --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |\n";
  for (size_t i = 0; i < hours.size(); ++i) {
    auto& hour = hours[i];
    text += fmt::format("| {} | {} | {} | {} | {} | {} | {} | {}, {} | {} | {} | {} | {} |\n", i + 1, hour.level,
                        hour.power, hour.attack, hour.hp, hour.dungeon, hour.wears, hour.relics, hour.better,
                        hour.earned, hour.repairs, hour.next, hour.beatenBy);
  }
  return text;
}

}  // namespace localworld
