#include "progress/BattlePassLvUpDialog.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "core/wordings/progress.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/framework/UIUtil.h"

BattlePassLvUpDialog* BattlePassLvUpDialog::Create(Function<void(std::optional<int32_t>)> resultAction) {
  auto* dialog =
      UIUtil::CreatePanelUI<BattlePassLvUpDialog>("UGUI/BattlePass/BattlePassLvUpDialog", CanvasManager::Layer::Dialog);
  auto answer = [dialog, resultAction = std::move(resultAction)](bool yes) {
    if (resultAction) resultAction(yes ? std::optional(dialog->toLv) : std::nullopt);
  };
  dialog->Fill(
      answer,
      {.title = Say(Text::BattlePassUI7), .message = Say(Text::BattlePassUI8), .bgType = BackgroundType::TintButton});
  auto& data = GameSystem::inst->battlePassDatas->data();
  dialog->season.emplace(data.season_id);
  dialog->nowLv = data.level;
  dialog->_lvSlider->Range(static_cast<float>(data.level + 1), static_cast<float>(dialog->season->maxLv - 1));
  dialog->_currentLv->SetText(GameConstants::battlePassLvPrefix, std::to_string(data.level));
  dialog->SetLevel(data.level + 1);
  return dialog;
}

void BattlePassLvUpDialog::Widgets(Template& t) {
  YesNoGemDialog::Widgets(t);
  t(_itemScrollRect, "_itemScrollRect");
  t(_currentLv, "_currentLv"), t(_toLvText, "_toLvText");
  t(_lvSlider, "_lvSlider"), t(_lvPlusButton, "_lvPlusButton"), t(_lvMinusButton, "_lvMinusButton");
}

void BattlePassLvUpDialog::RegistEvent() {
  _lvMinusButton->clicked.Add(this, &BattlePassLvUpDialog::OnMinus);
  _lvPlusButton->clicked.Add(this, &BattlePassLvUpDialog::OnPlus);
  _lvSlider->changed.Add(this, &BattlePassLvUpDialog::OnValue);
  YesNoGemDialog::RegistEvent();
}

void BattlePassLvUpDialog::SetLevel(int32_t level) {
  toLv = std::max(nowLv + 1, std::min(level, season->maxLv - 1));
  CalcCost();
}

int32_t BattlePassLvUpDialog::PriceOf(const BattlePassSeason& season, int32_t from, int32_t to) {
  int32_t price = 0;
  for (int32_t lv = from + 1; lv <= to; ++lv) {
    price += FieldOf(season.RewardOf(lv), &BattlePassSeasonLevelsElement::levelUpNeedGem);
  }
  return price;
}

void BattlePassLvUpDialog::CalcCost() {
  ShowRewards(RewardsOfLevels());
  SetGem(PriceOf(*season, nowLv, toLv), PaidShopConsumeType::BothCoin);
  _lvSlider->SetSilently(static_cast<float>(toLv));
  _lvPlusButton->interactable(toLv < season->maxLv - 1);
  _lvMinusButton->interactable(nowLv + 1 < toLv);
  _toLvText->text(std::to_string(toLv));
}

BattlePassRewards BattlePassLvUpDialog::RewardsOfLevels() const {
  BattlePassRewards rewards;
  bool premium = GameSystem::inst->battlePassDatas->data().is_premium;
  for (int32_t lv = nowLv + 1; lv <= toLv; ++lv) {
    auto* level = season->RewardOf(lv);
    if (level) rewards.AddFree(*level);
    if (level && premium) rewards.AddPremium(*level);
  }
  return rewards;
}

void BattlePassLvUpDialog::ShowRewards(const BattlePassRewards& rewards) {
  std::vector<std::pair<int32_t, int32_t>> items(rewards.items.begin(), rewards.items.end());
  std::ranges::sort(items, {}, [](auto& reward) {
    auto* item = gr().itemData.Find(reward.first);
    return std::tuple(!item || !item->isAvatar(), !item || !item->isEquipment(), !item || !item->isWeaponCategory(),
                      reward.first);
  });
  size_t used = 0;
  auto next = [&](int32_t id) -> ItemAmountIconButton& {
    ItemAmountIconButton& icon = Icon(used++);
    icon.id = id;
    icon.object().active(true);
    return icon;
  };
  if (rewards.gold > 0) next(0).SetMoney(rewards.gold);
  if (rewards.gem > 0) next(0).SetMagicStone(rewards.gem);
  for (auto& [itemNo, amount] : items) {
    ItemAmountIconButton& icon = next(itemNo);
    icon.itemIcon->SetItemInfo(itemNo);
    icon.amountText->text(amount < 2 ? "" : Format("{0:N0}", amount));
  }
  while (used < itemCells.size()) itemCells[used++]->object().active(false);
}

ItemAmountIconButton& BattlePassLvUpDialog::Icon(size_t index) {
  if (index == itemCells.size()) {
    itemCells.push_back(ItemAmountIconButton::Create(&_itemScrollRect->content->object()));
    itemCells.back()->onClick.Add(this, [this](auto* icon) { itemDetail.Open(icon->id, blocks); });
  }
  return *itemCells[index];
}
