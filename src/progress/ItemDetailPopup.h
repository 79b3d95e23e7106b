#pragma once
#include "core/TaskBlockGroup.h"
#include "ui/framework/CanvasManager.h"

class ItemDetailWindow;

/// The description of an item that a page's icons open. While it is seen, it holds a key of the page. It goes with its
/// owner.
class ItemDetailPopup {
 public:
  explicit ItemDetailPopup(CanvasManager::Layer layer = CanvasManager::Layer::SceneUI) : layer(layer) {}
  ~ItemDetailPopup();
  /// Nothing for an item that there isn't, or while the page is busy.
  void Show(int32_t itemNo, TaskBlockGroup& page);

 private:
  CanvasManager::Layer layer;
  Ref<ItemDetailWindow> window;
  std::shared_ptr<TaskBlockGroup::TaskBlockNode> busy = std::make_shared<TaskBlockGroup::TaskBlockNode>();
};
