#include "progress/AchievementCells.h"

#include "core/wordings/progress.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "progress/AchievementManager.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

// --- IAchieveRewardUI

void IAchieveRewardUI::Parts(Template& t) {
  t(_rewardIconRoot, "_rewardIconRoot");
  t(_rewardTitleRoot, "_rewardTitleRoot"), t(_rewardTitleText, "_rewardTitleText");
}

void IAchieveRewardUI::UpdateRewards(int32_t titleId, const std::vector<RewardInfo>& rewards) {
  _rewardTitleRoot->active(titleId >= 1);
  _rewardIconRoot->active(titleId < 1);
  titleId >= 1 ? SetRewardCharacterTitle(titleId) : SetRewardIcon(rewards);
}

void IAchieveRewardUI::SetRewardCharacterTitle(int32_t titleId) {
  if (auto* title = gr().characterTitleData.Find(titleId)) _rewardTitleText->text(title->text);
}

void IAchieveRewardUI::SetRewardIcon(const std::vector<RewardInfo>& rewards) {
  using Type = AchievementElement::RewardType;
  while (icons.size() < rewards.size()) {
    icons.push_back(ItemAmountIconButton::Create(_rewardIconRoot.get()));
    icons.back()->SetSize(iconSize);
  }
  for (size_t i = 0; i < icons.size(); ++i) {
    ItemAmountIconButton& icon = *icons[i];
    icon.onClick.Clear();
    icon.object().active(i < rewards.size());
    if (i >= rewards.size()) continue;
    const RewardInfo& reward = rewards[i];
    if (reward.type == Type::Item) {
      icon.itemIcon->SetItemInfo(reward.typeId);
      icon.amountText->text(fmt::to_string(reward.amount));
    }
    if (reward.type == Type::Gem) icon.SetMagicStone(reward.amount);
    if (reward.type == Type::Exp) icon.SetExp(reward.amount);
    if (reward.type == Type::Money) icon.SetMoney(reward.amount);
    if (reward.type == Type::BattlePassExp) icon.SetBattlePassExp(reward.amount);
    icon.onClick.Add(&icon, [this, reward](auto*) { onClickRewardIcon(reward); });
  }
}

std::vector<AchievementElement::RewardInfo> MergedRewards(const std::vector<AchievementElement::RewardInfo>& rewards) {
  std::vector<AchievementElement::RewardInfo> merged;
  for (auto& reward : rewards) {
    auto same = std::ranges::find_if(
        merged, [&](auto& other) { return other.type == reward.type && other.typeId == reward.typeId; });
    same == merged.end() ? merged.push_back(reward) : void(same->amount += reward.amount);
  }
  return merged;
}

// --- AchievementItemCellView

void AchievementItemCellView::Widgets(Template& t) {
  t(_titleText, "_titleText");
  Parts(t);
  t(_progressRoot, "_progressRoot"), t(_progressText, "_progressText"), t(_progressBar, "_progressBar");
  t(_receiveButton, "_receiveButton");
  t(_lockedRoot, "_lockedRoot"), t(_lockText, "_lockText");
}

void AchievementItemCellView::OnCreated() {
  _receiveButton->button()->clicked.Add(this, [this] { OnClick(); });
}

void AchievementItemCellView::UpdateContent(AchievementInfo achievementInfo) {
  info = std::move(achievementInfo);
  const AchievementElement& element = *info.element;
  _titleText->text(element.name);
  _receiveButton->interactable(info.hasReward());
  SelectBar::Select(_receiveButton.get(), info.hasReward());
  _receiveButton->SetText(info.isComplete()  ? Text::AchievementMenuUI24
                          : info.hasReward() ? Text::AchievementMenuUI23
                                             : Text::AchievementMenuUI30);

  std::string waits;
  for (int32_t no : info.rewardLocked ? element.rewardConditionAchieveIds : std::vector<int32_t>()) {
    auto* before = gr().achievementData.Find(no);
    waits += (waits.empty() ? "" : "\n") + (before ? before->name : "???");
  }
  _lockText->text(waits.empty() ? "" : Say(Text::AchievementMenuUI5, waits));
  _lockedRoot->active(info.rewardLocked);
  UIUtil::Interactable(&object(), !info.rewardLocked);

  UpdateProgress();
  UpdateRewards(element);
  object().GetOrAdd<CanvasGroup>()->alpha(info.isComplete() ? 0.5f : 1);
}

void AchievementItemCellView::UpdateProgress() {
  const AchievementElement& element = *info.element;
  int64_t whole = element.denominatorValue;
  bool shown = whole >= 1 && element.progressDisplayType != AchievementElement::DisplayType::Hide;
  _progressRoot->active(shown);
  if (!shown) return;
  int64_t done = info.isClear() ? whole : AchievementManager::GetProgress(info);
  _progressText->text(fmt::format("{}/{}", done, whole));
  _progressBar->fillAmount(static_cast<float>(static_cast<double>(done) / static_cast<double>(whole)));
}

// --- TowerAchieveProgressIcon

void TowerAchieveProgressIcon::Widgets(Template& t) { t(_image, "_image"), t(_effect, "_effect"); }

void TowerAchieveProgressIcon::SetInfo(bool isClear, bool isClearNow, float delay) {
  if (isClearNow) {
    StartTask(LightUp(delay));
    return;
  }
  Lit(isClear);
  _effect->active(false);
}

void TowerAchieveProgressIcon::Lit(bool on) {
  SpritePackManager::instance()->GetSprite(_image.get(), SpritePackManager::AtlasType::Icon, on ? "Staron" : "Staroff");
}

Task TowerAchieveProgressIcon::LightUp(float delay) {
  co_await Until([] { return IFadeView::instance().isIdle(); });
  Lit(false);
  if (delay > 0) co_await GameSeconds(delay);
  _effect->active(true);
  co_await GameSeconds(0.5f);
  Lit(true);
}

void WaveAchieveRow::SetInfo(const AchievementElement& achievement) {
  name->text(achievement.name);
  icon->SetInfo(AchievementManager::ContainsCleared(achievement.achive_no), false, 0);
}
