#pragma once
#include "api/Exchange.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Improvement.h"
#include "net/messages/ItemHandling.h"

/// What the player does with items.
namespace CommonApi {

/// An answer that names another item belongs to another use.
inline auto UseItemStart(int64_t item_uid, bool force_use, int32_t optionVal1) {
  return Exchange<InventoryUseResponsePacket>(InventoryUseRequestPacket{item_uid, force_use, optionVal1},
                                              [=](auto& answer) { return answer.CheckUseItemUniqueNo(item_uid); });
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

}  // namespace CommonApi
