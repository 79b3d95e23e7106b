#pragma once
#include "core/SingletonBehaviour.h"
#include "engine/Sprites.h"

/// A bundle of assets from the resource server.
class ResourceBundleHandler {
 public:
  std::shared_ptr<const Sprite> LoadSprite(const std::string& name);
};

/// Loads everything that doesn't ship with the client.
class ResourceBundleManager : public SingletonBehaviour<ResourceBundleManager> {
 public:
  /// Outside the caches. Null when it can't be had.
  TaskOf<std::shared_ptr<ResourceBundleHandler>> LoadUnmanagedResourceBundleStart(std::string path);
};
