#include "progress/BattlePassCells.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "core/wordings/progress.h"
#include "core/wordings/widgets.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "items/DiffParameter.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/DetailDialogs.h"

// --- a level's rewards

void BattlePassRewardLevelCell::Widgets(Template& t) {
  t(_dayText, "_dayText"), t(_currentObject, "_currentObject");
  t(_freeIcon, "_freeIcon"), t(_freeReceived, "_freeReceived"), t(_freeLocked, "_freeLocked");
  t(_freeLockObject, "_freeLockObject");
  t.list(_paidIcons, "_paidIcons"), t.list(_paidReceived, "_paidReceived"), t.list(_paidLocked, "_paidLocked");
  t(_paidLockObject, "_paidLockObject");
}

void BattlePassRewardLevelCell::OnCreated() {
  auto tell = [this](auto* icon) { onClickItem(icon->id); };
  _freeIcon->onClick.Add(this, tell);
  for (auto& icon : _paidIcons) icon->onClick.Add(this, tell);
}

void BattlePassRewardLevelCell::SetNone() {
  level = nullptr;
  _dayText->image->object().active(false);
  _dayText->SetText("");
  _freeIcon->id = 0;
  _freeIcon->object().active(false);
  for (auto& icon : _paidIcons) icon->id = 0, icon->object().active(false);
}

namespace {

/// An item, or else money; nothing hides the icon.
void ShowReward(ItemAmountIconButton& icon, AmountItemInfo item, int64_t gold, int64_t gem, int32_t times) {
  icon.id = item.item_no;
  icon.object().active(item.item_no || gold >= 1 || gem >= 1);
  if (item.item_no) {
    icon.itemIcon->SetItemInfo(item.item_no);
    int32_t amount = item.item_amount * times;
    icon.amountText->text(amount < 2 ? "" : std::to_string(amount));
  } else if (gold >= 1) {
    icon.SetMoney(gold * times);
  } else if (gem >= 1) {
    icon.SetMagicStone(gem * times);
  }
}

}  // namespace

void BattlePassRewardLevelCell::SetInfo(const BattlePassSeason& season, const BattlePassSeasonLevelsElement* element,
                                        const BattlePassUserData& data) {
  level = element;
  if (!level) return;
  // The last level is given again and again: so many times it waits to be received.
  bool isLoop = level->level == season.maxLv;
  auto waiting = [&](int32_t received) { return std::max(0, data.level - std::max(received, season.maxLv - 1)); };
  int32_t free = isLoop ? waiting(data.received_normal_reward_lv) : 0;
  int32_t paid = isLoop ? waiting(data.received_premium_reward_lv) : 0;

  _dayText->image->object().active(isLoop);
  _dayText->SetText(isLoop ? "" : GameConstants::battlePassLvPrefix + std::to_string(level->level));
  ShowReward(*_freeIcon, level->rewardItem, level->rewardGold, level->rewardGem, std::max(free, 1));
  SetPaidRewards(std::max(paid, 1));

  bool freeReceived = data.received_normal_reward_lv >= level->level && !free;
  bool paidReceived = data.received_premium_reward_lv >= level->level && !paid;
  _freeLockObject->active(freeReceived);
  _paidLockObject->active(paidReceived || !data.is_premium);
  SetReceived(freeReceived, paidReceived);
  bool locked = data.level < level->level;
  SetRewardLocked(locked, locked || !data.is_premium);
  SetCurrent(isLoop ? !locked : data.level == level->level);
}

void BattlePassRewardLevelCell::SetPaidRewards(int32_t times) {
  size_t used = 0;
  auto next = [&](AmountItemInfo item, int64_t gold, int64_t gem) {
    if (used < _paidIcons.size() && (item.item_no || gold >= 1 || gem >= 1)) {
      ShowReward(*_paidIcons[used++], item, gold, gem, times);
    }
  };
  for (auto& item : level->premiumRewardItems) next(item, 0, 0);
  next({}, level->premiumRewardGold, 0);
  next({}, 0, level->premiumRewardGem);
  while (used < _paidIcons.size()) ShowReward(*_paidIcons[used++], {}, 0, 0, 1);
}

void BattlePassRewardLevelCell::SetReceived(bool receiveFree, bool receivePaid) {
  _freeReceived->object().active(receiveFree);
  _freeIcon->SetGrayScale(receiveFree);
  for (auto& mark : _paidReceived) mark->object().active(receivePaid);
  for (auto& icon : _paidIcons) icon->SetGrayScale(receivePaid);
}

void BattlePassRewardLevelCell::SetRewardLocked(bool lockFree, bool lockPaid) {
  _freeLocked->object().active(lockFree);
  for (auto& mark : _paidLocked) mark->object().active(lockPaid);
}

// --- the player's level

void BattlePassSeasonProgressCell::Widgets(Template& t) {
  t(_level, "_level"), t(_gaugeImage, "_gaugeImage");
  t(_expValue, "_expValue"), t(_expSumValue, "_expSumValue");
  t(_lvUpButton, "_lvUpButton");
}

namespace {

/// A number with marks between its thousands, within other text.
class TweenAmount : public TweenOf<TweenAmount, double> {
 public:
  std::string format;
  double value() override { return shown; }
  void value(double now) override {
    shown = now;
    object().Get<Label>()->text(Format(format, static_cast<int64_t>(now)));
  }

 private:
  double shown = 0;
};

void Count(Label& label, const std::string& format, int64_t from, int64_t to) {
  label.object().GetOrAdd<TweenAmount>()->format = format;
  TweenAmount::Begin(label.object(), static_cast<double>(from), static_cast<double>(to), 0.25f);
}

}  // namespace

void BattlePassSeasonProgressCell::UpdateInfo(const BattlePassUserData& data) {
  if (lv >= 0 && lv < data.level) {  // a new season begins at 0
    LevelUpDiffOkDialog::Create({}, {.title = Say(Text::BattlePassUI7), .message = Say(Text::Common_TapToClose)},
                                {Say(Text::BattlePassUI20), std::to_string(lv), std::to_string(data.level),
                                 DiffParameter::GetDiffType(static_cast<float>(lv), static_cast<float>(data.level))});
  }
  Show(data, lv == data.level);
}

void BattlePassSeasonProgressCell::Show(const BattlePassUserData& data, bool animated) {
  auto* season = gr().battlePassSeasonData.Find(data.season_id);
  auto* next = season ? gr().battlePassSeasonLevelsData.FindNextLevel(season->levelTableId, data.level) : nullptr;
  _level->SetText(GameConstants::battlePassLvPrefix, std::to_string(data.level));
  _expValue->text(""), _expSumValue->text("");
  if (next) {
    Count(*_expValue, "{0:N0} / " + Format("{0:N0}", next->exp), animated ? exp : data.exp, data.exp);
    auto* gauge = _gaugeImage->object().GetOrAdd<TweenRectTransformAnchors>();
    float part = next->exp > 0 ? std::min(1.f, static_cast<float>(data.exp) / static_cast<float>(next->exp)) : 0;
    gauge->fromMin = gauge->toMin = {};
    gauge->fromMax = {animated ? _gaugeImage->rect().anchorMax().x : part, 1};
    gauge->toMax = {part, 1};
    gauge->Start(0.25f);
  }
  if (next && season->weeklyExpLimit >= 1) {
    std::string limit = Format("{0:N0}", season->weeklyExpLimit);
    Count(*_expSumValue, "[" + Say(Text::BattlePassUI4) + " {0:N0} / " + limit + "]",
          animated ? weeklyExp : data.weekly_gained_exp, data.weekly_gained_exp);
  }
  lv = data.level, exp = data.exp, weeklyExp = data.weekly_gained_exp;
}

// --- on the main UI

void BattlePassIcon::Widgets(Template& t) {
  t(_iconImage, "_iconImage"), t(_nameText, "_nameText"), t(_noticeBadge, "_noticeBadge");
}

void BattlePassIcon::OnNoticeChanged(UIManagerKind kind, int32_t noticeCount) {
  if (kind != UIManagerKind::BATTLE_PASS) return;
  _noticeBadge->active(noticeCount >= 1 || GameSystem::inst->battlePassDatas->data().IsExistRewards());
}

void BattlePassIcon::OnEnabled() {
  OnNoticeChanged(UIManagerKind::BATTLE_PASS, MainMenuExec::GetNoticeCount(UIManagerKind::BATTLE_PASS));
}

void BattlePassPanel::RegistEvent() {
  auto& pass = *GameSystem::inst->battlePassDatas;
  OnUpdate(pass.data());
  pass.onUpdate.Add(this, [this](auto& data) { OnUpdate(data); });
}
void BattlePassPanel::UnregistEvent() { GameSystem::inst->battlePassDatas->onUpdate.Remove(this); }

void BattlePassPanel::OnUpdate(const BattlePassUserData& data) {
  bool running = IsRunning(gr().battlePassSeasonData.Find(data.season_id));
  if (!running && icon) Destroy(&icon->object());
  if (!running || icon) return;
  icon = UIUtil::CreateUI<BattlePassIcon>("UGUI/BattlePass/BattlePassIcon", &object());
  icon->SetName(gr().contentsData.GetName(UIManagerKind::BATTLE_PASS));
  icon->onClick.Add(this, &BattlePassPanel::ClickDetail);
  MainMenuExec::onNoticeChanged.Add(icon.get(), &BattlePassIcon::OnNoticeChanged);
}

void BattlePassPanel::ClickDetail(int32_t) { MainMenuExec::CreateUIManager(UIManagerKind::BATTLE_PASS); }
