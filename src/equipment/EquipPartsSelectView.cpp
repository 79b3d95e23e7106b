/*
 * Drives the icons for the parts of the character and finds them again by part or by tutorial
 * target. OnCreated gives each icon its part by position, and both the empty picture in Set and
 * the search in GetEquipIcon depend on that. A click on the inner item icon is passed on through
 * onClick, with the part's icon as the argument, so a listener can read its part and shape.
 */
#include "equipment/EquipPartsSelectView.h"

#include "core/Collections.h"
#include "engine/Parts.h"
#include "items/ItemCellDispData.h"
#include "items/screens/ItemDescriptionView.h"

void EquipmentPartItemIcon::Widgets(Template& t) {
  t.optional(_icon, "icon"), t.optional(effectObj, "effectObj"), t.optional(glowBar, "glowBar");
  t.optional(lineEffectObj, "lineEffectObj"), t.optional(lockIcon, "lockIcon");
  t.optional(charmPartsText, "charmPartsText");
}

void EquipmentPartItemIcon::OnCreated() {
  // A missing _icon is the sign that no layout was bound, and the parts are then built here.
  if (!_icon) BuildParts("UGUI/EquipSet/EquipmentPartItemIcon", *this);
}

// Shows the item, or the empty picture for this part, so parts must be set beforehand. An item
// without an element is treated as missing, and only then does missingShape become itemSubKind.
// The glow and the lock are opposites: exactly one of them is wanted for a given usable.
void EquipmentPartItemIcon::Set(const InventoryListResponsePacket::Bag* item, ItemElement::NewItemSubKind missingShape,
                                bool usable) {
  auto click = [this](ItemDetailsIcon*) { onClick(this); };
  auto* element = item ? item->itemElement() : nullptr;
  itemSubKind = element ? element->itemSubKindType() : missingShape;
  element ? _icon->Set(ItemCellDispData(*item), click) : _icon->SetNoneEquipPartsIcon(parts, click);
  if (glowBar) glowBar->active(usable);
  if (lockIcon) lockIcon->object().active(!usable);
  // The mark tells which shape belongs in an empty slot and goes away once an item fills it.
  if (charmPartsText) charmPartsText->text(element ? "" : std::string(ItemUtil::GetCharmMark(missingShape)));
}

void EquipmentPartItemIcon::ShowLine(bool on) {
  if (lineEffectObj) lineEffectObj->active(on);
}

void EquipmentPartItemIcon::PlayEffect() {
  // The effect is optional in the template; when it is bound, it is switched on first and its
  // alpha is animated after that.
  if (!effectObj) return;
  effectObj->active(true);
  TweenAlpha::Begin(*effectObj, 1, 0, 0.8f);
}

void EquipPartsSelectView::Widgets(Template& t) {
  t.list(equipIcons, "equipIcons");
  t(infoButton, "infoButton"), t(statusPanel, "statusPanel"), t(charmDetailPanel, "charmDetailPanel");
  t(equipPanel, "equipPanel"), t(charmPanel, "charmPanel"), t(moreInformationViewRoot, "moreInformationViewRoot");
  t(itemDescription, "itemDescription"), t(totalStatusView, "totalStatusView"), t(charmSetView, "charmSetView");
  t(removeEquipmentButton, "removeEquipmentButton"), t(autoEquipmentButton, "autoEquipmentButton");
  t(equipmentButton, "equipmentButton"), t(equipTab, "equipTab"), t(charmTab, "charmTab");
  t(moreInformationCloseButton, "moreInformationCloseButton"), t.optional(charmLockIcon, "charmLockIcon");
  t(equipAttributesView, "equipAttributesView"), t(randomStatusComparisonView, "randomStatusComparisonView");
}

void EquipPartsSelectView::OnCreated() {
  // Only the index links an icon to its part, so the icons in the template must be listed in the
  // order of equipPartsSort, which also gives the array its size.
  for (size_t i = 0; i < equipIcons.size(); ++i) equipIcons[i]->parts = EquipSetManager::equipPartsSort[i];
}

// Compares the part stored in each icon, so it finds the right one only after OnCreated has handed
// the parts out.
EquipmentPartItemIcon* EquipPartsSelectView::GetEquipIcon(EquipParts parts) const {
  return FindIn(equipIcons, parts, [](auto& icon) { return icon->parts; });
}

SceneObject* EquipPartsSelectView::GetTutorialFocusObject(FocusObjectType type) {
  using enum FocusObjectType;
  // Built once, on first use. Soul armour, rings, amulets and the charms after the first are plain
  // numbered accessories: Equip_Slot_Ring1 leads to ACCESSARY2 and Equip_Slot_Charm2 to
  // ACCESSARY7.
  static const std::map<FocusObjectType, EquipParts> slots{{Equip_Slot_Weapon, EquipParts::RIGHT},
                                                           {Equip_Slot_Head, EquipParts::HEAD},
                                                           {Equip_Slot_Top, EquipParts::TOP},
                                                           {Equip_Slot_Bottom, EquipParts::UNDER},
                                                           {Equip_Slot_SoulArmor, EquipParts::ACCESSARY1},
                                                           {Equip_Slot_Ring1, EquipParts::ACCESSARY2},
                                                           {Equip_Slot_Ring2, EquipParts::ACCESSARY3},
                                                           {Equip_Slot_Amulet1, EquipParts::ACCESSARY4},
                                                           {Equip_Slot_Amulet2, EquipParts::ACCESSARY5},
                                                           {Equip_Slot_Charm1, EquipParts::CHARM_MAIN},
                                                           {Equip_Slot_Charm2, EquipParts::ACCESSARY7},
                                                           {Equip_Slot_Charm3, EquipParts::ACCESSARY8},
                                                           {Equip_Slot_Charm4, EquipParts::ACCESSARY9},
                                                           {Equip_Slot_Charm5, EquipParts::ACCESSARY10}};
  // These three targets are buttons, not slots, so they are answered before the map is searched.
  if (type == Equip_Recommend) return &autoEquipmentButton->object();
  if (type == Equip_EquipTab) return &equipTab->object();
  if (type == Equip_CharmTab) return &charmTab->object();
  auto slot = slots.find(type);
  // A type found in neither group gives null. For a slot the icon is dereferenced, so a part named
  // in the map must also be in equipPartsSort.
  return slot == slots.end() ? nullptr : &GetEquipIcon(slot->second)->object();
}
