/*
 * Fills the detail panels of equipment screens: the attributes of what is worn, the main charm
 * with its set bonuses, and two sets side by side. Data arrives as maps from part to item or as
 * lists of item ids, and a call to a view's setter redraws it from them. The attribute and charm
 * views can start without a bound layout: their OnCreated builds the parts when the optional
 * widgets are absent, so it has to run before data is set.
 */
#include "equipment/EquipDetailViews.h"

#include "api/Equipment.h"
#include "avatar/AvatarViewer.h"
#include "core/Format.h"
#include "core/wordings/equipment.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemRandomStatusData.h"
#include "engine/Parts.h"
#include "equipment/EquipSetManager.h"
#include "items/screens/ItemDescriptionCells.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/DetailDialogs.h"

void OpenOver(SceneObject& part, bool open, Selectable& next) {
  part.active(open);
  // Siblings are switched the opposite way to the part, so the same loop blocks them on opening
  // and gives them back their input on closing.
  for (auto* other : part.parent()->children()) {
    if (other != &part) UIUtil::Interactable(other, !open);
  }
  // Selected last, because on closing next may sit in a sibling that the loop has only just
  // enabled again.
  next.Select();
}

namespace {

constexpr const char* attributeCell = "UGUI/ItemList/ItemAttributeCell";

/// Their numbers; an item has none until it is known.
std::span<const int32_t> AttributesOf(const InventoryListResponsePacket::Bag& item) {
  auto& ids = item.itemAttributeData.item_attribute_id_list;
  // The span refers to the item's own list without copying it, so the item must outlive the span.
  return ids ? std::span<const int32_t>(*ids) : std::span<const int32_t>();
}

}  // namespace

void EquipDetailView::Widgets(Template& t) {
  t.optional(descSwitchButton, "descSwitchButton"), t.optional(previewRootObj, "previewRootObj");
  t.optional(nameText, "nameText");
  t.optional(descriptionRootObj, "descriptionRootObj"), t.optional(avatarViewer, "avatarViewer");
  t(descriptionText, "descriptionText"), t(equipmentChangeButton, "equipmentChangeButton");
}

// --- attributes

void EquipAttributesView::Widgets(Template& t) {
  t.optional(titleText, "titleText"), t.optional(contentsView, "contentsView"), t.optional(touchArea, "touchArea");
}

void EquipAttributesView::OnCreated() {
  if (!contentsView) BuildParts("UGUI/EquipSet/EquipAttributesView", *this);
  titleText->text(Say(Text::ItemDetailUI120_D));
  touchArea->clicked.Add(this, &EquipAttributesView::OpenDialog);
}
void EquipAttributesView::OnDestroyed() {
  // A list opened from this view is closed with it.
  if (dialog) dialog->Close();
}

void EquipAttributesView::SetCurrentEquip(const std::map<EquipParts, Bag>& equipDic) {
  std::vector<int32_t> ids;
  for (auto& [part, item] : equipDic) {
    // The main charm counts here; only sub-charms and items without an element are passed over.
    if (item.itemElement() && !EquipSetManager::IsSubCharmPart(part)) {
      std::ranges::copy(AttributesOf(item), std::back_inserter(ids));
    }
  }
  Set(std::move(ids));
}

void EquipAttributesView::Set(std::vector<int32_t> attrs) {
  attributes = std::move(attrs);
  // Cells are added but never removed: after three attributes, a list of one leaves two cells
  // hidden for reuse. Even an empty list keeps one cell visible, which then shows that there is
  // nothing.
  while (cells.size() < std::max<size_t>(1, attributes.size())) {
    cells.push_back(UIUtil::CreateUI<ItemAttributeCell>(attributeCell, contentsView));
  }
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->object().active(i < std::max<size_t>(1, attributes.size()));
    if (i < attributes.size()) cells[i]->SetData(attributes[i]);
  }
  if (attributes.empty()) cells[0]->SetNone();
}

void EquipAttributesView::OpenDialog() {
  if (attributes.empty()) return;
  dialog = OkDialogWithList::CreateWithAttributeDesc({}, {.title = Say(Text::ItemDetailUI134_D)}, attributes);
}

// --- charms

void CharmSetView::Widgets(Template& t) {
  t.optional(titleText, "titleText"), t.optional(typeIconName, "typeIconName");
  t.optional(attributeTitleText, "attributeTitleText"), t.optional(attributeRoot, "attributeRoot");
  t.optional(attributeDescriptionText, "attributeDescriptionText"), t.optional(bonusLabelText, "bonusLabelText");
  t.optional(bonusValueText, "bonusValueText"), t.optional(noteText, "noteText");
}

void CharmSetView::OnCreated() {
  // An unbound title is the sign that no layout was bound, so the parts are built before the lines
  // below use them.
  if (!titleText) BuildParts("UGUI/EquipSet/CharmSetView", *this);
  itemAttributeCell = UIUtil::CreateUI<ItemAttributeCell>(attributeCell, attributeRoot);
  titleText->text(Say(Text::EquipMainUI60_D));
  attributeTitleText->text(Say(Text::ItemDetailUI120_D));
  bonusLabelText->text(Say(Text::ItemDetailUI135_D));
  noteText->text(Say(Text::EquipMainUI62_D));
}

// Without a main charm, or when it has no element, the icon and note are hidden, the attribute
// cell shows none and the bonus reads Common_None. An empty map takes the same path, which is what
// SetNone relies on.
void CharmSetView::SetData(const Worn& equipDictionary) {
  auto main = equipDictionary.find(EquipParts::CHARM_MAIN);
  auto* charm = main == equipDictionary.end() ? nullptr : main->second.itemElement();
  typeIconName->object().active(charm);
  if (charm) typeIconName->Set(*charm);
  noteText->object().active(charm);

  auto ids = charm ? AttributesOf(main->second) : std::span<const int32_t>();
  // Only the first attribute of the charm is shown, and an id that is not in the table counts as
  // no attribute.
  auto* attribute = ids.empty() ? nullptr : gr().itemAttributeData.Find(ids.front());
  attribute ? itemAttributeCell->SetData(attribute->id) : itemAttributeCell->SetNone();
  attributeDescriptionText->object().active(attribute);
  if (attribute) attributeDescriptionText->text(attribute->description());

  // GetBonusText reads CHARM_MAIN with at() and dereferences its element, so it may only be called
  // when charm is set.
  std::string bonus = charm ? GetBonusText(equipDictionary) : "";
  bonusValueText->text(bonus.empty() ? Say(Text::Common_None) : bonus);
}

// Writes a line for each sub-charm that shares the main charm's tier and category and has a bonus
// entry. If the main charm has no entry in charmData, set is null, each item is skipped and the
// text stays empty. Lines follow the order of EquipParts, because the map is sorted by its key.
std::string CharmSetView::GetBonusText(const Worn& equipDictionary) {
  auto* main = equipDictionary.at(EquipParts::CHARM_MAIN).itemElement();
  auto* set = gr().charmData.Find(main->charmTableId);
  std::string text;
  for (auto& [part, item] : equipDictionary) {
    auto* element = item.itemElement();
    if (!set || !EquipSetManager::IsSubCharmPart(part) || !element || element->tier != main->tier) continue;
    auto* charm = gr().charmData.Find(element->charmTableId);
    if (!charm || charm->charmCategoryId != set->charmCategoryId) continue;
    // Rarity is that of the sub-charm itself, so two members of one set can add different bonuses.
    auto* bonus = gr().charmBonusData.Find(charm->charmCategoryId, element->tier, element->rarity);
    if (!bonus) continue;
    // The break goes before a line, except the first: two matches give two lines with one break
    // between them and none at the end.
    text += text.empty() ? "" : "\n";
    text += ItemUtil::GetCharmMark(element->itemSubKindType());
    text += " " + Format(bonus->description, bonus->charmBonus);
  }
  return text;
}

// --- two sets

void EquipmentStatusComparisonView::Widgets(Template& t) {
  t(totalStatusView, "totalStatusView"), t(randomStatusView, "randomStatusView"), t(backButton, "backButton");
}

void EquipmentStatusComparisonView::SetData(std::span<const int64_t> leftEquipList,
                                            std::span<const int64_t> rightEquipList,
                                            const std::vector<InventoryListResponsePacket::Bag>& bagItems,
                                            const CharacterBuffAffectInfoResponsePacket& packet) {
  randomStatusView->SetEquip(leftEquipList, rightEquipList, bagItems);
  // The left set goes in with the packet as the base of the totals; the right set is then handed
  // over as the one to compare with it.
  totalStatusView->SetAffectInfo(packet, CommonUtil::GetEquipList(leftEquipList, bagItems));
  totalStatusView->SetDiff(CommonUtil::GetEquipList(rightEquipList, bagItems));
}
