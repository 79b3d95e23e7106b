#include "equipment/PreparationMyEquipmentSetViewController.h"

#include "api/Equipment.h"
#include "core/Connecting.h"
#include "core/wordings/equipment.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "equipment/EquipSetManager.h"
#include "equipment/MyEquipmentSetView.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"

PreparationMyEquipmentSetViewController* PreparationMyEquipmentSetViewController::Create(EquipSetManager* manager) {
  auto* window =
      FrameWindowControllerAbstract::Create<PreparationMyEquipmentSetViewController>("MyEquipmentSetViewController");
  window->equipSetManager = manager;
  return window;
}

FrameWindowAbstract* PreparationMyEquipmentSetViewController::CreateFrameWindow() {
  return FrameWindowAbstract::Create<FrameWindow>("UGUI/FrameWindow/PvPvEPreparationFrameWindow");
}

void PreparationMyEquipmentSetViewController::OnStartContent(CategoryInfo& category) {
  MyEquipmentSetViewController::OnStartContent(category);
  view->editSlotNameButton->object().active(false);
  view->registerCurrentSetButton->object().active(false);
}

// --- what the battle admits

void PreparationMyEquipmentSetViewController::SetArenaRankElement(bool isArena) {
  auto* player = PlayerController::inst.get();
  arenaRankElement = isArena && player ? gr().arenaRankData.Find(player->playerStatus.pvpve_rank_info) : nullptr;
}

bool PreparationMyEquipmentSetViewController::IsAnyBroken(const EquipSet& set,
                                                          const std::vector<InventoryListResponsePacket::Bag>& bags) {
  return std::ranges::any_of(CommonUtil::GetEquipList(set.equipItemList, bags),
                             [](auto& item) { return item.itemElement() && !EquipSetManager::IsWhole(item); });
}

std::optional<TextKey> PreparationMyEquipmentSetViewController::Refusal(const EquipSet& set) const {
  auto season = [&] {
    return CommonUtil::IsEquippedWithSeasonEquipment(
        CommonUtil::GetEquipList(set.equipItemList, equipSetManager->BagItemList()));
  };
  if (auto* battle = battleRoyalElement) {
    if (!battle->IsDungeonTierWithinRange(static_cast<int32_t>(set.inspection))) return Text::DLobbyUI53;
    if (set.inspection < battle->needInspection) return Text::DLobbyUI52;
    if (battle->needEquipSeasonId >= 1 && season() != battle->needEquipSeasonId) return Text::DLobbyUI67;
  }
  if (arenaRankElement && arenaRankElement->needSeasonEquip && season() != PlayerController::inst->arenaSeasonId()) {
    return Text::DLobbyUI67;
  }
  return {};
}

Task PreparationMyEquipmentSetViewController::OnSelectMySetListTask(Ref<MySetBar> bar) {
  {
    auto busy = taskBlockGroup.Block("UpdateEquipSet");
    Connecting overlay;
    co_await PlayerController::UpdateEquipSet(static_cast<size_t>(bar->equipSetIndex));  // it may have grown stronger
  }
  co_await MyEquipmentSetViewController::OnSelectMySetListTask(bar);
  auto* set = SelectedSet();
  if (!set) co_return;
  auto& button = *view->loadEquipSetButton;
  bool broken = IsAnyBroken(*set, equipSetManager->BagItemList());
  UIExtension::CanvasGroup(button.object()).alpha(broken ? 0.5f : 1);
  if (view->myEquipSet->IsEmpty()) co_return;
  button.color(Refusal(*set) ? UIUtil::DefaultUnavailableColor : UIUtil::DefaultAvailableColor);
}

void PreparationMyEquipmentSetViewController::OnLoadEquipSetButton() {
  auto* set = SelectedSet();
  if (!set || taskBlockGroup.isBlocking()) return;
  auto refusal = Refusal(*set);
  if (!refusal && IsAnyBroken(*set, equipSetManager->BagItemList())) refusal = Text::DMyEquipSetUI21;
  if (refusal) return InformTextWindow::ShowText(Say(*refusal));
  MyEquipmentSetViewController::OnLoadEquipSetButton();
}
