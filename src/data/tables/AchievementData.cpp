/*
 * Reads the achievement table row by row and answers lookups by number, by category and by tower
 * dungeon. Columns takes the columns in table order, the skips standing for those that aren't
 * kept, and gathers the scattered reward columns into one list. It also works out the count to
 * reach from the value texts, and Finish puts those texts into the name. The tower lookups copy
 * the Tower category's list, filter the copy by the dungeon number in the value texts and sort it
 * by wave.
 */
#include "data/tables/AchievementData.h"

#include "core/CommonUtilBase.h"
#include "core/LoadedText.h"
#include "data/DataText.h"

void AchievementElement::Columns(TableRow& row) {
  // For columns that hold just an amount: the column itself tells the type, and typeId stays 0. An
  // amount below 1 leaves no entry.
  auto reward = [&](RewardType type, const char* name) {
    int32_t amount = 0;
    row.int32(amount, name);
    if (amount >= 1) rewards.push_back({type, 0, amount});
  };
  row.int32(achive_no, "achive_no");
  row.translated(name, "name", 2);
  row.skipText();
  row.skipLongText();
  row.skipLongText();
  row.uint8(hide, "hide");
  row.int16(kind, "kind");
  // The order matters, since other methods address the texts by slot: CountsDungeon reads value[1]
  // and WaveOf reads value[2].
  for (std::string& part : value) row.longText(part, "value");
  reward(RewardType::Money, "money");
  reward(RewardType::Exp, "exp");
  row.skip(4);
  // Three pairs of item number and amount. A pair needs both, so 501 with amount 0 is dropped.
  for (int32_t i = 0; i < 3; ++i) {
    RewardInfo item{RewardType::Item};
    row.int32(item.typeId, "items");
    row.int16(item.amount, "items");
    if (item.typeId != 0 && item.amount >= 1) rewards.push_back(item);
  }
  row.skip(1);
  row.skipText();
  row.int16(resetType, "resetType");
  row.boolean(isImmediate, "isImmediate");
  row.text(buff, "buff");
  row.skipText();
  row.boolean(isAccountAchieve, "isAccountAchieve");
  reward(RewardType::Gem, "gems");
  row.text(permitLangCSV, "permitLangCSV");
  row.date(startDate, "startDate");
  row.date(endDate, "endDate");
  RewardInfo other;
  row.int32(other.type, "otherReward");
  row.int32(other.typeId, "otherReward");
  row.int32(other.amount, "otherReward");
  // Here the type alone decides; unlike for the items above, the amount isn't checked.
  if (other.type != RewardType::None) rewards.push_back(other);
  row.skip(5);
  row.int32(sortPriority, "sortPriority");
  // A row without a priority takes its own number, so number 120 with priority 0 sorts as 120.
  // achive_no must have been read before.
  if (sortPriority == 0) sortPriority = achive_no;
  row.numbers(showConditionAchieveIds, "showConditionAchieveIds");
  row.skip(4);
  row.numbers(rewardConditionAchieveIds, "rewardConditionAchieveIds");
  row.int32(category, "category");
  row.int32(characterTitleId, "characterTitleId");
  if (characterTitleId >= 1) rewards.push_back({RewardType::Title, characterTitleId, 1});
  row.uint8(progressDisplayType, "progressDisplayType");
  row.skip(8);
  reward(RewardType::BattlePassExp, "battlePassExp");
  row.int32(battlePassRotationMod, "battlePassRotationMod");
  row.int32(battlePassRotationMax, "battlePassRotationMax");
  // Works on kind and value, so it has to come after both are read.
  denominatorValue = simulateDenominatorValue();
}

void AchievementElement::Finish() {
  for (size_t i = 0; i < value.size(); ++i) {
    // Tags count from 1 while slots count from 0: [tag1] stands for value[0]. An empty text leaves
    // its tag in the name.
    if (!value[i].empty()) ReplaceAll(name, fmt::format("[tag{}]", i + 1), value[i]);
  }
}

bool AchievementElement::isPermitLocale() const { return CommonUtilBase::CheckPermitLocale(permitLangCSV); }

// The kind decides which text holds the count. Kind 2 with the texts "1001" and "30" is in
// counted1, so slot 1 gives 30; kind 7 is in neither list, so slot 0 counts.
int64_t AchievementElement::simulateDenominatorValue() const {
  // A text that can't be read as a number counts as 0.
  auto number = [this](size_t slot) { return ParseNumber<int64_t>(value[slot]).value_or(0); };
  constexpr int32_t counted1[] = {2, 8, 10, 11, 14, 15, 28, 45, 47, 49, 50, 52, 55, 56, 58, 60, 61, 68, 75, 76, 97};
  constexpr int32_t uncounted[] = {3,  4,  5,  16, 18, 23, 24, 25, 26, 27, 29, 30, 31, 32, 33,
                                   34, 35, 36, 37, 38, 39, 41, 42, 46, 53, 59, 80, 81, 85, 86};
  // 1 and 97 are the first and last AchieveType. The two tower kinds, 85 and 86, are among the
  // uncounted, so their denominator is 0.
  if (kind < 1 || kind > 97 || std::ranges::count(uncounted, kind)) return 0;
  if (kind == 74 || kind == 95) return number(2);
  return number(std::ranges::count(counted1, kind) ? 1 : 0);
}

AchievementData::AchievementData() : DataParseAllDicAbstract("Acheivements") {}

const AchievementElement* AchievementData::Find(const int32_t& achive_no) {
  // Qualified, because the plain name would call this method again.
  auto* element = DataParseAllDicAbstract::Find(achive_no);
  return element && element->isPermitLocale() ? element : nullptr;
}

// Unlike Find by number, this doesn't check the locale. The empty list is static so that the
// returned reference outlives the call.
const AchievementData::List& AchievementData::FindAll(Category category) {
  static const List none;
  auto& categories = categorizeDict.Get(*this, [this] {
    std::unordered_map<Category, List> made;
    for (auto* element : values()) made[element->category].push_back(element);
    return made;
  });
  auto found = categories.find(category);
  return found == categories.end() ? none : found->second;
}

AchievementData::List AchievementData::FindAll(const std::vector<int32_t>& achieveIds) {
  List found;
  // Entry i of the result belongs to achieveIds[i]: order and duplicates are kept, and a failed
  // lookup leaves a null in its place.
  for (int32_t id : achieveIds) found.push_back(Find(id));
  return found;
}

namespace {

bool CountsDungeon(const AchievementElement& element, AchieveType type, int32_t dungeonId) {
  // A text that isn't a number gives an empty optional, which equals no dungeon.
  return element.achieveType() == type && ParseNumber<int32_t>(element.value[1]) == dungeonId;
}

int32_t WaveOf(const AchievementElement* element) {
  // 9999 sorts the other kinds behind the waves: wave 3, wave 10, then the rest.
  if (element->achieveType() != AchieveType::PvPvEBattleRoyalTowerWaveClear) return 9999;
  return ParseNumber<int32_t>(element->value[2]).value_or(9999);
}

void SortByWave(AchievementData::List& elements) {
  // Waves ascend, but within a wave the minus puts the higher sortPriority first, 20 before 10.
  std::ranges::sort(elements, {}, [](auto* element) { return std::pair(WaveOf(element), -element->sortPriority); });
}

}  // namespace

const AchievementElement* AchievementData::GetTowerClearAchieve(int32_t dungeonId) {
  return First(FindAll(Category::Tower), [=](auto& element) {
    return CountsDungeon(element, AchieveType::PvPvEBattleRoyalDungeonClear, dungeonId);
  });
}

AchievementData::List AchievementData::GetTowerAchieves(int32_t dungeonId) {
  auto* clear = GetTowerClearAchieve(dungeonId);
  if (!clear) return {};
  List achieves = FindAll(Category::Tower);
  // Keeps what names the clear achievement among its show conditions. achieves is a copy, so the
  // category's own list stays whole.
  std::erase_if(achieves,
                [=](auto* element) { return !std::ranges::count(element->showConditionAchieveIds, clear->achive_no); });
  SortByWave(achieves);
  return achieves;
}

AchievementData::List AchievementData::GetTowerWaveAchieves(int32_t dungeonId, int32_t waveCount) {
  List achieves = FindAll(Category::Tower);
  std::erase_if(achieves, [=](auto* element) {
    // A waveCount below 1 switches the wave check off; the kind and the dungeon are still
    // compared.
    return !CountsDungeon(*element, AchieveType::PvPvEBattleRoyalTowerWaveClear, dungeonId) ||
           (waveCount >= 1 && WaveOf(element) != waveCount);
  });
  SortByWave(achieves);
  return achieves;
}
