#pragma once
#include "api/Exchange.h"
#include "net/messages/Avatar.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Improvement.h"
#include "net/messages/ItemHandling.h"
#include "net/messages/Market.h"

/// What the player does with items.
namespace CommonApi {

/// An answer that names another item belongs to another use.
inline auto UseItemStart(int64_t item_uid, bool force_use, int32_t optionVal1, std::optional<double> timeOut = {}) {
  return Exchange<InventoryUseResponsePacket>(
      InventoryUseRequestPacket{item_uid, force_use, optionVal1},
      [=](auto& answer) { return answer.CheckUseItemUniqueNo(item_uid); }, timeOut);
}
inline auto BuyItemStart(int32_t item_id, int32_t amount) {
  return Exchange<BuyResponsePacket>(BuyRequestPacket{item_id, amount});
}
inline auto SelItemStart(int64_t item_uid, int32_t amount) {
  return Exchange<SelResponsePacket>(SelRequestPacket{item_uid, amount});
}
inline auto SelSomeItemsStart(std::vector<ItemUidAndAmount> itemDatas) {
  return Exchange<SellSomeItemsResponsePacket>(SellSomeItemsRequestPacket{std::move(itemDatas)});
}
inline auto ItemDecomposeStart(std::vector<int64_t> item_uids) {
  return Exchange<ItemDecomposeResponsePacket>(ItemDecomposeRequestPacket{std::move(item_uids)});
}
inline auto CharmDecomposeStart(std::vector<int64_t> item_uids) {
  return Exchange<CharmDecomposeResponsePacket>(CharmDecomposeRequestPacket{std::move(item_uids)});
}
inline auto BuildupItemStart(int64_t item_uid, int64_t cost_item_uid, int64_t bonus_item_uid) {
  return Exchange<ItemBuildupRespons>(ItemBuildupRequest{item_uid, cost_item_uid, bonus_item_uid});
}
inline auto BuildupItem2Start(int64_t item_uid, std::vector<BuildUpMaterialItemInfo> materialItems) {
  return Exchange<ItemBuildup2Respons>(ItemBuildup2Request{item_uid, std::move(materialItems)});
}
inline auto CreationStart(CreatinListRequest request) {
  return Exchange<CreationListResponsePacket>(std::move(request));
}
inline auto GetCreationLimitStart() { return Exchange<RecipeLimitGetInfoResponsePacket>(RecipeLimitGetInfoRequest()); }

inline auto ItemLockStart(int64_t item_id, bool locked) {
  return Exchange<ItemLockResponse>(ItemLockRequest{item_id, locked});
}
inline auto ItemBoxContentListGetStart(int32_t itemNo) {
  return Exchange<ItemBoxContentsListResponse>(ItemBoxContentsListRequest{itemNo});
}
inline auto ItemSellHistoryBuyback(int32_t historyIndex, int64_t unqNo, int32_t itemNo) {
  return Exchange<ItemSellHistoryBuybackResponsePacket>(ItemSellHistoryBuybackRequest{historyIndex, unqNo, itemNo});
}
inline auto ItemDurabilityRepairStart(std::vector<int64_t> item_uids) {
  return Exchange<ItemDurabilityRepairResponsePacket>(ItemDurabilityRepairRequestPacket{std::move(item_uids)});
}
inline auto ItemDurabilityRecoverStart(std::vector<int64_t> item_uids) {
  return Exchange<ItemDurabilityRecoverResponsePacket>(ItemDurabilityRecoverRequestPacket{std::move(item_uids)});
}
inline auto BuildStatusRateInheritStart(int64_t targetUid, int64_t materialUid) {
  return Exchange<ItemBuildStatusRateResponsePacket>(ItemBuildStatusRateRequestPacket{targetUid, materialUid});
}
inline auto CharmEvolveStart(std::vector<int64_t> baseItemList, std::vector<int64_t> materialItemList) {
  return Exchange<CharmEvolveResponsePacket>(
      CharmEvolveRequestPacket{std::move(baseItemList), std::move(materialItemList)});
}

inline auto AvatarColorSetInfoStart(int64_t itemUid, std::vector<Color32> color32s) {
  return Exchange<AvatarColorSetInfoResponse>(AvatarColorSetInfoRequest{itemUid, std::move(color32s)});
}
inline auto AvatarColorChangeStart(int64_t itemUid, int64_t ticketUid, uint8_t colorChangeIndex) {
  return Exchange<AvatarColorChangeResponse>(AvatarColorChangeRequest{itemUid, ticketUid, colorChangeIndex});
}
inline auto AvatarColorGetInfoStart(int64_t itemUid) {
  return Exchange<AvatarColorGetInfoResponse>(AvatarColorGetInfoRequest{itemUid});
}

inline auto LuckyBoxGetTPRequest() { return Exchange<LuckyBoxGetTPResponsePacket>(LuckyBoxGetTPRequestPacket()); }
inline auto LuckyBoxBuyRequest(bool multiSpin) {
  return Exchange<LuckyBoxBuyResponsePacket>(LuckyBoxBuyRequestPacket{multiSpin});
}

}  // namespace CommonApi
