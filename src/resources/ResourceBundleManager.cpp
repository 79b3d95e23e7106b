#include "resources/ResourceBundleManager.h"

std::shared_ptr<const Sprite> ResourceBundleHandler::LoadSprite(const std::string&) { return nullptr; }

TaskOf<std::shared_ptr<ResourceBundleHandler>> ResourceBundleManager::LoadUnmanagedResourceBundleStart(std::string) {
  NotBuilt("bundles from the resource server");
  return {};
}
