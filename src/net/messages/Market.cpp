/*
 * Lays out the messages of the player market, the lucky box, the shop and the serial keys, and
 * registers them. A market search sends its filters in one long fixed record and gets back a list
 * of AuctionDisplayInfo, followed by optional columns that complete those same entries. The calls
 * in Fields give the order and width on the wire, which in places differ from the order and types
 * in the header.
 */
#include "net/messages/Market.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "net/Packets.h"

void RegisterMarketMessages(PacketRegistry& registry) {
  registry.Requests<UserMarketRegistProductsRequest, UserMarketUnRegistProductsRequest, UserMarketProductsSearchRequest,
                    UserMarketBuyProductsRequest, UserMarketTransactionRequest, UserMarketItemDetailRequest,
                    LuckyBoxGetTPRequestPacket, LuckyBoxBuyRequestPacket, ShopProductConsumeRequest,
                    ShopRandomStatusProductGainRequest, ShopStoreBoxReceiveRequestPacket, SerialKeyRequestPacket>();
  registry
      .Responses<UserMarketRegistProductsResponse, UserMarketUnRegistProductsResponse, UserMarketProductsSearchResponse,
                 UserMarketBuyProductsResponse, UserMarketTransactionRespons, UserMarketItemDetailResponse,
                 LuckyBoxGetTPResponsePacket, LuckyBoxBuyResponsePacket, ShopProductConsumeResponse,
                 ShopRandomStatusProductGainResponse, ShopStoreBoxReceiveResponsePacket, SelealKeyResponsePacket>();
}

// Looked up anew on each call by itemNo, so the result follows that member and nothing has to be
// kept in step.
const ItemElement* AuctionDisplayInfo::itemElement() const { return gr().itemData.Find(itemNo); }

void AuctionDisplayInfo::Fields(Wire& w) {
  w.int64(productsNo);
  w.int32(ownerNo, itemNo);
  w.int64(itemUid);
  w.int32(totalItemCount, currentItemCount);
  w.int64(price);
  w.int32(buildCount);
  // The password is there only if the listing is marked as having one, so an empty optional
  // differs from an empty text.
  if (w.present(password)) w.string2(*password);
  // Steps over a value that no member keeps; without this both premium flags would be read from
  // the wrong place.
  w.skip(1);
  w.boolean(premiumFlg, premiumBuyerFlg);
  // The entry ends here. buildStatusRate and getDate are not part of it;
  // UserMarketProductsSearchResponse fills them in after the whole list.
  w.int32(createdDate, expireDate);
}

void AuctionBidInfo::Fields(Wire& w) {
  w.int64(transactionNo, productsNo);
  w.int32(itemNo, itemCount);
  w.int64(price);
  w.int32(sellerPlayerNo, buyerPlayerNo);
}

void UserMarketRegistProductsRequest::Fields(Wire& w) {
  w.int64(itemUid);
  w.int32(amount);
  w.int64(price);
  w.string2(password);
  w.int64(premiumUid);
  w.boolean(isPremiumBuyer);
}

void UserMarketUnRegistProductsRequest::Fields(Wire& w) { w.int64(productsNo); }

void UserMarketProductsSearchRequest::Fields(Wire& w) {
  w.int32(limit);
  w.boolean(onlyOwn);
  w.int32(minItemNo, maxItemNo);
  for (auto& no : w.list8(searchItemNos)) w.int32(no);
  // Sent as 16 bits though the members have 32, so the category bounds must fit into a signed
  // 16-bit number.
  w.int16(fullCategoryMin, fullCategoryMax);
  w.uint8(order1);
  w.int32(orderStartIndex);
  w.boolean(excludePremiumBuyer, excludePasswordProduct);
  w.int64(minPrice, maxPrice);
  w.int32(search_item_tier_min, search_item_tier_max);
  w.int64(search_display_no);
  w.int32(search_owner_character_no, search_item_relottery_amount, search_item_durability);
  w.boolean(search_enable_rank_flg);
  w.int32(search_item_build_lv, search_item_build_status_rate_min, search_item_build_status_rate_max);
  // Goes out without a count: there are five ids in every request, and unused places are sent as
  // they stand.
  for (auto& id : search_item_attribute_id_array) w.int32(id);
  // The second sort order comes far behind the first, followed by the rarity bounds; the header
  // declares them side by side, so don't reorder these calls to match it.
  w.uint8(order2);
  w.int32(search_item_rarity_min, search_item_rarity_max);
  // A list of lists, each with its own 8-bit count. {{3, 5}, {7}} goes out as 2, then 2, 3, 5,
  // then 1, 7.
  for (auto& types : w.list8(search_item_random_status_types_list)) {
    for (auto& type : w.list8(types)) w.int32(type);
  }
  w.int32(season_id);
}

void UserMarketBuyProductsRequest::Fields(Wire& w) {
  w.int64(productsNo);
  w.string2(password);
  w.int64(premiumUid);
}

void UserMarketTransactionRequest::Fields(Wire& w) {
  // One byte, so a limit above 255 doesn't fit; the reply counts its entries in one byte as well.
  w.uint8(limit);
  w.int64(startTransactionNo);
  w.int32(targetItemNo, buyerPlayerNo, sellerPlayerNo);
  w.int64(productsNo);
}

void UserMarketItemDetailRequest::Fields(Wire& w) { w.int64(itemUid, productsNo); }

void LuckyBoxBuyRequestPacket::Fields(Wire& w) { w.boolean(is_multi); }

void ShopProductConsumeRequest::Fields(Wire& w) {
  w.int32(product_no, target_character_no);
  w.boolean(at_offline);
  w.int32(game_product_id);
}

void ShopRandomStatusProductGainRequest::Fields(Wire& w) { w.int32(game_product_id, target_character_no); }

void ShopStoreBoxReceiveRequestPacket::Fields(Wire& w) { w.boolean(to_inventory_mode); }

void SerialKeyRequestPacket::Fields(Wire& w) { w.int32(eventId); }

void UserMarketUnRegistProductsResponse::Fields(Wire& w) {
  w.int32(result);
  w.int64(gainMoney, productsNo);
}

void UserMarketProductsSearchResponse::Fields(Wire& w) {
  w.boolean(existRepeat);
  for (auto& info : w.list32(infos)) info.Fields(w);
  // Dates and then rates come as whole columns behind the list, without a count of their own, as
  // there is one value for each entry. With three entries the order is three entries, three dates,
  // three rates. The list must thus be complete first, and a reply with rates has the dates too.
  if (w.more()) {
    for (auto& info : infos) w.dateOrNone(info.getDate);
  }
  if (w.more()) {
    for (auto& info : infos) w.int32(info.buildStatusRate);
  }
}

void UserMarketBuyProductsResponse::Fields(Wire& w) {
  w.int32(result);
  w.int64(payedMoney, productsNo);
}

void UserMarketTransactionRespons::Fields(Wire& w) {
  w.boolean(existRepeat);
  for (auto& info : w.list8(infos)) info.Fields(w);
}

void UserMarketItemDetailResponse::Fields(Wire& w) {
  w.int32(result);
  w.int64(itemUid);
  w.record(item);
}

void LuckyBoxGetTPResponsePacket::Fields(Wire& w) { w.int32(treasure_point); }

void LuckyBoxBuyResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(item_uid);
}

void ShopRandomStatusProductGainResponse::Fields(Wire& w) {
  w.int32(result);
  if (w.more()) {
    // An entry brings just these two values; the group, rarity and ids of the status keep their
    // defaults.
    for (auto& status : w.list16(additional_status)) w.int32(status.status_type, status.status_value);
  }
}

void ShopStoreBoxReceiveResponsePacket::Fields(Wire& w) {
  w.int32(result);
  for (auto& no : w.list32(create_mail_no_array)) w.int64(no);
  // The optional is set only if the reply goes on, so a missing list can be told from one that
  // came empty.
  if (w.more(change_item_packet_list)) {
    for (auto& item : w.list32(*change_item_packet_list)) w.record(item);
  }
}

void SelealKeyResponsePacket::Fields(Wire& w) {
  // Here eventId comes before the result, the other way round from the other replies in this file
  // that have both a result and further fields.
  w.int32(eventId, result);
  w.string1(serialKey);
}
