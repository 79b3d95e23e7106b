#include "app/GameSystem.h"

#include "field/SceneManager.h"
#include "social/FriendDatas.h"

GameSystem::GameSystem() : friendDatas(std::make_unique<FriendDatas>()) {}
GameSystem::~GameSystem() = default;

void GameSystem::OnCreated() {
  object().SurviveScenes();
  inst = this;
  base_inst = this;
  SceneObject::Create("SceneManager", &object())->Add<SceneManager>();
}

void GameSystem::Reset() { maintenanceScheduleManager.Reset(); }
