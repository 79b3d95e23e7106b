/*
 * Shows what each member of a waiting team will fight with, and lists the attributes of that
 * equipment. A panel asks the server once for the member's worn gear and stored sets, keeps the
 * answer, and from then on redraws weapon and skills from it whenever another set is named. Clicks
 * on skills and attributes go to the callbacks given to Init, while the attribute list opens its
 * explanations itself.
 */
#include "battleroyale/PvPvEBattleRoyalPreparationViews.h"

#include "api/Exchange.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillItemData.h"
#include "hud/StatusBar.h"
#include "items/ItemUtil.h"
#include "items/screens/ItemDescriptionCells.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/DetailDialogs.h"
#include "ui/widgets/items/ItemAmountIcon.h"
#include "ui/widgets/items/ItemIconImage.h"

using EquipView = PvPvEBattleRoyalPreparationEquipView;
using AttributeList = PvPvEBattleRoyalPreparationAttributeListView;

void EquipView::Widgets(Template& t) {
  t(weaponTypeIcon, "weaponTypeIcon"), t(skillLabelText, "skillLabelText");
  t.list(skillIcon, "skillIcon", 3);
  t(attributeButton, "attributeButton");
  t(inPreparationObj, "inPreparationObj"), t(inPreparationMessage, "inPreparationMessage");
  t(readyObj, "readyObj"), t(readyMessage, "readyMessage");
}

EquipView* EquipView::CreateUI(SceneObject* parent) { return UIUtil::CreateUI<EquipView>(path, parent); }

void EquipView::Init(int32_t characterNo, Function<void(const SkillItemElement&)> onSkillIconClicked,
                     Function<void(const std::vector<int32_t>&)> onAttributeButtonClicked) {
  this->onSkillIconClicked = std::move(onSkillIconClicked);
  // The list is read at the moment of the click, so it is the one SetAttributeUI stored last.
  attributeButton->clicked.Add(this, [this, clicked = std::move(onAttributeButtonClicked)] { clicked(attributes); });
  inPreparationMessage->text(Say(Text::DPreparationUI10));
  readyMessage->text(Say(Text::DPreparationUI11));
  skillLabelText->text(Say(Text::DPreparationUI8));
  StartTask(LoadSets(characterNo));
}

// Several panels may be asking at once, so an answer is taken only if it carries this member's
// number. After a failure mySetData stays null, and the weapon and skills are left as they were.
Task EquipView::LoadSets(int32_t characterNo) {
  auto answer = co_await Exchange<PvPvEBattleRoyalGetEquipAndSkillInfoResponsePacket>(
      PvPvEBattleRoyalGetEquipAndSkillInfoRequestPacket{characterNo},
      [=](auto& info) { return info.info_list.character_no == characterNo; });
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return;
  mySetData = answer;
  // Needs mySetData to be set first; the empty argument means the gear being worn.
  SetEquipUI({});
  SetSkillUI({});
  SetAttributeUI(mySetData->info_list.current_item_attribute_id_array);
}

void EquipView::SetAttributeUI(std::vector<int32_t> ids) {
  attributes = std::move(ids);
  attributeButton->object().active(!attributes.empty());
}

// A value outside the known range changes nothing. Unprepared shows neither of the two signs.
void EquipView::SetStatus(PvPvEBattleRoyalPreparationStatus status) {
  if (status < PvPvEBattleRoyalPreparationStatus_Unprepared || status > PvPvEBattleRoyalPreparationStatus_prepared) {
    return;
  }
  inPreparationObj->active(status == PvPvEBattleRoyalPreparationStatus_Preparing);
  readyObj->active(status == PvPvEBattleRoyalPreparationStatus_prepared);
}

// A missing index becomes -1 and, as size_t, a huge number, so one comparison catches missing,
// negative and too large alike. With two stored sets, 1 gives the second, while 2 or no index
// gives the worn gear. The result points into mySetData and is null until that has arrived.
const PvPvEBattleRoyalEquipAndSkillInfo* EquipView::Chosen(std::optional<int32_t> setIndex) const {
  if (!mySetData) return nullptr;
  auto& sets = mySetData->info_list.mysets;
  auto index = static_cast<size_t>(setIndex.value_or(-1));
  return index < sets.size() ? &sets[index] : &mySetData->info_list.current;
}

void EquipView::SetEquipUI(std::optional<int32_t> setIndex) {
  auto* chosen = Chosen(setIndex);
  if (!chosen) return;
  // WEAPON1 is 3, so a set that names fewer than four items has no weapon to show.
  constexpr auto weapon = static_cast<size_t>(EquipParts::WEAPON1);
  const ItemElement* item = weapon < chosen->equips.size() ? gr().itemData.Find(chosen->equips[weapon]) : nullptr;
  weaponTypeIcon->enabled(item != nullptr);
  if (!item) return;
  if (auto icon = ItemTypeIconName::GetKindIcon(*item)) return weaponTypeIcon->sprite(icon);
  // The second choice is the picture of the weapon's category, with number 0 when it has none.
  auto* category = ItemUtil::GetWeaponCategoryElement_Item(item->itemNo);  // not every kind has a picture
  StatusBar::ShowWeapon(*weaponTypeIcon, category ? category->weaponCategoryNo : 0);
}

void EquipView::SetSkillUI(std::optional<int32_t> setIndex) {
  auto* chosen = Chosen(setIndex);
  if (!chosen) return;
  for (size_t slot = 0; slot < skillIcon.size(); ++slot) {
    ItemAmountIconButton& icon = *skillIcon[slot];
    // Without this each change of set would add another handler, and one click would report the
    // earlier skills too.
    icon.onClick.Remove(this);
    // A list that is too short and a number of 0 or less both end as an empty slot.
    int32_t number = slot < chosen->shortcut_ids.size() ? chosen->shortcut_ids[slot] : 0;
    if (const SkillItemElement* skill = number > 0 ? gr().skillItemData.Find(number) : nullptr) {
      icon.itemIcon->SetSkillIcon(*skill);
      icon.onClick.Add(this, [this, skill](auto*) { onSkillIconClicked(*skill); });
    } else {
      icon.itemIcon->SetNoneSkillIcon();
    }
  }
}

// --- attributes

void AttributeList::Widgets(Template& t) {
  t(titleText, "titleText"), t(touchArea, "touchArea");
  t(attributeCellTemplate, "attributeCellTemplate"), t(closeButton, "closeButton", Cancel);
}

void AttributeList::OnCreated() {
  // Without a close button nothing is hooked up and the object is not hidden.
  if (!closeButton) return;
  object().active(false);
  touchArea->clicked.Add(this, [this] { ShowDescriptions(); });
  // Closing only puts the list to sleep with a fade; Open wakes the same object again.
  closeButton->clicked.Add(this, [this] { StartTask(UIUtil::Sleep(&object(), UIUtil::DefaultFadeSec)); });
}

// At least one row is made, so that an empty list can say there is none: no ids give one row, four
// ids give four. The ids are copied because ShowDescriptions needs them later.
void AttributeList::Open(const std::vector<int32_t>& ids) {
  titleText->text(Say(Text::ItemDetailUI120_D));
  attributes = ids;
  cells.Show(attributeCellTemplate, std::max<size_t>(ids.size(), 1),
             [&](ItemAttributeCell& cell, size_t i) { ids.empty() ? cell.SetNone() : cell.SetData(ids[i]); });
  object().active(true);
  StartTask(UIUtil::Wakeup(&object(), UIUtil::DefaultFadeSec));
}

void AttributeList::ShowDescriptions() {
  if (attributes.empty()) return;
  dialog = OkDialogWithList::CreateWithAttributeDesc({}, {.title = Say(Text::ItemDetailUI134_D)}, attributes);
}

// An explanation that is still open is closed together with the list.
void AttributeList::OnDestroyed() {
  if (dialog) dialog->Close();
}
