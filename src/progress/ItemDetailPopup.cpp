#include "progress/ItemDetailPopup.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

ItemDetailPopup::~ItemDetailPopup() {
  if (window) Destroy(&window->object());
}

void ItemDetailPopup::Show(int32_t itemNo, TaskBlockGroup& page) {
  const ItemElement* item = gr().itemData.Find(itemNo);
  if (!item || page.isBlocking()) return;
  if (!window) window = ItemDetailWindow::CreateAsPanel([busy = busy] { busy->Dispose(); }, layer);
  *busy = page.Block("ItemDetail");
  window->object().active(true);
  window->SetItemInfo(item, 0);
  window->StartTask(window->OpenTask());
}
