#include "items/screens/TargetItemSelect.h"

#include "api/CommonUtil.h"
#include "core/Wordings.h"
#include "core/wordings/items.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/Dropdowns.h"

namespace {

/// A locked item needs a second thought.
TaskOf<bool> AskForLocked() {
  return AskYesNo({.title = Say(Text::ReviveDialogUI9),
                   .message = Say(Text::ReviveDialogUI10),
                   .bgType = DialogBase::BackgroundType::Invisible});
}
void Show(Component* part, bool shown) {
  if (part) part->object().active(shown);
}

}  // namespace

// --- one item

TargetItemSelectController* TargetItemSelectController::Create(Result resultAction, Bags items, std::string title,
                                                               std::optional<AddOptions> addOptions) {
  auto* window = FrameWindowControllerAbstract::Create<TargetItemSelectController>("TargetItemSelectController");
  window->resultAction = std::move(resultAction);
  window->items = std::move(items);
  window->title = std::move(title);
  window->addOptions = addOptions;
  return window;
}

Task TargetItemSelectController::OnStarted() {
  AddCategory<ItemListContentView>(0, "", CONTENT_VIEW_PATH);
  SelectCategoryById(0);
  co_await EndOfFrame();
  ItemListContentView& page = *currentContent();
  Show(page.FrameLabelText(), false);
  auto& bar = *page.SortDropDown();
  itemList()->AddRangeItem(items, bar.sortKind(), bar.isOrderDesc());
  if (!addOptions) co_return;
  Show(page.SortDropDown(), addOptions->isViewSort);
  Show(page.FilterDownMenu(), addOptions->isViewFilter);
  if (addOptions->firstSelectUniqueNo != -1) itemList()->SelectItem(addOptions->firstSelectUniqueNo, true);
}

void TargetItemSelectController::GoBack() {
  if (auto result = std::exchange(resultAction, {})) result(nullptr);
  ItemListController::GoBack();
}

void TargetItemSelectController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  AddMainButton(Say(Text::EnterUI1), item, [this](const Bag& chosen) { StartTask(OnClickOk(chosen)); });
}

Task TargetItemSelectController::OnClickOk(Bag item) {
  if (item.locked && !co_await AskForLocked()) co_return;
  std::exchange(resultAction, {})(&item);
  ItemListController::GoBack();
}

// --- several items

Task TargetItemMultiSelectController::OnStarted() {
  AddCategory<ItemListContentView>(0, "", CONTENT_VIEW_PATH);
  SelectCategoryById(0);
  co_await EndOfFrame();
  Show(currentContent()->FrameLabelText(), false);
  itemList()->isSingleSelectionMode = false;
  itemList()->AddRangeItem(items, SortKind::CATEGORY, false);
}

void TargetItemMultiSelectController::GoBack() {
  if (auto result = std::exchange(resultAction, {})) result({});
  ItemListController::GoBack();
}

void TargetItemMultiSelectController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  AddMainButton(Say(Text::EnterUI1), item, [this](const Bag&) { StartTask(OnClickOk()); });
}

Task TargetItemMultiSelectController::OnClickOk() {
  Bags chosen = itemList()->GetSelectingAllItem();
  if (std::ranges::any_of(chosen, &Bag::locked) && !co_await AskForLocked()) co_return;
  std::exchange(resultAction, {})(chosen);
  ItemListController::GoBack();
}

// --- until nothing is missing

Task DpRecoverMultiSelectController::OnStarted() {
  currentDp = maxDp = 99999;
  co_await TargetItemMultiSelectController::OnStarted();
  if (!items.empty()) itemList()->SelectItem(items[0].itemUniqueNo, true);
}

void DpRecoverMultiSelectController::UpdateSelectionCount() {
  constexpr int32_t noLimit = 9999;
  int64_t dp = currentDp;
  for (auto& item : itemList()->GetSelectingAllItem()) {
    if (auto* element = item.itemElement()) dp += int64_t{element->generalValue1} * item.itemCount;
  }
  itemList()->possibleSelectionCount = dp < maxDp ? noLimit : itemList()->totalStackCount();
  if (Label* text = currentContent()->SelectCountText()) {
    text->text(CommonUtil::GetColoredAmountText(dp) + "/" + CommonUtil::GetColoredAmountText(maxDp) + " DP");
  }
}

void DpRecoverMultiSelectController::CreateCommand(const Bag& item) {
  TargetItemMultiSelectController::CreateCommand(item);
  AddButton(Say(Text::CancelUI1), item, [this](const Bag&) { OnClickBackButton(); });
}
