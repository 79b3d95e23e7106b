#include "app/GameSystem.h"

#include "field/SceneManager.h"

void GameSystem::OnCreated() {
  object().SurviveScenes();
  inst = this;
  base_inst = this;
  SceneObject::Create("SceneManager", &object())->Add<SceneManager>();
}

void GameSystem::Reset() { maintenanceScheduleManager.Reset(); }
