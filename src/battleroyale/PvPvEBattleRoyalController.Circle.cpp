#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/TutorialDungeonGuideManager.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "hud/TweenMessageManager.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIManager.h"

namespace {

void Show(const Ref<SceneObject>& object, bool visible) {
  if (object && object->activeSelf() != visible) object->active(visible);
}

}  // namespace

void PvPvEBattleRoyalController::OnUpdateDamageArea(const PvPvEBattleRoyalCircleDataResponsePacket& packet) {
  auto& circle = packet.circle_data;
  auto& waves = battleRoyalFieldElement->waveInfos;
  if (circle.contraction_count < 1) return;
  circleFrom = circle.contraction_start_center_pos;
  circleTo = circle.contraction_end_center_pos;
  auto wave = std::min(static_cast<size_t>(circle.contraction_count), waves.size()) - 1;
  safeCircleWaveIndex = static_cast<int32_t>(wave);
  waveInfo = waves[wave];
  safeCircleRadiusFrom =
      wave == 0 ? battleRoyalFieldElement->startSafeCircleRadius : waves[wave - 1].safeCircleEndRadius;
}

bool PvPvEBattleRoyalController::IsInSafeArea(Vector3 position) const {
  return (position - circleNow).squaredLength() < safeCircleRadiusNow * safeCircleRadiusNow;
}

void PvPvEBattleRoyalController::UpdateDamageArea() {
  float left = GetCountTimeRaw();
  auto start = static_cast<float>(waveInfo.startSec), end = static_cast<float>(waveInfo.endSec);
  bool hasCircle = !isSoloDungeon() || IsMode(Element::Type::Tutorial);
  bool shown = hasCircle && (state == PvState::Playing || state == PvState::Finish) &&
               (safeCircleWaveIndex >= 1 || left <= start);
  Show(circleObject, shown);
  if (!shown) return Show(safeCircleOutEffectPanel, false);

  float progress = start == end ? 0 : Clamp01((left - start) / (end - start));
  auto radiusFrom = static_cast<float>(safeCircleRadiusFrom), radiusTo = static_cast<float>(safeCircleRadiusTo());
  circleNow = circleFrom + (circleTo - circleFrom) * progress;
  safeCircleRadiusNow = radiusFrom + (radiusTo - radiusFrom) * progress;
  if (circleObject) {
    circleObject->position(circleNow);
    circleObject->localScale({safeCircleRadiusNow, 1, safeCircleRadiusNow});
  }
  if (auto* camera = PlayerController::inst ? PlayerController::inst->playerCamera.get() : nullptr) {
    Show(safeCircleOutEffectPanel, camera->targetTransform() && !IsInSafeArea(camera->targetTransform()->position()));
  }
  bool begins = progress > 0 && progress < 1 && prevCircleProgress01 <= 0 && radiusFrom != radiusTo;
  prevCircleProgress01 = progress;
  if (!begins) return;
  SceneManager::tweenMessageManager->AddSafeCircleMessageQueue();
  UISoundManager::PlaySound(UISoundManager::SoundType::DamageAreaMove);
  if (UIManager::inst->mainUI) UIManager::inst->mainUI->OnSafeCircleMove(circleTo, safeCircleRadiusTo());
  TutorialDungeonGuideManager::AddEvent(TutorialDungeonGuideManager::Type::Circle);
}
