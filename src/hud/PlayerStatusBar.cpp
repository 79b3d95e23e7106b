#include "hud/PlayerStatusBar.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "hud/StatusEffectIcons.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/DisplayWidgets.h"

void PlayerStatusBar::Widgets(Template& t) {
  t(_bar, "_bar"), t(_expImage, "_expImage"), t(_expRateText, "_expRateText"), t(_hpText, "_hpText");
}

void PlayerStatusBar::Init() { _bar->ShowKeys({}); }

void PlayerStatusBar::RegistEvent() {
  PlayerStatus& status = PlayerController::inst->playerStatus;
  SetStatus(status);
  UpdateHp(status.hp(), status.maxHp());
  status.onUpdateStatus.Add(this, &PlayerStatusBar::UpdateStatus);
  status.onUpdateHP.Add(this, &PlayerStatusBar::UpdateHp);
  _bar->_iconButton->clicked.Add(this, [] { MainMenuExec::CreateUIManager(UIManagerKind::STATUS); });

  GameSystem& game = *GameSystem::inst;
  _bar->_buffIcons->Follow(*game.statusEffectData);
  _bar->ShowKeys(GameSystem::hasPvPvEBattleRoyalKeyItems());
  game.onHasPvPvEBattleRoyalKeyChanged.Add(this, [this](auto& keys) { _bar->ShowKeys(keys); });
  auto [amount, frame] = GameSystem::pvPvEBattleRoyalSubbagAmount();
  SetExpRateText(amount, frame);
  game.onPvPvEBattleRoyalSubbagAmountChanged.Add(this, &PlayerStatusBar::SetExpRateText);
}

void PlayerStatusBar::UnregistEvent() {
  PlayerStatus& status = PlayerController::inst->playerStatus;
  status.onUpdateStatus.Remove(this);
  status.onUpdateHP.Remove(this);
  _bar->_iconButton->clicked.Remove(this);
  GameSystem& game = *GameSystem::inst;
  game.statusEffectData->onAddStatusEffect.Remove(_bar->_buffIcons.get());
  game.statusEffectData->onRemoveStatusEffect.Remove(_bar->_buffIcons.get());
  game.onHasPvPvEBattleRoyalKeyChanged.Remove(this);
  game.onPvPvEBattleRoyalSubbagAmountChanged.Remove(this);
}

void PlayerStatusBar::UpdateHp(int32_t current, int32_t max) {
  int32_t hp = std::max(current, 0);
  float rate = max < 1 ? 0 : Clamp01(static_cast<float>(hp) / static_cast<float>(max));
  StatusBar::ShowHp(*_bar->_hpImage, rate, current < 1, _bar->hpWarning);
  auto* count = _hpText->object().GetOrAdd<TweenNumber>();
  count->format = fmt::format("{{0:N0}} / {}", CommonUtil::GetColoredAmountText(max));
  int32_t before = std::exchange(currentHp, hp);
  TweenNumber::Begin(_hpText->object(), before == 0 ? hp : before, hp, before == 0 ? 0 : 0.5f);
}

void PlayerStatusBar::SetExpRateText(int32_t amount, int32_t frame) {
  _expRateText->object().active(frame > 0 && amount > 0);
  float perItem = gr().constData.dungeonRericItemDexpUpRate() / 100;
  _expRateText->text(
      fmt::format("{} x{:.2f}", GameConstants::dungeonExpPrefix(), perItem * static_cast<float>(amount) + 1));
}

// --- experience

void PlayerStatusBar::UpdateStatus(const PlayerStatus& status, bool isNewSet) {
  int32_t level = status.dungeonLv >= 1 ? status.dungeonLv : status.level;
  SetStatus(status, isNewSet || level < reserveLevel);
}

void PlayerStatusBar::SetStatus(const PlayerStatus& status, bool immediate) {
  PlayerController& player = *PlayerController::inst;
  _bar->_nameText->text(player.playerName);
  StatusBar::ShowWeapon(*_bar->_weaponImage, player.GetEquipWeaponCategory());
  bool inMatch = status.dungeonLv >= 1;
  auto have = static_cast<float>(inMatch ? status.dungeonExp : status.experience);
  auto need = static_cast<float>(inMatch ? status.dungeonNeedExp : status.needExperience);
  reserveLevel = inMatch ? status.dungeonLv : status.level;
  reserveExpRate = need > 0 ? have / need : 0;
  if (immediate) UpdateExpImmediate();
}

void PlayerStatusBar::ShowLevel(int32_t level) {
  currentLevel = level;
  _bar->_lvText->text(std::to_string(level));
}

void PlayerStatusBar::UpdateExpImmediate() {
  ShowLevel(reserveLevel);
  _expImage->fillAmount(reserveExpRate);
}

/// Fills the gauge once for each level that was gained.
void PlayerStatusBar::OnUpdate() {
  float fill = _expImage->fillAmount(), step = Clamp01(frameClock.realDelta * ExpAnimationSpeed);
  if (currentLevel < reserveLevel) {
    if (fill >= 0.99f)
      ShowLevel(currentLevel + 1), fill = 0;
    else
      fill = Lerp(fill, 1.f, step);
  } else {
    fill = std::abs(fill - reserveExpRate) > 0.01f ? Lerp(fill, reserveExpRate, step) : reserveExpRate;
  }
  _expImage->fillAmount(fill);
}
