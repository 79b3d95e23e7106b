/*
 * Shows items in one window that is created on first use and then reused, holding a named block
 * while it is open.
 */
#include "ui/widgets/dialogs/RewardDetail.h"

#include "core/CommonUtilBase.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

RewardDetail::~RewardDetail() {
  if (itemDetailWindow) Destroy(&itemDetailWindow->object());
}

void RewardDetail::Open(TaskBlockGroup& blocks, int32_t itemNo) {
  const ItemElement* item = gr().itemData.Find(itemNo);
  if (blocks.CheckBlock(key) || !item || item->isCoupon()) return;
  if (!itemDetailWindow) {
    // Runs on closing: resetting the node gives up the block, so CheckBlock lets the next tap
    // through.
    itemDetailWindow = ItemDetailWindow::CreateAsPanel([this] { open = {}; }, CanvasManager::Layer::SceneUI);
  }
  open = blocks.Block(key);
  itemDetailWindow->object().active(true);
  itemDetailWindow->SetItemInfo(item);
  CommonUtilBase::StartTask(itemDetailWindow->OpenTask());
}
