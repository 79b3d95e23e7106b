#include "hud/HomeStatusBar.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/LevelsData.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/RankInfo.h"

void HomeStatusBar::Widgets(Template& t) {
  t(_iconButton, "_iconButton"), t(_expButton, "_expButton"), t(_expImage, "_expImage"), t(_rankInfo, "_rankInfo");
  t(_lvTitleText, "_lvTitleText"), t(_lvValueText, "_lvValueText"), t(_nameText, "_nameText");
  t(_inspectionTitleText, "_inspectionTitleText"), t(_inspectionValueText, "_inspectionValueText");
}

void HomeStatusBar::Init() {
  _inspectionTitleText->text(Say(Text::Common_CombatPowerLabel) + ": ");
  _lvTitleText->text(GameConstants::playerLvPrefix() + ": ");
}

void HomeStatusBar::RegistEvent() {
  PlayerStatus& status = PlayerController::inst->playerStatus;
  SetStatus(status);
  status.onUpdateStatus.Add(
      this, [this](const PlayerStatus& now, bool isNewSet) { SetStatus(now, isNewSet || now.level < reserveLevel); });
  _iconButton->clicked.Add(this, [] { MainMenuExec::CreateUIManager(UIManagerKind::STATUS); });
}

void HomeStatusBar::UnregistEvent() {
  PlayerController::inst->playerStatus.onUpdateStatus.Remove(this);
  _iconButton->clicked.Remove(this);
}

void HomeStatusBar::SetStatus(const PlayerStatus& status, bool immediate) {
  _nameText->text(PlayerController::inst->playerName);
  _inspectionValueText->text(CommonUtil::GetColoredAmountText(status.Inspection()));
  _rankInfo->SetInfo(status.pvpve_rank_info);
  reserveLevel = status.level;
  auto need = static_cast<float>(status.needExperience);
  reserveExpRate = need > 0 ? Clamp01(static_cast<float>(status.experience) / need) : 0;
  InitExpButton(status);

  if (immediate) {
    ShowLevel();
    FillExp(reserveExpRate, reserveExpRate);
    return;
  }
  float shown = _expImage->rect().anchorMax().x;
  if (reserveLevel == currentLevel) return void(FillExp(shown, reserveExpRate));
  FillExp(shown, 1).finished.Add(this, [this] {  // full once, then on from nothing
    ShowLevel();
    FillExp(0, reserveExpRate);
  });
}

void HomeStatusBar::ShowLevel() {
  currentLevel = reserveLevel;
  _lvValueText->text(std::to_string(currentLevel));
}

TweenRectTransformAnchors& HomeStatusBar::FillExp(float from, float to) {
  auto* tween = _expImage->object().GetOrAdd<TweenRectTransformAnchors>();
  tween->finished.Remove(this);
  tween->fromMax = {from, 1}, tween->toMax = {to, 1};
  tween->Start(from == to ? 0 : 0.5f);
  return *tween;
}

void HomeStatusBar::InitExpButton(const PlayerStatus& status) {
  bool isMost = status.level >= gr().levelsData.maxLv();
  _expButton->Init(
      isMost ? "MAX"
             : Format("{0} {1:N0} / {2:N0}", GameConstants::expPrefix(), status.experience, status.needExperience));
}
