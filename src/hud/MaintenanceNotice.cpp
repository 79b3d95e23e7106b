#include "hud/MaintenanceNotice.h"

#include "app/GameSystem.h"
#include "core/wordings/hud.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"

void MaintenanceNotice::RegistEvent() {
  auto& schedule = GameSystem::inst->maintenanceScheduleManager;
  OnUpdate(schedule.maintenanceType(), schedule.startDate());
  schedule.onUpdate.Add(this, [this](MaintenanceType type, DateTime start) { OnUpdate(type, start); });
}

void MaintenanceNotice::UnregistEvent() { GameSystem::inst->maintenanceScheduleManager.onUpdate.Remove(this); }

void MaintenanceNotice::OnUpdate(MaintenanceType type, DateTime startTime) {
  window->active(false);
  dispStartTime = {};
  if (type == MaintenanceType::None) return;
  dispStartTime = startTime - std::chrono::hours(1);
  auto key = [&] {
    switch (type) {
      case MaintenanceType::ReBoot:
        return Text::MaintenannceNoticeUI2;
      case MaintenanceType::Extraordinary:
        return Text::MaintenannceNoticeUI3;
      case MaintenanceType::Emergency:
        return Text::MaintenannceNoticeUI4;
      default:
        return Text::MaintenannceNoticeUI1;
    }
  }();
  text->text(Say(key, startTime));
  textWidth = text->preferredSize(text->text()).x;
  Begin();
}

void MaintenanceNotice::Begin() {
  RectTransform& rect = text->rect();
  rect.anchoredPosition({object().rect()->width(), rect.anchoredPosition().y});
}

void MaintenanceNotice::OnUpdate() {
  if (!dispStartTime || SceneManager::serverTimeManager->EmulationTime() <= *dispStartTime) return;
  window->active(true);
  RectTransform& rect = text->rect();
  rect.anchoredPosition(rect.anchoredPosition() - Vector2{moveSpeed * frameClock.realDelta, 0});
  if (rect.anchoredPosition().x + textWidth < 0) Begin();
}
