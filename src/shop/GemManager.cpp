#include "shop/GemManager.h"

TaskOf<bool> GemManager::Update() {
  NotBuilt("the number of gems");
  co_return false;
}
