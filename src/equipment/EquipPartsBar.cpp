/*
 * Turns a part of the character and the item on it into a row with a name, an icon, an effect text
 * and a running countdown. The two DispData::Of overloads gather what to show, both through
 * SetItem, and SetDispData writes it into the widgets. From then on OnUpdate lowers the remaining
 * time and rewrites its text. Several widgets are optional in the template, so they are tested
 * before use.
 */
#include "equipment/EquipPartsBar.h"

#include "avatar/AvatarUtil.h"
#include "core/wordings/equipment.h"
#include "core/wordings/items.h"
#include "data/tables/MotionData.h"
#include "equipment/EquipEnumConverter.h"
#include "items/screens/ItemCell.h"
#include "ui/framework/UIUtil.h"

// Differs from ItemCell only in the layout it names.
class MySetItemCell : public ItemCell {
 protected:
  const char* resource() const override { return "UGUI/MySet/MySetItemCell"; }
};

void EquipPartsBar::Widgets(Template& t) {
  t(partsNameText, "partsNameText"), t.optional(effectText, "effectText");
  t.optional(remainingTimeText, "remainingTimeText"), t.optional(disableImage, "disableImage");
  t.optional(keyIcon, "keyIcon"), t(itemCell, "itemCell");
}

EquipPartsBar* EquipPartsBar::Create(SceneObject* parent) {
  return UIUtil::CreateUI<EquipPartsBar>(templatePath, parent);
}

// --- what a row shows

static void SetItem(EquipPartsBar::DispData& data, const InventoryListResponsePacket::Bag* item,
                    EquipPartsBar::AccessaryKind kind, TextKey none) {
  using enum EquipPartsBar::AccessaryKind;
  // A closed slot wins over the item: even if one is passed, only the key icon and the reason are
  // set, and itemElement stays null.
  if (kind != Open) {
    // A closed kind that is not named here gets the last text.
    auto key = kind == Close_ExtendedBook    ? Text::EquipMainUI23
               : kind == Close_FullJoinBonus ? Text::EquipMainUI26
                                             : Text::EquipMainUI53;
    data.isDispKeyIcon = true;
    data.effectText = UIUtil::SetColorTag(UIUtil::ColorTag::highlight, Say(key));
  } else if (item && item->itemElement()) {
    data.itemElement = item->itemElement();
    data.itemCellDispData.Initialize(*item, nullptr);
  } else {
    // The name field carries the text for an empty slot, while the icon path set by the caller
    // stays.
    data.itemCellDispData.name = Say(none);
  }
}

EquipPartsBar::DispData EquipPartsBar::DispData::Of(EquipParts part, const InventoryListResponsePacket::Bag* item,
                                                    AccessaryKind kind, int64_t buffRemainTime) {
  DispData data;
  if (auto site = EquipEnumConverter::EquipPartsToEquipSite(part)) data.partsNameText = ItemUtil::NameOfEquip(*site);
  data.itemCellDispData.iconPath = ItemDetailsIcon::DefaultIcon(part);
  // An item whose unique number is zero or less counts as an empty part.
  SetItem(data, item && item->itemUniqueNo > 0 ? item : nullptr, kind, Text::EquipMainUI9);
  // Must follow SetItem, which sets itemElement only for an open slot whose item has an element;
  // otherwise the countdown stays at 0.
  if (data.itemElement) data.remainingTime = static_cast<float>(buffRemainTime);
  return data;
}

EquipPartsBar::DispData EquipPartsBar::DispData::Of(AvatarParts part, const InventoryListResponsePacket::Bag* item,
                                                    const WeaponCategoryElement* weapon, AccessaryKind kind) {
  DispData data;
  data.partsNameText = AvatarUtil::NameOfPart(part);
  // The weapon matters only for RIGHT: its category icon is used when there is one, and a fixed
  // icon when it is null.
  data.itemCellDispData.iconPath = part == AvatarParts::TOP     ? "BrownShirt"
                                   : part != AvatarParts::RIGHT ? "BrownHat"
                                   : weapon                     ? weapon->iconName
                                                                : "Loot_111_glowes";
  SetItem(data, item, kind, Text::AvatarChangeUI15);
  return data;
}

// --- the row

void EquipPartsBar::SetDispData(const DispData& data, Function<void()> buttonAction) {
  partsNameText->text(data.partsNameText);
  if (disableImage) disableImage->object().active(data.isDisable);
  if (keyIcon) keyIcon->object().active(data.isDispKeyIcon);
  if (effectText) effectText->text(data.effectText);
  // The action is captured by value because clicks come after this call has returned; the clicked
  // cell is not passed on to it.
  itemCell->SetInfo(data.itemCellDispData, [buttonAction](ItemCell*) { buttonAction(); });
  itemBuffRemainingTime = data.remainingTime;
  if (remainingTimeText) remainingTimeText->text(GetItemSpecialBuffRemainingTime(itemBuffRemainingTime));
}

void EquipPartsBar::SetHighlight(bool on) {
  if (itemCell->activeBG()) itemCell->activeBG()->object().active(on);
}

void EquipPartsBar::OnUpdate() {
  // Once the time is at 0 nothing is rewritten, as the step that reached 0 has already cleared the
  // text.
  if (itemBuffRemainingTime <= 0 || !remainingTimeText) return;
  itemBuffRemainingTime = std::max(0.f, itemBuffRemainingTime - frameClock.realDelta);
  remainingTimeText->text(GetItemSpecialBuffRemainingTime(itemBuffRemainingTime));
}

std::string EquipPartsBar::GetItemSpecialBuffRemainingTime(float time) {
  if (time <= 0) return {};
  int seconds = static_cast<int>(time);
  return fmt::format("<color=red>{} {}:{}:{}</color>", Say(Text::TechBattleMapUI7), seconds / 3600 % 24,
                     seconds / 60 % 60, seconds % 60);
}

void EquipPartsListView::Widgets(Template& t) { t(mySetButton, "mySetButton"), t(partsScrollRect, "partsScrollRect"); }
