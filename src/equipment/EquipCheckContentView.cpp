/*
 * Fetches the list of worn equipment, builds a bar for each part in equipPartsSort and describes
 * the item on the selected part. The code reads item ids by part from the response, and ItemOn
 * turns them into items through the shortcut manager's list, for the bars as well as the
 * description. Clicking a bar leads back to OnPartsBar, which keeps selectParts and the highlight
 * in step.
 */
#include "equipment/EquipCheckContentView.h"

#include "api/Equipment.h"
#include "core/Collections.h"
#include "core/Connecting.h"
#include "equipment/EquipSetManager.h"
#include "items/screens/ItemDescriptionView.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIUtil.h"

void EquipCheckContentView::Widgets(Template& t) {
  t(partsScrollRect, "partsScrollRect"), t(descriptionText, "descriptionText");
}

EquipCheckContentViewController* EquipCheckContentViewController::Create() {
  auto* view = UIUtil::CreateUI<EquipCheckContentView>(EquipCheckContentView::templatePath);
  return view->object().GetOrAdd<EquipCheckContentViewController>();
}

Task EquipCheckContentViewController::UpdateContentInternal() {
  // A call that arrives while an update waits for the server is dropped, not queued; busy and
  // overlay last until the coroutine ends.
  if (taskBlockGroup.isBlocking()) co_return;
  auto busy = taskBlockGroup.Block("UpdateContentInternal");
  Connecting overlay;
  equipListRes = co_await CommonApi::GetEquipInfoListStart();
  if (!equipListRes) co_return;
  contentView()->descriptionText->Init();
  CreatePartsBarList();
  // Needs the bars from the line above, since OnPartsBar dereferences entries of partsBarDic.
  OnPartsBar(EquipParts::RIGHT);
}

void EquipCheckContentViewController::CreatePartsBarList() {
  for (EquipParts part : EquipSetManager::equipPartsSort) {
    auto& bar = partsBarDic[part];
    // On a later update the bar is already there and only gets new data.
    if (!bar) bar = EquipPartsBar::Create(&contentView()->partsScrollRect->content->object());
    bar->SetDispData(EquipPartsBar::DispData::Of(part, ItemOn(part)), [this, part] { OnPartsBar(part); });
  }
}

const InventoryListResponsePacket::Bag* EquipCheckContentViewController::ItemOn(EquipParts part) const {
  using Bag = InventoryListResponsePacket::Bag;
  int64_t uid = equipListRes->inEquipItemList[part];
  if (!uid || !ShortCutManager::m_inst || !ShortCutManager::m_inst->equipItemList) return nullptr;
  auto& items = *ShortCutManager::m_inst->equipItemList;
  return FindIn(items, uid, &Bag::itemUniqueNo);
}

void EquipCheckContentViewController::OnPartsBar(EquipParts part) {
  // The old bar goes dark first, so choosing the same part again leaves it lit.
  partsBarDic[selectParts]->SetHighlight(false);
  partsBarDic[selectParts = part]->SetHighlight(true);
  auto* item = ItemOn(part);
  auto& description = *contentView()->descriptionText;
  // A non-null item also proves that equipItemList exists, which the set count below dereferences.
  if (!item || !item->itemElement()) return description.SetNone();
  description.SetData(
      *item, ItemDescriptionView::GetEquipSetCount(item->itemElement()->itemSetId, equipListRes->inEquipItemList,
                                                   *ShortCutManager::m_inst->equipItemList));
}
