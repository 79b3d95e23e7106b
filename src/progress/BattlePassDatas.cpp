#include "progress/BattlePassDatas.h"

#include "api/Exchange.h"
#include "core/Collections.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/progress.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"

bool IsRunning(const BattlePassSeasonElement* season) {
  return season && season->InPeriod(SceneManager::serverTimeManager->EmulationTime());
}

TaskHandle<void> BattlePassDatas::Update() {
  return CommonUtilBase::StartTask([this]() -> Task {
    auto answer = co_await Exchange<BattlePassInfoResponsePacket>(BattlePassInfoRequestPacket());
    if (answer && answer->result == GAMEAPIRESULT_OK) Update(answer->user_data);
  });
}

const BattlePassSeasonElement* BattlePassDatas::season() const {
  return gr().battlePassSeasonData.Find(userData.season_id);
}

void BattlePassDatas::Update(const BattlePassUserData& newData) {
  userData = newData;
  onUpdate(userData);
}

BattlePassSeason::BattlePassSeason(int32_t seasonId) : season(gr().battlePassSeasonData.Find(seasonId)) {
  levels = gr().battlePassSeasonLevelsData.Find(FieldOf(season, &BattlePassSeasonElement::levelTableId));
  std::ranges::sort(levels, {}, &BattlePassSeasonLevelsElement::level);
  if (!levels.empty()) maxLv = levels.back()->level;
}

const BattlePassSeasonLevelsElement* BattlePassSeason::RewardOf(int32_t level) const {
  return FindIn(levels, std::min(level, maxLv), &BattlePassSeasonLevelsElement::level);
}

std::string BattlePassSeason::title() const { return season ? season->seasonName : Say(Text::BattlePassUI18); }

std::vector<AmountItemInfo> BattlePassSeason::allItems() const {
  return gr().battlePassSeasonLevelsData.GetAllItems(FieldOf(season, &BattlePassSeasonElement::levelTableId));
}

namespace {
void AddItem(OrderedMap<int32_t, int32_t>& items, const AmountItemInfo& item) {
  if (item.item_no && item.item_amount > 0) items[item.item_no] += item.item_amount;
}
}  // namespace

void BattlePassRewards::AddFree(const BattlePassSeasonLevelsElement& level) {
  AddItem(items, level.rewardItem);
  gold += level.rewardGold, gem += level.rewardGem;
}
void BattlePassRewards::AddPremium(const BattlePassSeasonLevelsElement& level) {
  for (auto& item : level.premiumRewardItems) AddItem(items, item);
  gold += level.premiumRewardGold, gem += level.premiumRewardGem;
}
