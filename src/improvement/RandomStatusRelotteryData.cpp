#include "improvement/RandomStatusRelotteryData.h"

#include "api/Account.h"
#include "api/Results.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "net/AskServer.h"
#include "tutorial/TutorialManager.h"

Task RandomStatusRelotteryData::Initialize() {
  co_await InventoryAndEquipDataController::Initialize();
  auto answer =
      co_await Exchange<ItemRandomStatusGetLastDrawnResponsePacket>(ItemRandomStatusGetLastDrawnRequestPacket());
  if (!answer) co_return;
  bool isHeld = CheckPossession(InventoryType::BAG_EQUIP, answer->item_unique_no);
  lastDrawn = isHeld ? *answer : ItemRandomStatusGetLastDrawnResponsePacket();
}

bool RandomStatusRelotteryData::CanRecover(const Bag& item) {
  return item.relotteryData.left_amount < 1 &&
         item.relotteryData.relottery_recover_count < item.itemElement()->randomStatusRelotteryRecoverLimit;
}

bool RandomStatusRelotteryData::IsTarget(const Bag& item) {
  auto* element = item.itemElement();
  return element && element->relotteryRandomstatusId > 0 && element->relotteryCostId > 0 &&
         !item.additional_status_array.empty() && item.relotteryData.amount_limit > 0 &&
         item.upgrade_count >= element->upgMaxLv && (item.relotteryData.left_amount > 0 || CanRecover(item));
}

const ItemRandomStatusRelotteryElement* RandomStatusRelotteryData::CostOf(const Bag& item) {
  auto& draws = item.relotteryData;
  return gr().itemRandomStatusRelotteryData.Find(item.itemElement()->relotteryCostId,
                                                 draws.amount_limit - draws.left_amount + 1);
}

int32_t RandomStatusRelotteryData::HeldMaterial(const Bag& item) const {
  auto* cost = CostOf(item);
  return cost ? GetPossessionCountWithoutLocked(cost->materialItemNo) : 0;
}

RandomStatusRelotteryData::Bags RandomStatusRelotteryData::GetTargetItemList() const {
  Bags targets = SearchAll(InventoryType::BAG_EQUIP, IsTarget);
  for (Bag& item : targets) {
    auto* cost = CostOf(item);
    item.hasRelotteryItem = cost && GetPossessionCount(InventoryType::BAG, cost->materialItemNo) >= cost->materialCount;
  }
  return targets;
}

Task RandomStatusRelotteryData::Refetch() {
  co_await CommonApi::GetCharaMoneyStart();
  co_await Initialize();
  target = SearchUid(target.itemUniqueNo).value_or(target);
}

TaskOf<ServerApiResult> RandomStatusRelotteryData::Draw() {
  auto* cost = CostOf(target);
  ItemRandomStatusDrawRequestPacket request{target.itemUniqueNo, cost ? cost->materialItemNo : 0,
                                            TutorialManager::enable()};
  auto answer = co_await Exchange<ItemRandomStatusDrawResponsePacket>(request);
  if (!answer) co_await Refetch();
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return ResultOf(answer);
  lastDrawn = {answer->item_unique_no, answer->additional_status_array};
  target.relotteryData.left_amount = std::max(0, target.relotteryData.left_amount - 1);
  UpdateItemInfo(target);
  if (cost) DumpItem(InventoryType::BAG, cost->materialItemNo, cost->materialCount);
  co_await CommonApi::GetCharaMoneyStart();
  co_return GAMEAPIRESULT_OK;
}

TaskOf<ServerApiResult> RandomStatusRelotteryData::Keep(std::vector<uint8_t> places) {
  ItemRandomStatusChangeRequestPacket request{target.itemUniqueNo, std::move(places)};
  auto answer = co_await Exchange<ItemRandomStatusChangeResponsePacket>(request);
  if (!answer) co_await Refetch();
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return ResultOf(answer);
  target.additional_status_array = answer->additional_status_array;
  UpdateItemInfo(target);
  lastDrawn = {};
  co_return GAMEAPIRESULT_OK;
}

TaskOf<ServerApiResult> RandomStatusRelotteryData::Recover(int32_t recoverItemNo) {
  ItemRandomStatusRecoverRelotteryAmountRequestPacket request{target.itemUniqueNo, recoverItemNo};
  auto answer = co_await Exchange<ItemRandomStatusRecoverRelotteryAmountResponsePacket>(request);
  if (!answer) co_await Refetch();
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return ResultOf(answer);
  target.relotteryData.left_amount = answer->left_relottery_amount;
  target.relotteryData.relottery_recover_count = answer->relottery_count;
  UpdateItemInfo(target);
  co_return GAMEAPIRESULT_OK;
}

void RandomStatusRelotteryData::Discard() {
  TellServer(ItemRandomStatusDiscardLastDrawnRequestPacket());
  lastDrawn = {};
}
