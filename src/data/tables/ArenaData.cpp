/*
 * Reads the arena's fields, ranks, season rewards and seasons, the score attack arenas and the
 * rules for rooms, and answers queries on them. Each Columns method takes its columns in table
 * order and skips those it doesn't keep. For the ranks, one pass over the table gathers the first
 * element and the highest step of each rank and the highest key, which the rank queries then
 * share. Rewards by place and by rank run through the same two helpers, told apart by a pointer to
 * the member that holds the threshold.
 */
#include "data/tables/ArenaData.h"

#include "core/CommonUtilBase.h"
#include "core/LanguageNames.h"
#include "core/wordings/battleroyale.h"

void ArenaFieldElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(rank, "rank");
  row.skip(32);
  row.skipLongText();
  row.int32(winAP, "winAP");
  row.int32(loseAP, "loseAP");
  row.int32(drawAP, "drawAP");
  row.int32(killAP, "killAP");
  row.int32(winMRP, "winMRP");
  row.int32(winAC, "winAC");
  row.int32(loseAC, "loseAC");
  row.int32(drawAC, "drawAC");
  row.int32(killAC, "killAC");
}

ArenaFieldData::ArenaFieldData() : DataParseImmediateDicAbstract("ArenaField") {}

ArenaFieldData::List ArenaFieldData::FindInRank(int32_t rank) {
  return FindAll([=](const ArenaFieldElement& field) { return field.rank == rank; });
}

void ArenaRankElement::Columns(TableRow& row) {
  row.int32(rank, "rank");
  int32_t textId = 0;
  row.int32(textId, "textId");
  row.textId(textId);
  row.int32(ap, "ap");
  row.int32(subRank, "subRank");
  row.int32(maxStars, "maxStars");
  row.skip(8);
  row.boolean(prorectRankDown, "prorectRankDown");
  row.translated(rankName, "rankName", 1);
  row.translated(subRankName, "subRankName", 2);
  row.int32(needInspection, "needInspection");
  row.skip(4);
  // Tables below revision 6 lack this column; needSeasonEquip then keeps its default of false.
  if (row.revision() >= 6) row.boolean(needSeasonEquip, "needSeasonEquip");
}

std::string ArenaRankElement::stepText() const {
  size_t name = subRankName.find_first_not_of(' ');  // behind the rank's name it has a blank
  // An empty name and one of blanks alone both give an empty text. From " III" the search returns
  // 1, so "III" follows the label and the colon.
  return name == subRankName.npos ? "" : Say(Text::Common_SubRank) + ": " + subRankName.substr(name);
}

ArenaRankData::ArenaRankData() : DataParseImmediateDicAbstract("PvPvEBattleRoyalRank") {}

const ArenaRankData::Ranks& ArenaRankData::ranks() {
  return _ranks.Get(*this, [this] {
    Ranks made;
    for (auto* element : values()) {
      // try_emplace keeps what is there, so the first element met of a rank stays and later steps
      // don't replace it.
      made.first.try_emplace(element->rank, element);
      // The reference leads to the number stored in the map, whether just inserted or found. Steps
      // 1, 3, 2 of a rank leave it at 1, 3, 3.
      int32_t& subRank = made.maxSubRanks.try_emplace(element->rank, element->subRank).first->second;
      subRank = std::max(subRank, element->subRank);
      // The key has the rank in its upper half, so the largest key is the highest step of the
      // highest rank.
      made.maxKey = std::max(made.maxKey, element->KeyGet());
    }
    return made;
  });
}

bool ArenaRankData::IsUnlockArena(const PvPvEBattleRoyalCharacterRankInfo& rankInfo, int32_t inspection) {
  auto* element = Find(rankInfo);
  // A rank that isn't in the table counts as locked. An inspection equal to the needed one is
  // enough.
  return element && inspection >= element->needInspection;
}

int32_t ArenaRankData::GetMaxSubRank(int32_t rank) {
  auto subRank = ranks().maxSubRanks.find(rank);
  // A rank that isn't in the table is taken to have a single step.
  return subRank == ranks().maxSubRanks.end() ? 1 : subRank->second;
}

// The name comes from the first element met of the rank, without its step; an unknown rank gives
// an empty text.
std::string ArenaRankData::GetRankName(int32_t rank) {
  auto element = ranks().first.find(rank);
  return element == ranks().first.end() ? "" : element->second->rankName;
}

void ArenaRewardElement::Columns(TableRow& row) {
  auto reward = [&](AmountItemInfo& item) {
    row.int32(item.item_no, "rewards");
    row.int32(item.item_amount, "rewards");
  };
  row.int32(ranking, "ranking");
  // The first two rewards stand before the id and the other four behind the rank, which is why the
  // loop below starts at 2.
  reward(rewards[0]);
  reward(rewards[1]);
  row.int32(id, "id");
  row.skipText();
  row.skipText();
  row.int32(rank, "rank");
  for (size_t i = 2; i < rewards.size(); ++i) reward(rewards[i]);
  row.int32(gold, "gold");
}

ArenaRewardData::ArenaRewardData() : DataParseAllListAbstract("PvPvEBattleRoyalRankingReward") {}

ArenaRewardData::List ArenaRewardData::Sorted(int32_t groupId, Threshold threshold) {
  List rewards = Find(groupId);
  // A threshold of 0 means that the row doesn't pay by this measure: a row for places has no rank,
  // and the other way round.
  std::erase_if(rewards, [=](auto* reward) { return reward->*threshold <= 0; });
  std::ranges::sort(rewards, {}, threshold);
  return rewards;
}

// The last match in the group's order wins, so the rows must stand with ascending thresholds. With
// 1, 4 and 11 and 5 reached, the rows of 1 and 4 match and that of 4 pays. Without a match the
// gold is 0 and the items are empty.
std::pair<int32_t, std::vector<AmountItemInfo>> ArenaRewardData::Rewards(int32_t groupId, Threshold threshold,
                                                                         int32_t reached) {
  const ArenaRewardElement* found = nullptr;
  for (auto* reward : Find(groupId)) {
    if (reward->*threshold >= 1 && reward->*threshold <= reached) found = reward;
  }
  if (!found) return {};
  return {found->gold, {found->rewards.begin(), found->rewards.end()}};
}

void ArenaSeasonElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.date(startDateTime, "startDateTime");
  row.date(endDateTime, "endDateTime");
  row.int32(resetRank, "resetRank");
  row.int32(rewardGroupId, "rewardGroupId");
  // Below build 2 there is no such column and the name stays empty.
  if (row.build() >= 2) row.text(name, "name");
}

// A name that is no wording's key is shown as it stands.
std::string ArenaSeasonElement::title() const { return HasWording(name) ? Say(name) : name; }

ArenaSeasonData::ArenaSeasonData() : DataParseAllDicAbstract("PvPvEBattleRoyalSeason") {}

const ArenaSeasonElement* ArenaSeasonData::Find(DateTime dateTime) {
  return Find([=](const ArenaSeasonElement& season) {
    // Both ends belong to the season.
    return season.startDateTime <= dateTime && dateTime <= season.endDateTime;
  });
}

void ScoreAttackArenaElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(fieldNo, "fieldNo");
}

ScoreAttackArenaData::ScoreAttackArenaData() : DataParseImmediateDicAbstract("ScoreAttackArena") {}

void PvRuleElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(mapNo, "mapNo");
  row.skipText();
  row.translated(jpName, "jpName", 1);
  row.translatedLong(jpDesc, "jpDesc", 2);
  row.uint8(isJoin, "isJoin");
  for (uint8_t& count : personNumList) row.uint8(count, "personNumList");
  for (uint8_t& count : killNumList) row.uint8(count, "killNumList");
  for (int32_t& time : limitTimeList) row.int32(time, "limitTimeList");
  row.uint8(isWatch, "isWatch");
  // The first map was already read as mapNo, so the loop fills just the other four from their
  // columns.
  mapList[0] = mapNo;
  for (size_t i = 1; i < mapList.size(); ++i) row.int32(mapList[i], "mapList");
  row.uint8(teamType, "teamType");
  row.int32(shopNo, "shopNo");
  row.uint8(team1playerType, "team1playerType");
  row.int32(team1PlayerTypeId, "team1PlayerTypeId");
  row.uint8(team2playerType, "team2playerType");
  row.int32(team2PlayerTypeId, "team2PlayerTypeId");
  row.boolean(isNotEditRoomName, "isNotEditRoomName");
  row.boolean(isNotEditPassword, "isNotEditPassword");
  row.boolean(isNotEditLevel, "isNotEditLevel");
  row.boolean(isNotEditRein, "isNotEditRein");
  row.boolean(isNotEditPlayTime, "isNotEditPlayTime");
  row.text(permitLanguage, "permitLanguage");
  row.int32(autoCreateFieldNo, "autoCreateFieldNo");
}

bool PvRuleElement::isEnablePersonNum(int32_t member_cnt) const {
  // One fitting count is enough. With counts 4 and 10, two members pass, as 4 / 2 is 2. The
  // division rounds down, so 5 asks for 2. Unused slots hold 0 and must be left out, or their
  // half, 0, would let two-digit and zero numbers alike pass.
  return std::ranges::any_of(personNumList, [=](uint8_t count) { return count != 0 && member_cnt >= count / 2; });
}

bool PvRuleElement::isPermitLocale() const { return CommonUtilBase::CheckPermitLocale(permitLanguage); }

PvRuleData::PvRuleData() : DataParseAllDicAbstract("PvRules") {}

PvRuleData::List PvRuleData::FindShopNoList(int32_t shopNo) {
  // A rule with shopNo 0 is in the list of every shop.
  return FindAll([=](const PvRuleElement& rule) { return rule.shopNo == 0 || rule.shopNo == shopNo; });
}
