/*
 * Fills a cell with an item's icon, name and two coloured texts for the loss and the outcome, and
 * binds the widgets of the window and repair page that go with it. SetData takes old and new
 * values from the change record and only subtracts and formats them. The pulsing of a cell is
 * switched separately, through PlayBrokenAnimation.
 */
#include "equipment/DurabilityViews.h"

#include "items/ItemCellDispData.h"
#include "items/screens/ItemCell.h"

void DurabilityReduceCell::Widgets(Template& t) {
  t(_itemIcon, "_itemIcon");
  t(_titleText, "_titleText");
  t(_reduceText, "_reduceText");
  t(_durabilityText, "_durabilityText");
  t(_brokenAnim, "_brokenAnim");
}

void DurabilityReduceCell::SetData(const Bag& item, const Info& change, DispType dispType,
                                   const ConsumableEquipChecker& equipChecker) {
  bag = item, info = change, type = dispType;
  ItemCellDispData data(item, &equipChecker);
  _itemIcon->Set(data, {}, ItemDetailsIcon::_DurabilityResult);
  _titleText->text(data.name);
  std::string reduced, result;
  if (type == DispType::Reduce) {
    // New minus old keeps the sign: a drop from 40 to 35 prints -5 here, and 35/100 below when the
    // new maximum is 100.
    reduced = fmt::format("<color=#6060FF>{}</color>", info.new_durability - info.old_durability);
    result = fmt::format("<color=#6060FF>{}</color>/{}", info.new_durability, info.new_max_durability);
  } else if (type == DispType::MaxReduce) {
    reduced = fmt::format("<color=red>{}</color>", info.new_max_durability - info.old_max_durability);
    result = fmt::format("<color=red>{}</color>➡{}", info.old_max_durability, info.new_max_durability);
  }
  // With a type other than Reduce or MaxReduce both strings are still empty, so a reused cell
  // loses its former texts.
  _reduceText->text(reduced);
  _durabilityText->text(result);
}

void DurabilityReduceCell::PlayBrokenAnimation(bool play) {
  _brokenAnim->active(play);
  if (play) TweenAlpha::Begin(*_brokenAnim, 1, 0.25f, 0.5f)->style = Tween::Style::PingPong;
}

void DurabilityReduceWindow::Widgets(Template& t) {
  t(lists[0].root, "_reduceRoot"), t(lists[0].title, "_reduceTitle"), t(lists[0].items, "_reduceList");
  t(lists[1].root, "_maxReduceRoot"), t(lists[1].title, "_maxReduceTitle"), t(lists[1].items, "_maxReduceList");
  t(closeButton, "_closeButton");
}

bool DurabilityReduceWindow::OnBackKey() {
  // The key goes through the button, so whatever is attached to its click also runs for the back
  // key.
  closeButton->button()->Click();
  return true;
}

void DurabilityRepairContentView::Widgets(Template& t) {
  ItemListContentView::Widgets(t);
  t.optional(materialListTitle, "_materialListTitle");
  t(materialItemCell, "_materialItemCell");
  t(costAmountValueText, "_costAmountValueText");
  t(batchSelectButton, "_batchSelectButton");
  t(upgradeButton, "_upgradeButton");
}
