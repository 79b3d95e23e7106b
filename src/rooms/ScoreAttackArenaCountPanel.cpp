#include "rooms/ScoreAttackArenaCountPanel.h"

#include "api/OwnCharacter.h"
#include "field/FieldPlayerController.h"
#include "field/MobManager.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "rooms/ScoreAttackArenaController.h"
#include "ui/framework/UIUtil.h"

void ScoreAttackArenaCountPanel::Widgets(Template& t) {
  t(_timer, "_timer"), t(_score, "_score"), t(_bonuScore, "_bonuScore"), t(_wave, "_wave"), t(_target, "_target");
  t(_exitButton, "_exitButton");
}

ScoreAttackArenaCountPanel* ScoreAttackArenaCountPanel::Create(ScoreAttackArenaController* controller) {
  auto* panel = UIUtil::CreateUI<ScoreAttackArenaCountPanel>(resourcePath);
  panel->controller = controller;
  panel->_exitButton->clicked.Add(controller, [controller] { controller->OnExitButtonClick(); });
  panel->_bonuScore->object().active(false);
  return panel;
}

void ScoreAttackArenaCountPanel::OnUpdate() {
  if (!controller || !controller->lastInfoResponse() || !IsOnline()) return;
  auto& info = *controller->lastInfoResponse();
  ShowTime(info);
  bool isNewWave = std::exchange(waveValue, info.now_wave_no) != info.now_wave_no;
  if (isNewWave) _wave->text->text(fmt::format("{} / {}", info.now_wave_no, controller->maxWave()));
  ShowScore(info, isNewWave);
  ShowTargets(info.now_wave_no, isNewWave);
}

void ScoreAttackArenaCountPanel::ShowTime(const ScoreAttackArenaGetInfoResponsePacket& info) {
  using FieldState = ScoreAttackArenaFieldState;
  float left = std::max(controller->GetCountTimeRaw(), 0.f);
  if (info.field_state < FieldState::Started) left = static_cast<float>(controller->duration());
  if (info.field_state == FieldState::Ended) left = 0;
  _timer->text(info.field_state > FieldState::Ended ? "--:--.---" : controller->GetCountTimeText(left));
  Blink(info.field_state == FieldState::Started && left < 60);
}

void ScoreAttackArenaCountPanel::Blink(bool blinks) {
  if (std::exchange(timeBlinking, blinks) == blinks) return;
  _timer->color(blinks ? colors::red : colors::white);
  if (blinks) {
    TweenAlpha::Begin(_timer->object(), 1, 0.4f, 0.5f)->style = Tween::Style::PingPong;
  } else if (auto* blink = _timer->object().Get<TweenAlpha>()) {
    blink->Reset();
    blink->enabled(false);
  }
}

void ScoreAttackArenaCountPanel::ShowScore(const ScoreAttackArenaGetInfoResponsePacket& info, bool isNewWave) {
  int64_t total = controller->totalScore();
  if (total == scoreValue) return;
  auto* count = _score->text->object().GetOrAdd<TweenNumber>();
  count->format = "{0:N0}";
  count->enabled(false);
  if (total == 0) {
    _score->text->text("0");
  } else {
    count->from = static_cast<double>(std::max<int64_t>(scoreValue, 0));
    count->to = static_cast<double>(total);
    count->Start(0.2f);
  }
  scoreValue = total;
  if (!isNewWave) return;
  auto ended = std::ranges::find(info.wave_score_list, info.now_wave_no - 1, &ScoreAttackArenaWaveScoreData::wave_no);
  if (ended == info.wave_score_list.end() || ended->wave_score_bonus <= 0) return;
  _bonuScore->text("BONUS\n" + UIUtil::SetColorTag(UIUtil::ColorTag::up, Format("+{0:N0}", ended->wave_score_bonus)));
  _bonuScore->object().active(true);
  UIUtil::PlayTween(&_bonuScore->object());
}

void ScoreAttackArenaCountPanel::ShowTargets(int32_t wave, bool isNewWave) {
  int32_t left = NetManager::inst->GetCharaInfoRequestCount(NetManager::CharaInfoPlayerType::Mob);
  for (auto& monster : SceneManager::mobManager->spownMonsterList()) left += monster && !monster->isDead;
  if (std::exchange(targetValue, left) == left && !isNewWave) return;
  auto all = controller->mobCountTable().find(wave);
  bool known = all != controller->mobCountTable().end() && all->second > 0;
  _target->text->text(known ? fmt::format("{} / {}", left, all->second) : "");
}

SceneObject* ScoreAttackArenaCountPanel::GetTutorialFocusObject(FocusObjectType type) {
  return type == FocusObjectType::MainUI_Timer ? _timer->object().parent() : nullptr;
}
