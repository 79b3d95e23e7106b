#include "progress/BundleImage.h"

#include "resources/ResourceBundleManager.h"

TaskOf<std::shared_ptr<const Image>> LoadBundleImage(std::string path) {
  if (path.empty()) co_return nullptr;
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
      std::move(path), true, ResourceBundleManager::CacheLifeTime::Transient);
  auto picture = loaded.asset.As<SceneObject>();
  if (!picture) co_return nullptr;
  co_return std::shared_ptr<const Image>(picture, picture->Get<Image>());
}

Task ShowBundleImage(std::string path, Ref<Image> target) {
  auto image = co_await LoadBundleImage(std::move(path));
  if (!image || !target) co_return;
  target->sprite(std::shared_ptr<const Sprite>(image, image->sprite()));
  target->preserveAspect(image->preserveAspect());
  target->enabled(true);
}
