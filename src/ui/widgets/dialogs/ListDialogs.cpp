/*
 * Implements dialogs built around lists: toggles whose ids go out with the answer, an item grid
 * with a description panel, and two thin wrappers that leave the content to the caller.
 * ToggleListDialog copies a hidden template for each row and works out the selection from the rows
 * whenever it is asked. DialogWithItemList turns its various inputs into bags, which OnStarted
 * passes to the grid once, so they must be added before that.
 */
#include "ui/widgets/dialogs/ListDialogs.h"

#include "avatar/AvatarViewer.h"
#include "core/Wordings.h"
#include "items/screens/ItemDescriptionView.h"
#include "items/screens/ItemList.h"
#include "progress/LoginBonusUtil.h"
#include "ui/framework/UIUtil.h"

// --- ToggleListDialog

void ToggleListDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(checkToggleListView, "checkToggleListView");
  t(toggleTemplate, "toggleTemplate");
}
ToggleListDialog* ToggleListDialog::CreateToggleListDialog(Result result, DialogOptions options) {
  auto usual = [](std::string& caption, TextKey key) {
    if (caption.empty()) caption = Say(key);
  };
  usual(options.yesText, Text::OkUI1);
  usual(options.noText, Text::CancelUI1);
  auto* dialog = UIUtil::CreatePanelUI<ToggleListDialog>("UGUI/Dialog/ToggleListDialog", options.layer);
  dialog->toggleTemplate->object().active(false);
  // The ids are read at the moment of the answer and are passed along with a No as well.
  dialog->Fill([dialog, result](bool yes) { result(yes, dialog->Selected()); }, options);
  return dialog;
}

void ToggleListDialog::SetSingleSelectMode(bool singleSelect) {
  // The group's existence is the mode flag, so asking for the current mode again changes nothing.
  if (singleSelect == toggleGroup.alive()) return;
  if (singleSelect) {
    toggleGroup = object().Add<ToggleGroup>();
    // Lets the player switch the chosen row off again, so an empty selection stays possible.
    toggleGroup->allowSwitchOff = true;
  }
  // Existing rows are moved here and later ones in AddToggle, so the mode may be set before or
  // after filling. When the mode ends, the rows leave the group before it is destroyed.
  for (auto& row : toggles) row->SetToggleGroup(singleSelect ? toggleGroup.get() : nullptr);
  // The group sits on the dialog's own object; the cast makes the component the thing to destroy,
  // not that object.
  if (!singleSelect) Destroy(static_cast<Component*>(toggleGroup.get()));
}

void ToggleListDialog::AddToggle(int32_t id, const std::string& labelText, bool enable) {
  SceneObject* copy = toggleTemplate->object().Copy(checkToggleListView);
  copy->active(true);
  auto* row = copy->Get<TogglePanel>();
  row->Init(id, labelText, enable);
  toggles.push_back(row);
  if (toggleGroup) row->SetToggleGroup(toggleGroup);
  // Connected last, so the starting state set by Init and the joining of the group do not reach
  // onToggleChanged.
  row->onValueChanged.Add(this, [this](bool, int32_t) { onToggleChanged(); });
}

std::vector<int32_t> ToggleListDialog::Selected() const {
  std::vector<int32_t> ids;
  for (auto& row : toggles) {
    if (row->isOn()) ids.push_back(row->index);
  }
  return ids;
}

// --- DialogWithItemList

void DialogWithItemList::Widgets(Template& t) {
  t(itemListGrid, "itemListGrid");
  t(itemDescription, "itemDescription");
  t.value(showDetail, "showDetail");
}

void DialogWithItemList::AddItem(const std::vector<const ItemElement*>& items) {
  bags.clear();
  for (auto* item : items) {
    // Numbers come from the bags kept so far, so they stay unique and without gaps: item, null,
    // item gives 1 and 2. OnSelectItem finds the cell by this number.
    if (item) bags.push_back({.itemUniqueNo = int64_t(bags.size()) + 1, .itemNo = item->itemNo, .itemCount = 1});
  }
}
void DialogWithItemList::AddItem(const std::vector<LoginBonusExtractionData>& items) {
  bags.clear();
  for (auto& [kind, item, count] : items) {
    // Entries without an item element are left out.
    if (item) bags.push_back({.itemUniqueNo = int64_t(bags.size()) + 1, .itemNo = item->itemNo, .itemCount = count});
  }
}

Task DialogWithItemList::OnStarted() {
  itemDescription->object().active(false);
  itemListGrid->AddRangeItem(bags, SortFilterUtil::SortKind::CATEGORY, false);
  itemListGrid->onSelectItem.Add(this, &DialogWithItemList::OnSelectItem);
  itemListGrid->ResetSelectingCell(false, true);
  return {};
}

void DialogWithItemList::OnSelectItem(const Bag* item) {
  SceneObject* cell = item && showDetail ? itemListGrid->GetCellFromUniqueNo(item->itemUniqueNo) : nullptr;
  // With no item, no cell or showDetail off, the description stays as it was; it is not hidden.
  if (!cell) return;
  itemDescription->Init();
  constexpr int32_t leftHalf = 3;
  // Sibling indexes 0 to 2 count as left. Index 1 gives an anchor and pivot of 1 and an offset of
  // -50, which puts the panel 50 units inside the right edge; index 4 puts it 50 units inside the
  // left edge.
  SetItemDescriptionPosition(cell->siblingIndex() < leftHalf);
  itemDescription->object().active(true);
  itemDescription->SetData(*item, 0);
}

/// On the side away from the cell.
void DialogWithItemList::SetItemDescriptionPosition(bool left) {
  RectTransform& place = *itemDescription->object().rect();
  Vector2 edge{left ? 1.f : 0.f, 0.5f};
  place.Anchors(edge, edge);
  place.pivot(edge);
  place.anchoredPosition({left ? -50.f : 50.f, 100});
}

// --- YesNoDialogWithItemList and AvatarPreviewDialog

void YesNoDialogWithItemList::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(list, "dialogWithItemList");
}
YesNoDialogWithItemList* YesNoDialogWithItemList::Create(Function<void(bool)> resultAction, DialogOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<YesNoDialogWithItemList>("UGUI/Dialog/YesNoDialogWithItemList", options.layer);
  dialog->Fill(std::move(resultAction), options);
  return dialog;
}

void AvatarPreviewDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(viewer, "avatarViewer");
}
AvatarPreviewDialog* AvatarPreviewDialog::Create(Function<void(bool)> resultAction, DialogOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<AvatarPreviewDialog>("UGUI/Dialog/AvatarPreviewDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  if (dialog->titleText()) dialog->titleText()->text(options.title);
  return dialog;
}
AvatarViewer* AvatarPreviewDialog::avatarViewer() const { return viewer.get(); }
