/*
 * Answers the room, bag, object and result requests of a dungeon match on the client, out of the
 * state's own fields. The constructor prepares the room, Begin opens the battle royal controller
 * with it, and OnSendPacket turns requests into Receive calls. Finds enter through GetItem and
 * leave through SubItem, which change the bags that SendBag and SendPlayerData report. Escape has
 * to run before the result is asked for: it fills apprisalDatas and gainMoney, and the result and
 * gold answers just read them.
 */
#include "tutorial/MatchSimulation.h"

#include "api/Equipment.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/ShopItemData.h"
#include "field/MobDropManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"

using Item = InventoryListResponsePacket::Bag;

DungeonControllerState::DungeonControllerState() {
  // The player controller must exist before this state is constructed, as the room is made up from
  // its number and from the current field.
  auto& player = *PlayerController::inst;
  // The duration is more than thirty years in seconds, so the match does not run out of time
  // during the lesson.
  PvpRoomDetailInfo room{.rule = FieldVsRule::PvPvEBattleRoyal,
                         .duration_sec = 999999999,
                         .maximum_join = 15,
                         .map_no = FieldOf(SceneManager::currentField(), &FieldElement::field_no),
                         .any_master_id = dungeonNo,
                         .roomMode = PvpRoomMode::Dungeon,
                         .alivePlayerNum = 1};
  room.teamInfoS = {{.team_type = TeamType::Pc, .leader_character_no = player.playerNo}};
  room.playerInfoS = {{.character_no = player.playerNo, .team_type = TeamType::Pc}};
  roomDetail.info = std::move(room);
}

void DungeonControllerState::OnStart() { beginning = CommonUtilBase::StartTask(Begin()); }

Task DungeonControllerState::Begin() {
  co_await NextFrame();
  // A battle royal dungeon that is already running is kept and not created twice. The mode is
  // asked again afterwards, because only then is there a controller to hold on to, and isFinish
  // comes last so that the state counts as done with the room in place.
  if (!GameSystem::isPvPvEDungeon()) co_await PvPvEBattleRoyalController::Create(*roomDetail.info);
  if (GameSystem::isPvPvEDungeon()) roomController = GameSystem::battleRoyal();
  isFinish(true);
}

void DungeonControllerState::OnFinally() {
  // Begin is stopped first, so that it cannot go on and create a controller after the cleanup. If
  // it was stopped early, roomController is still empty and there is nothing to destroy.
  beginning.Stop();
  if (roomController) Destroy(&roomController->object());
}

// --- answers

void DungeonControllerState::OnSendPacket(const AnyRequest& request) {
  switch (request->packetId()) {
    case PACKET_TYPE_PVP_GET_ROOM_DETAIL:
      return Receive(roomDetail);
    case PACKET_TYPE_PVPVE_BATTLE_ROYAL_CIRCLE_DATA:
      return Receive(PvPvEBattleRoyalCircleDataResponsePacket());
    case PACKET_TYPE_PVPVE_BATTLE_ROYAL_PLAYER_DATA:
      return SendPlayerData();
    case PACKET_TYPE_PVPVE_BATTLE_ROYAL_RESULT:
      return Receive(PvPvEBattleRoyalResultResponsePacket{.result = GAMEAPIRESULT_OK,
                                                          .is_escaped = true,
                                                          .apprisal_data_array = apprisalDatas,
                                                          .new_old_durability_info = {{}}});
    case PACKET_TYPE_PVPVE_BATTLE_ROYAL_SUBBAG_TO_GOLD:
      return Receive(
          PvPvEBattleRoyalSubbagToGoldResponsePacket{.result = GAMEAPIRESULT_OK, .gain_base_gold = gainMoney});
    default:
      break;
  }
  // The requests from here on carry fields that the answer depends on, so they are matched by type
  // and not by packet number alone.
  if (auto* bag = RequestOf<InventoryListByPage2Request>(request)) return SendBag(*bag);
  if (auto* object = RequestOf<PvPvEBattleRoyalObjectInteractRequestPacket>(request)) {
    return OnInteract(object->object_id);
  }
  if (auto* pick = RequestOf<DropPickRequest>(request)) {
    // The request names the drop by its unique number, so the item is looked up among the drops on
    // the field. A drop without an item element is passed over, and a match puts one piece into
    // the bag.
    for (auto& drop : SceneManager::mobDropManager->objectList()) {
      if (drop->uid == pick->drop_unique_id && drop->itemElement) return GetItem(drop->itemElement->itemNo, 1);
    }
  }
  if (auto* use = RequestOf<PvPvEBattleRoyalUseItemRequestPacket>(request)) {
    // SubItem runs while the answer is being built, so the count sent is the one after use: 1 out
    // of a stack of 3 reports 2. What the item does to the player is handled by PlayerStatusState,
    // which watches the same request.
    Receive(PvPvEBattleRoyalUseItemResponsePacket{
        .result = GAMEAPIRESULT_OK, .item_no = use->item_no, .result_item_count = SubItem(use->item_no, 1)});
  }
}

void DungeonControllerState::SendBag(const InventoryListByPage2Request& request) {
  // The whole bag goes out as a single page; the packet index and page of the request are sent
  // back with it.
  auto send = [&](const std::vector<Bag>& items, int32_t capacity) {
    Receive(InventoryListByPage2ResponsePacket{.result = GAMEAPIRESULT_OK,
                                               .packet_index = request.packet_index,
                                               .capacity = capacity,
                                               .maxSplit = 1,
                                               .splitIdx = request.page,
                                               .dataS = items});
  };
  ConstData& constants = gr().constData;
  if (request.type == InventoryType::PVPVE_IN_MEMORY_KILLBAG) send({}, 0);
  if (request.type == InventoryType::PVPVE_IN_MEMORY_POUCH) {
    send(pouches, constants.GetValue("PvPvEBattleRoyalPouchLimitBase", 100));
  }
  if (request.type == InventoryType::PVPVE_IN_MEMORY_SUBBAG) {
    send(subbags, constants.GetValue("PvPvEBattleRoyalSubBagLimitBase", 15));
  }
}

/// Takes the key that a locked door or box uses up.
void DungeonControllerState::OnInteract(int32_t objectId) {
  auto* object = SceneManager::battleRoyalObjectManager->GetObject(objectId);
  if (!object || !object->element->requireKeyItem()) return;
  using enum PvPvEBattleRoyalObjectElement::ObjectType;
  auto type = object->element->type;
  // The status is read before the key is taken, so a door that is no longer locked, or a box that
  // is no longer waiting, costs nothing.
  bool isClosedDoor = type == Door && object->status() == PvPvEBattleRoyalObjectStatus_DoorLocked;
  bool isClosedBox = (type == TreasureBox || type == TreasureBox_Disappear || type == TreasureBox_Party) &&
                     object->status() == PvPvEBattleRoyalObjectStatus_Waiting;
  if (isClosedDoor || isClosedBox) SubItem(object->element->interactCondition1, 1);
}

void DungeonControllerState::SendPlayerData() {
  auto& player = *PlayerController::inst;
  PvPvEBattleRoyalGlobalsPlayerData data{.character_no = player.playerNo,
                                         .team_type = static_cast<int32_t>(player.teamType),
                                         .hp_per = player.stHpRate,
                                         .weapon_type = player.GetEquipWeaponCategory(),
                                         .d_level = 1,
                                         .character_name = player.playerName};
  // Keys are gathered from subbags alone and sent with the current server time. GetItem and
  // SubItem call this after a key changes hands, so the list has to be built from the bags anew.
  for (auto& item : subbags) {
    if (!std::ranges::count(gr().pvPvEBattleRoyalObjectData.consumeKeyItemNos(), item.itemNo)) continue;
    data.have_key_item_array.push_back(
        {item.itemNo, item.itemCount, SceneManager::serverTimeManager->SeverTimeInSeconds()});
  }
  Receive(PvPvEBattleRoyalPlayerDataResponsePacket{
      .result = GAMEAPIRESULT_OK, .player_data_array = {std::move(data)}, .is_all_object = true});
}

// --- what the player carries

std::vector<Item>* DungeonControllerState::BagFor(int32_t itemNo) {
  // Null means that the item has no place in the match bags; GetItem then adds nothing and SubItem
  // takes nothing and returns 0.
  auto* element = gr().itemData.Find(itemNo);
  if (!element || !element->pvpvePickToSubBag) return nullptr;
  return element->isPvpvePickToRelicBag() ? &subbags : &pouches;
}

void DungeonControllerState::GetItem(int32_t itemNo, int32_t count) {
  auto* bag = BagFor(itemNo);
  if (!bag) return;
  // The element needs no null test here, since BagFor returns a bag only for items it has found.
  bool stacks = gr().itemData.Find(itemNo)->maxStack > 1;
  auto held = std::ranges::find(*bag, itemNo, &Bag::itemNo);
  if (stacks && held != bag->end()) {
    held->itemCount += count;
  } else {
    // Three pieces of a stacking item make one entry with a count of 3; three of a non-stacking
    // item make three entries of 1, with a unique number for each.
    for (int32_t i = 0; i < (stacks ? 1 : count); ++i) {
      bag->push_back({.itemUniqueNo = ++itemUidCounter, .itemNo = itemNo, .itemCount = stacks ? count : 1});
    }
  }
  if (std::ranges::count(gr().pvPvEBattleRoyalObjectData.consumeKeyItemNos(), itemNo)) SendPlayerData();
}

int32_t DungeonControllerState::SubItem(int32_t itemNo, int32_t count) {
  auto* bag = BagFor(itemNo);
  int32_t left = 0;
  while (bag && count > 0) {
    // The search starts over in each round, because erasing an emptied stack makes the iterator
    // invalid. Running out of stacks early ends the loop without an error.
    auto held = std::ranges::find(*bag, itemNo, &Bag::itemNo);
    if (held == bag->end()) break;
    int32_t taken = std::min(held->itemCount, count);
    count -= taken;
    left = held->itemCount -= taken;
    if (!left) bag->erase(held);
  }
  if (std::ranges::count(gr().pvPvEBattleRoyalObjectData.consumeKeyItemNos(), itemNo)) SendPlayerData();
  return left;
}

void DungeonControllerState::GetItemsFromObj(int32_t battleRoyalObjId) {
  auto* object = gr().pvPvEBattleRoyalObjectData.Find(battleRoyalObjId, 0);
  if (!object || !object->dropTableId) return;
  // Every row of the drop table yields one piece; no chances are rolled, so the same object gives
  // the same finds.
  for (auto* drop : gr().monsterDropData.Find(object->dropTableId)) GetItem(drop->itemNo, 1);
}

// --- the result

void DungeonControllerState::Escape() {
  Receive(CommandPacket{{"PvPvEBattleRoyalEscape", std::to_string(PlayerController::inst->playerNo)}});
  // The totals start from nothing, so that a second escape does not add to the first. The bags
  // themselves are left as they are.
  gainMoney = 0;
  // Opened boxes get their numbers from 1000001 upwards, well away from itemUidCounter, which
  // counts up from 1 for the finds.
  boxCounter = 1000000;
  apprisalDatas.clear();
  for (auto* bag : {&subbags, &pouches}) {
    for (auto& entry : *bag) {
      auto found = Appraise(entry);
      if (found) apprisalDatas.push_back({entry.itemUniqueNo, entry.itemNo, *found});
    }
  }
}

std::optional<Item> DungeonControllerState::Appraise(const Bag& entry) {
  Bag found = entry;
  auto* element = gr().itemData.Find(entry.itemNo);
  if (!element) return {};
  auto& contents = gr().randomBoxData.Find(entry.itemNo);
  // A box is replaced by the first row of its contents, while a box without rows stays a box. The
  // element is then fetched again, so that quality and price belong to the content and not to the
  // box.
  if (element->itemSubKindType() == ItemElement::NewItemSubKind::RANDOM_BOX && !contents.empty()) {
    found = {.itemUniqueNo = ++boxCounter, .itemNo = contents[0]->itemNo, .itemCount = 1};
    element = gr().itemData.Find(found.itemNo);
    if (!element) return {};
  }
  AddQuality(found, *element);
  // Only what cannot go to the inventory is turned into gold: 3 pieces at a sell price of 50 add
  // 150.
  if (!element->canToInventory) gainMoney += element->sellPriceGold * found.itemCount;
  return found;
}

void DungeonControllerState::AddQuality(Bag& item, const ItemElement& element) {
  if (element.isEquipment()) {
    item.durabilityData = {element.initialMaxDurability, element.initialMaxDurability};
    item.relotteryData = {element.randomStatusRelotteryAvgLimit, element.randomStatusRelotteryAvgLimit};
  }
  // The build rate has to be set before CalcParam below, which works it into the item's status.
  if (element.buildStatusRateId) {
    auto& rates = gr().itemBuildStatusRateData.Find(element.buildStatusRateId);
    item.build_status_rate = rates.empty() ? 0 : rates[0]->value;
    item.itemAttributeData = gr().itemAttributeLotteryData.GetItemAttribute(element, true);
  }
  item.equip_status = CommonUtil::CalcParam(element, item.upgrade_count, item.build_status_rate);
  auto* groups = element.randomStatusId ? gr().itemRandomStatusData.FindGroupTable(element.randomStatusId) : nullptr;
  if (!groups) return;
  auto& statuses = gr().itemRandomStatusData.Find(element.randomStatusId);
  for (int32_t group : *groups) {
    // One status is added for a group, from the first row that belongs to it. Groups without a row
    // or without values are skipped and the rest still count.
    auto* status = First(statuses, [group](auto& row) { return row.group == group; });
    if (!status) continue;
    auto& values = gr().itemRandomStatusValueData.Find(status->valueId);
    if (values.empty()) continue;
    item.additional_status_array.push_back({.group_type = static_cast<RandomStatusGroupType>(group),
                                            .status_type = static_cast<RandomStatusType>(status->statusType),
                                            .status_rarity = values[0]->rarity,
                                            .status_value = values[0]->valueFloat,
                                            .value_id = values[0]->id,
                                            .value_index = values[0]->index});
  }
}
