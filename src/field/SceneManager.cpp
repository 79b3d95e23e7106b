#include "field/SceneManager.h"

void SceneManager::OnCreated() {
  inst = this;
  netManager = object().Add<NetManager>();
  serverTimeManager = object().Add<ServerTimeManager>();
}
