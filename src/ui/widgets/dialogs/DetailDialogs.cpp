#include "ui/widgets/dialogs/DetailDialogs.h"

#include "core/wordings/widgets.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/SkillItemData.h"
#include "equipment/SkillDetailView.h"
#include "items/screens/ItemCell.h"
#include "items/screens/ItemDescriptionView.h"
#include "items/screens/ItemParameterDiffView.h"
#include "ui/framework/UIUtil.h"

namespace {

using InfoType = ItemDetailsIcon::InfoType;

/// What all these dialogs start with.
template <class Dialog>
Dialog* Make(const char* path, const DialogOptions& options) {
  return UIUtil::CreatePanelUI<Dialog>(path, options.layer);
}

}  // namespace

// --- ItemChangeOkDialog

void ItemChangeOkDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(beforeItemContainer, "beforeItemContainer");
  t(afterItemContainer, "afterItemContainer");
}
ItemChangeOkDialog* ItemChangeOkDialog::Create(Function<void(bool)> resultAction, DialogOptions options,
                                               const Bag& before, const Bag& after) {
  return Create(std::move(resultAction), std::move(options), ItemCellDispData(before), InfoType::normal,
                ItemCellDispData(after), InfoType::normal);
}
ItemChangeOkDialog* ItemChangeOkDialog::Create(Function<void(bool)> resultAction, DialogOptions options,
                                               const ItemCellDispData& beforeDisp, InfoType beforeType,
                                               const ItemCellDispData& afterDisp, InfoType afterType) {
  auto* dialog = Make<ItemChangeOkDialog>("UGUI/Dialog/ItemChangeOkDialog", options);
  dialog->Fill(std::move(resultAction), options);
  auto show = [](SceneObject* place, const ItemCellDispData& data, InfoType type) {
    UIUtil::CreateUI<ItemCell>(ItemCell::path, place)->SetInfo(data, type, {}, ItemDetailsIcon::_All);
  };
  show(dialog->beforeItemContainer, beforeDisp, beforeType);
  show(dialog->afterItemContainer, afterDisp, afterType);
  return dialog;
}

// --- ItemDetailsDialog

void ItemDetailsDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(itemDescription, "itemDescription");
}
ItemDetailsDialog* ItemDetailsDialog::CreateItemDetailsDialog(Function<void(bool)> resultAction,
                                                              DialogOptions options) {
  auto* dialog = Make<ItemDetailsDialog>("UGUI/Dialog/ItemDetailsDialog", options);
  dialog->Fill(std::move(resultAction), options);
  dialog->itemDescription->Init();
  return dialog;
}
ItemDetailsDialog* ItemDetailsDialog::CreateItemDetailsDialog(const InventoryListResponsePacket::Bag& bag,
                                                              Function<void(bool)> resultAction,
                                                              DialogOptions options) {
  auto* dialog = CreateItemDetailsDialog(std::move(resultAction), std::move(options));
  dialog->itemDescription->SetData(bag, 0);
  return dialog;
}
ItemDetailsDialog* ItemDetailsDialog::CreateItemDetailsDialog(const ItemElement* itemElement,
                                                              Function<void(bool)> resultAction,
                                                              DialogOptions options) {
  if (!itemElement) return resultAction(true), nullptr;
  auto* dialog = CreateItemDetailsDialog(std::move(resultAction), std::move(options));
  dialog->itemDescription->SetData(*itemElement, 0, 0);
  return dialog;
}
ItemDetailsDialog* ItemDetailsDialog::CreateItemDetailsDialog(int32_t itemNo, Function<void(bool)> resultAction,
                                                              DialogOptions options) {
  return CreateItemDetailsDialog(gr().itemData.Find(itemNo), std::move(resultAction), std::move(options));
}

// --- SkillDetailsDialog

void SkillDetailsDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(skillDetail, "skillDetail");
}
SkillDetailsDialog* SkillDetailsDialog::CreateSkillDetailsDialog(Function<void(bool)> resultAction,
                                                                 DialogOptions options) {
  auto* dialog = Make<SkillDetailsDialog>("UGUI/Dialog/SkillDetailsDialog", options);
  dialog->Fill(std::move(resultAction), options);
  return dialog;
}
SkillDetailsDialog* SkillDetailsDialog::CreateSkillDetailsDialog(const SkillItemElement* skillItemElement,
                                                                 Function<void(bool)> resultAction,
                                                                 DialogOptions options) {
  if (!skillItemElement) return resultAction(true), nullptr;
  auto* dialog = CreateSkillDetailsDialog(std::move(resultAction), std::move(options));
  dialog->skillDetail->UpdateButton(skillItemElement);
  return dialog;
}
SkillDetailsDialog* SkillDetailsDialog::CreateSkillDetailsDialog(int32_t skillNo, Function<void(bool)> resultAction,
                                                                 DialogOptions options) {
  return CreateSkillDetailsDialog(gr().skillItemData.Find(skillNo), std::move(resultAction), std::move(options));
}

// --- LevelUpDiffOkDialog

void LevelUpDiffOkDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(levelDiffView, "levelDiffView");
  t.optional(lineImage1, "lineImage1"), t.optional(lineImage2, "lineImage2");
  t(parameterTemplate, "parameterTemplate"), t(messageTemplate, "messageTemplate");
  t.optional(itemRoot, "itemRoot"), t.optional(itemIcon, "itemIcon");
}
void LevelUpDiffOkDialog::OnCreated() {
  OkDialog::OnCreated();
  ClosableAfter(MINIMUM_DISPLAY_TIME);
  parameterTemplate->object().active(false);
  messageTemplate->object().active(false);
}

LevelUpDiffOkDialog* LevelUpDiffOkDialog::Make(Function<void(bool)> resultAction, const DialogOptions& options,
                                               const DiffParameter& level, bool hasMore) {
  auto* dialog = ::Make<LevelUpDiffOkDialog>("UGUI/Dialog/LevelUpDiffOkDialog", options);
  dialog->Fill(std::move(resultAction), options);
  dialog->levelDiffView->SetValue(level);
  if (dialog->lineImage1) dialog->lineImage1->object().active(!hasMore);
  if (dialog->lineImage2) dialog->lineImage2->object().active(hasMore);
  dialog->SelectFirstObject();
  if (dialog->messageText()) {
    TweenAlpha::Begin(dialog->messageText()->object(), 0, 1, UIUtil::DefaultFadeSec, MINIMUM_DISPLAY_TIME);
  }
  return dialog;
}
LevelUpDiffOkDialog* LevelUpDiffOkDialog::Create(Function<void(bool)> resultAction, DialogOptions options,
                                                 const DiffParameter& diff) {
  return Make(std::move(resultAction), options, diff, false);
}
LevelUpDiffOkDialog* LevelUpDiffOkDialog::Create(Function<void(bool)> resultAction, DialogOptions options,
                                                 const Bag& before, const Bag& after) {
  auto level = [](const Bag& bag) { return fmt::format("+{}", bag.upgrade_count); };
  auto change =
      DiffParameter::GetDiffType(static_cast<float>(before.upgrade_count), static_cast<float>(after.upgrade_count));
  DiffParameter levelDiff(Say(Text::EquipUpgradeItemSelectUI56), level(before), level(after), change);
  auto* dialog = Make(std::move(resultAction), options, levelDiff, true);
  ItemCellDispData data(before);
  data.SetDiff(before, after);
  for (auto& diff : data.diffs) dialog->Line(dialog->parameterTemplate)->SetValue(diff);
  dialog->AddUnlockRandomStatusUI(before, after);
  if (dialog->itemRoot) dialog->itemRoot->active(true), dialog->itemIcon->Set(ItemCellDispData(after));
  return dialog;
}

template <class T>
T* LevelUpDiffOkDialog::Line(const Ref<T>& original) {
  SceneObject* copy = original->object().Copy(original->object().parent());
  copy->active(true);
  return copy->template Get<T>();
}

void LevelUpDiffOkDialog::AddUnlockRandomStatusUI(const Bag& before, const Bag& after) {
  auto levelOf = [](const Bag& bag) {
    const ItemElement* item = bag.itemElement();
    return item ? gr().itemLevelData.Find(item->upgTableId, bag.upgrade_count) : nullptr;
  };
  auto *from = levelOf(before), *to = levelOf(after);
  if (!from || !to) return;
  int32_t most = 0;
  for (auto& status : after.additional_status_array) most = std::max<int32_t>(most, status.group_type);
  for (int32_t slot = from->unlockedSubSlotNum + 1; slot <= std::min<int32_t>(most, to->unlockedSubSlotNum); ++slot) {
    Line(messageTemplate)->text(Say(Text::EquipUogradeResultUI21, slot));
  }
}

// --- OkDialogWithList

void OkDialogWithList::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(content, "scrollRectContent");
}
OkDialogWithList* OkDialogWithList::Create(Function<void(bool)> resultAction, DialogOptions options) {
  auto* dialog = Make<OkDialogWithList>("UGUI/Dialog/OkDialogWithList", options);
  dialog->Fill(std::move(resultAction), options);
  dialog->SelectFirstObject();
  return dialog;
}
OkDialogWithList* OkDialogWithList::CreateWithText(Function<void(bool)> resultAction, DialogOptions options,
                                                   const std::string& listMessage) {
  auto* dialog = Create(std::move(resultAction), std::move(options));
  UIUtil::CreateUI<Label>("UGUI/Dialog/ListCell/ListText", dialog->content)->text(listMessage);
  return dialog;
}
OkDialogWithList* OkDialogWithList::CreateWithAttributeDesc(Function<void(bool)> resultAction, DialogOptions options,
                                                            const std::vector<int32_t>& attributes) {
  auto* dialog = Create(std::move(resultAction), std::move(options));
  for (int32_t id : attributes) {
    auto* attribute = gr().itemAttributeData.Find(id);
    if (!attribute) continue;
    UIUtil::CreateUI<LabelTextPair>("UGUI/Dialog/ListCell/AttributeDesctiption", dialog->content)
        ->SetText(attribute->fullName(), attribute->description());
  }
  return dialog;
}
