#include "items/screens/ItemListContentView.h"

#include "avatar/AvatarViewer.h"
#include "core/wordings/items.h"
#include "items/screens/ItemCell.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/Dropdowns.h"
#include "ui/widgets/TabView.h"

void ItemTabButtonGroup::Widgets(Template& t) {
  t(iconTab, "tabButton");  // the same one that the base class knows as a text
  TabButtonGroup::Widgets(t);
}

// --- the list

void ItemListContentViewBase::Widgets(Template& t) {
  t.optional(_mainFilterTabGroup, "_mainFilterTabGroup");
  t.optional(_subFilterTabGroup, "_subFilterTabGroup");
  t.optional(_filterDownMenu, "_filterDownMenu");
  t(_sortDropDown, "_sortDropDown");
  t.optional(_searchInputField, "_searchInputField");
  t.optional(_searchPlaceholderlText, "_searchPlaceholderlText");
  t.optional(_frameLabelText, "_frameLabelText");
  t.optional(_frameCountText, "_frameCountText");
  t.optional(_frameButton, "_frameButton");
  t.optional(_selectCountText, "_selectCountText");
  t(_itemList, "_itemList");
}

void ItemListContentViewBase::HideTabs() {
  for (auto* tabs : {mainFilterTabGroup(), subFilterTabGroup()}) {
    if (tabs) tabs->object().active(false);
  }
}

SceneObject* ItemListContentViewBase::GetTutorialFocusObject(FocusObjectType type) {
  bool any = type == FocusObjectType::Decompose_TargetItem;
  if (!any && type != FocusObjectType::Upgrade_TargetItem && type != FocusObjectType::CharmEvolution_TargetItem &&
      type != FocusObjectType::BuildStatusRate_TargetItem) {
    return nullptr;
  }
  for (auto* icon : _itemList->object().GetAllBelow<ItemDetailsIcon>()) {
    if (any || (icon->selectBG && icon->selectBG->object().active())) return &icon->object();
  }
  return nullptr;
}

// --- and what stands beside it

void ItemListContentView::Widgets(Template& t) {
  ItemListContentViewBase::Widgets(t);
  t(_descriptionText, "_descriptionText");
  t.optional(_avaterPreview, "_avaterPreview");
  t.optional(_modelViewer, "_modelViewer");
  t.optional(_avaterInfomation, "_avaterInfomation");
  t(_buttonArea, "_buttonArea");
  t(_buttonTemplate, "_buttonTemplate");
}

void ItemListContentView::OnCreated() { _buttonTemplate->object().active(false); }

bool ItemListContentView::previewEnable() const { return _avaterPreview && _avaterPreview->activeSelf(); }

void ItemListContentView::previewEnable(bool value) {
  if (!_avaterPreview) return;
  _avaterPreview->active(value);
  if (_modelViewer) _modelViewer->enablePreview(value);
  _descriptionText->object().active(!value);
  if (_avaterInfomation) _avaterInfomation->SetText(value ? Text::Label_Detail : Text::Label_Preview);
}

void ItemListContentView::SetPermitPreview(bool permit) {
  if (!permit) previewEnable(false);
  if (_avaterInfomation) _avaterInfomation->object().active(permit);
}

void ItemListContentView::ResetButtonList() {
  chosenCommand.clear();
  for (SceneObject* child : std::vector(_buttonArea->children())) {
    if (child == &_buttonTemplate->object()) continue;
    auto* button = child->Get<ButtonTextPair>();
    if (button->button()->selected()) chosenCommand = button->text()->text();
    Destroy(child);
  }
}

ButtonTextPair* ItemListContentView::AddButton(const std::string& name, const Bag& item,
                                               Function<void(const Bag&)> action, bool isActive,
                                               std::optional<UISoundManager::SoundType> sound) {
  auto* button = _buttonTemplate->object().Copy(_buttonArea.get())->Get<ButtonTextPair>();
  button->object().active(true);
  button->SetText(name);
  button->interactable(isActive);
  if (name == chosenCommand) button->button()->Select();
  UISoundButton::SetSound(button->button(), sound);
  button->button()->clicked.Add(button, [action, item] { action(item); });
  return button;
}

SceneObject* ItemListContentView::GetTutorialFocusObject(FocusObjectType type) {
  auto buttons = _buttonArea->GetAllBelow<ButtonTextPair>();
  bool main = type == FocusObjectType::Upgrade_Select || type == FocusObjectType::CharmEvolution_Select ||
              type == FocusObjectType::Decompose_Select || type == FocusObjectType::BuildStatusRate_Select;
  if (main && !buttons.empty()) return &buttons.back()->object();
  if (type == FocusObjectType::CharmEvolution_BulkExec && !buttons.empty()) return &buttons.front()->object();
  return ItemListContentViewBase::GetTutorialFocusObject(type);
}
