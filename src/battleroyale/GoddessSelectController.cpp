#include "battleroyale/GoddessSelectController.h"

#include "api/BattleRoyal.h"
#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "battleroyale/ApprisalController.h"
#include "core/Connecting.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/items/ItemAmountIcon.h"

using Controller = GoddessSelectController;
using Text = StringTable::TableData;
using Kind = UIManagerKind;

namespace {
const std::string& Wording(Text key) { return StringTable::GetStringTable(key); }
int64_t Share(int64_t gold, double rate) { return static_cast<int64_t>(static_cast<double>(gold) * rate); }
}  // namespace

void GoddessItemCell::Widgets(Template& t) {
  t(itemAmountIcon, "itemAmountIcon"), t(nameText, "nameText");
  t(checkImage, "checkImage"), t(inactiveImage, "inactiveImage");
}
void GoddessItemCell::ShowAmount(int32_t count) {
  itemAmountIcon->amountText->text(std::to_string(count));
  button()->interactable(count > 0);
  inactiveImage->enabled(count <= 0);
}

void GoddessSelectDialog::Widgets(Template& t) {
  DialogBase::Widgets(t);
  t(titleText, "titleText", Title), t(descText, "descText"), t(itemCellRoot, "itemCellRoot");
  t(gotoShopRoot, "gotoShopRoot"), t(goToShopText1, "goToShopText1"), t(goToShopText2, "goToShopText2");
  t(goldTitleText, "goldTitleText"), t(goldValueText, "goldValueText"), t(goldCautionText, "goldCautionText");
  t(goldBoostView, "goldBoostView"), t(useButton, "useButton"), t(shopButton, "shopButton");
  t(closeButton, "closeButton", Cancel);
}
void GoddessSelectDialog::OnCreated() {
  DialogBase::OnCreated();
  SetBackgroundType(BackgroundType::Tint);
}
bool GoddessSelectDialog::OnBackKey() {
  closeButton->Click();
  return true;
}

// --- opening

Controller* Controller::Open(Function<void(int32_t)> dest, const Gold& gold, int64_t dungeonUid) {
  auto* dialog =
      UIUtil::CreatePanelUI<GoddessSelectDialog>(GoddessSelectDialog::resourcePath, CanvasManager::Layer::SceneUI);
  auto* controller = dialog->object().Add<Controller>();
  controller->dialog = dialog;
  controller->gold = gold;
  controller->targetDungeonUid = dungeonUid;
  controller->resultAction = std::move(dest);
  controller->StartTask(controller->Init());
  return controller;
}

Controller* Controller::Create(Function<void(int32_t)> dest, const Packet& toGoldRes) {
  return Open(std::move(dest),
              {.base = toGoldRes.gain_base_gold,
               .boost = toGoldRes.gain_gold_boost_gold,
               .enabledPremiumPass = toGoldRes.enable_gold_pass,
               .passRate = toGoldRes.gain_gold_pass_gold_rate,
               .boostRate = toGoldRes.gain_gold_boost_gold_rate,
               .boostToday = toGoldRes.gold_boost_today_amount,
               .boostLimit = toGoldRes.gold_boost_gold_limit},
              0);
}
Controller* Controller::Create(Function<void(int32_t)> dest, const PvPvEBattleRoyalBattleRecord& record) {
  return Open(std::move(dest),
              {.base = record.base_gold,
               .total = record.total_gold,
               .earned = true,
               .passRate = record.premium_pass_gold_rate,
               .boostRate = record.gold_boost_gold_rate},
              record.room_no);
}

Task Controller::Init() {
  auto busy = taskBlockGroup.Block("Init");
  std::vector<std::pair<int32_t, int32_t>> items;
  for (auto& [itemNo, rate] : gr().constData.goldBoostItems()) items.emplace_back(itemNo, 1);
  inventoryAndMailItem = std::make_unique<InventoryAndMailItem>(items);
  GoddessSelectDialog& view = *dialog;
  view.titleText->text(Wording(Text::DApprisalUI6));
  view.goToShopText1->text(Wording(Text::DApprisalUI11));
  view.goToShopText2->text(Wording(Text::DApprisalUI12));
  view.goldTitleText->text(Wording(Text::DApprisalUI4));
  view.useButton->SetText(Text::DApprisalUI13);
  view.shopButton->SetText(Text::DApprisalUI26);
  view.shopButton->object().active(MainMenuExec::CheckEnable(Kind::WEB_SHOP));
  view.goldBoostView->SetInfoText(gold.earned ? Wording(Text::DApprisalUI38) + "\n" + Wording(Text::DApprisalUI39)
                                              : "");
  auto clicked = [this](Button* button, Function<void()> action) {
    button->clicked.Add(this, [this, action] {
      if (!taskBlockGroup.isBlocking()) action();
    });
  };
  clicked(view.closeButton.get(), [this] { Close(0); });
  clicked(view.backgroundButton(), [this] { Close(0); });
  clicked(view.useButton->button(), [this] { StartTask(UseTask()); });
  clicked(view.shopButton->button(), [this] { StartTask(ShopTask()); });
  UpdateScreen();
  {
    Connecting connecting(0);
    co_await inventoryAndMailItem->Update();
  }
  for (auto& item : inventoryAndMailItem->targetItems()) {
    auto* cell = UIUtil::CreateUI<GoddessItemCell>(GoddessItemCell::resourcePath, view.itemCellRoot.get());
    cell->id = item.itemElement->itemNo;
    float rate = gr().constData.GetGoldBoostItemEffect(cell->id);
    cell->nameText->text(item.itemElement->fullName() + " " + StringTable::GetStringFormat(Text::DApprisalUI7, rate));
    cell->itemAmountIcon->itemIcon->SetItemInfo(item.itemElement);
    cell->checkImage->enabled(false);
    cell->ShowAmount(item.haveCount());
    cell->onClick.Add(this, &Controller::OnClickItem);
    view.itemCells.emplace_back(cell);
  }
  UpdateScreen();
}

void Controller::Close(int32_t itemNo) {
  if (!dialog || dialog->isClosing()) return;
  dialog->Close();
  resultAction(itemNo);
}

// --- choosing

InventoryAndMailItem::TargetItemInfo* Controller::Find(int32_t itemNo) {
  auto& items = inventoryAndMailItem->targetItems();
  auto item = std::ranges::find(items, itemNo, [](auto& target) { return target.itemElement->itemNo; });
  return item == items.end() ? nullptr : &*item;
}

void Controller::OnClickItem(GoddessItemCell* cell) {
  auto* item = Find(cell->id);
  if (taskBlockGroup.isBlocking() || !item || item->haveCount() < 1) return;
  if (selectItemCell) selectItemCell->checkImage->enabled(false);
  selectItemCell = selectItemCell.get() == cell ? nullptr : cell;
  if (selectItemCell) selectItemCell->checkImage->enabled(true);
  UpdateScreen();
}

void Controller::UpdateScreen() {
  bool hasAny =
      std::ranges::any_of(inventoryAndMailItem->targetItems(), [](auto& item) { return item.haveCount() > 0; });
  dialog->useButton->interactable(selectItemCell.alive());
  dialog->descText->text(Wording(!hasAny          ? Text::DApprisalUI15
                                 : selectItemCell ? Text::DApprisalUI17
                                                  : Text::DApprisalUI16));
  dialog->gotoShopRoot->active(!hasAny);
  UpdateGoldLabel();
}

void Controller::UpdateGoldLabel() {
  float rate = selectItemCell ? gr().constData.GetGoldBoostItemEffect(selectItemCell->id) : 0;
  int64_t extra = Share(gold.base, rate);
  int64_t total = gold.earned ? gold.total + extra : Share(gold.base, 1.0 + gold.passRate) + gold.boost + extra;
  std::string amount = CommonUtil::GetColoredAmountText(gold.earned ? extra : total);
  dialog->goldValueText->text((gold.earned ? "+ " : "") + amount + " " + GameConstants::goldPrefix());
  dialog->goldValueText->color(selectItemCell ? ApprisalController::GoddessBoostColor : UIUtil::DefaultAvailableColor3);
  dialog->goldCautionText->object().active(gold.earned || gold.enabledPremiumPass);
  dialog->goldCautionText->text(Wording(gold.earned ? Text::DApprisalUI19 : Text::DApprisalUI14));
  dialog->goldBoostView->SetView({.total = total,
                                  .base = gold.base,
                                  .passRate = gold.passRate,
                                  .goddessRate = rate,
                                  .boostRate = gold.boostRate,
                                  .goddessItem = selectItemCell ? selectItemCell->id : 0,
                                  .boostToday = gold.boostToday,
                                  .boostLimit = gold.boostLimit});
}

// --- using

/// One that waits in the mailbox is received first.
TaskOf<ServerApiResult> Controller::Use(int32_t itemNo) {
  Connecting connecting;
  auto* item = Find(itemNo);
  if (item->haveCountInventory() < 1) co_await inventoryAndMailItem->ReceiveMail(item, int32_t{1});
  if (targetDungeonUid) {
    auto answer = co_await CommonApi::PvPvEBattleRoyalUseGoddessRequest(itemNo, targetDungeonUid);
    co_return answer ? answer->result : ServerApiResult();
  }
  auto answer = co_await CommonApi::PvPvEBattleRoyalUseGoddessRequest(itemNo);
  co_return answer ? answer->result : ServerApiResult();
}

Task Controller::UseTask() {
  auto* item = selectItemCell ? Find(selectItemCell->id) : nullptr;
  if (!item || item->haveCount() < 1) co_return;
  auto busy = taskBlockGroup.Block("OnClickUseTask");
  int32_t itemNo = selectItemCell->id;
  bool used = co_await Use(itemNo) == GAMEAPIRESULT_OK;
  if (!used) co_await ShowOk({.message = StringTable::GetSystemString("SystemUI1")});
  Close(used ? itemNo : 0);
}

Task Controller::ShopTask() {
  if (!MainMenuExec::CheckEnable(Kind::WEB_SHOP)) co_return;
  auto busy = taskBlockGroup.Block("OnClickShopTask");
  Ref shop = MainMenuExec::CreateUIManagerForce(
      Kind::WEB_SHOP, MainMenuExec::Arguments(true, int32_t{0}, std::string(gr().constData.goddessCategoryCode())));
  MainMenuExec::Open(shop.get());
  co_await Gone(shop);
  Connecting connecting;
  co_await inventoryAndMailItem->UpdateInventory();
  for (auto& cell : dialog->itemCells) {
    if (auto* item = Find(cell->id)) cell->ShowAmount(item->haveCount());
  }
  UpdateScreen();
}
