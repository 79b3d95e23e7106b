/*
 * Declares the messages of the player market together with those of the lucky box, the shop and
 * the serial keys. In the market, productsNo names a listing: a search brings it, and the requests
 * to buy, withdraw or look at an item send it back. A finished sale is an AuctionBidInfo with a
 * transactionNo of its own. Request and reply share a packetId, and replies that bring nothing but
 * a result derive from OnlyResult.
 */
#pragma once
#include "net/messages/Inventory.h"

// The constants for the market say AUCTION where the types say UserMarket: SALES_START goes with
// UserMarketRegistProducts, SALES_FINISH with UserMarketUnRegistProducts, DISPLAY_LIST with the
// search and BID_LIST with the transactions.
constexpr PacketType PACKET_TYPE_SHOP_PRODUCT_CONSUME{9}, PACKET_TYPE_SHOP_RANDOMSTATUSPRODUCT_GAIN{448},
    PACKET_TYPE_SHOP_STORE_BOX_RECEIVE{519}, PACKET_TYPE_EVENT_SERIALKEY{535}, PACKET_TYPE_AUCTION_SALES_START{9217},
    PACKET_TYPE_AUCTION_SALES_FINISH{9218}, PACKET_TYPE_AUCTION_DISPLAY_LIST{9219}, PACKET_TYPE_AUCTION_BUY{9220},
    PACKET_TYPE_AUCTION_BID_LIST{9221}, PACKET_TYPE_AUCTION_ITEM_DETAIL{9222}, PACKET_TYPE_LUCKY_BOX_GET_TP{13137},
    PACKET_TYPE_LUCKY_BOX_BUY{13138};

void RegisterMarketMessages(PacketRegistry& registry);

/// How the market search sorts.
enum class AuctionOrder : int32_t {
  // The values go out as one byte and count up from 0 to 18, so new ones belong at the end. Each
  // ascending order is odd and its descending partner the next number: PriceAsc is 7, PriceDesc 8.
  None,
  DisplayNoAsc,
  DisplayNoDesc,
  CategoryAsc,
  CategoryDesc,
  ItemNoAsc,
  ItemNoDesc,
  PriceAsc,
  PriceDesc,
  ItemTierAsc,
  ItemTierDesc,
  ItemRarityAsc,
  ItemRarityDesc,
  ItemBuildLvAsc,
  ItemBuildLvDesc,
  ItemBuildStatusRateAsc,
  ItemBuildStatusRateDesc,
  ItemBuildDurabilityRateAsc,
  ItemBuildDurabilityRateDesc
};

/// An item that a player offers.
struct AuctionDisplayInfo {
  int64_t productsNo = 0;
  int32_t ownerNo = 0, itemNo = 0;
  int64_t itemUid = 0;
  // A listing can be sold in parts, so the two counts are separate and may differ.
  int32_t totalItemCount = 0, currentItemCount = 0;
  int64_t price = 0;
  // buildStatusRate does not come with the entry itself; it stays 0 if the search reply leaves out
  // its column of rates.
  int32_t buildCount = 0, buildStatusRate = 0;
  std::optional<std::string> password;
  bool premiumFlg = false, premiumBuyerFlg = false;
  int32_t createdDate = 0, expireDate = 0;
  // Set from a column behind the list of the search reply, like buildStatusRate, so it too may be
  // left at its default.
  DateTime getDate;

  const ItemElement* itemElement() const;
  void Fields(Wire& w);
};

struct AuctionBidInfo {
  int64_t transactionNo = 0, productsNo = 0;
  int32_t itemNo = 0, itemCount = 0;
  int64_t price = 0;
  int32_t sellerPlayerNo = 0, buyerPlayerNo = 0;
  void Fields(Wire& w);
};

struct LuckyBoxGetTPRequestPacket : EmptyMessage<PACKET_TYPE_LUCKY_BOX_GET_TP> {};

struct UserMarketRegistProductsRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_SALES_START;
  int64_t itemUid = 0;
  int32_t amount = 0;
  int64_t price = 0;
  // Sent even when empty, unlike the optional password of AuctionDisplayInfo.
  std::string password;
  int64_t premiumUid = 0;
  bool isPremiumBuyer = false;
  void Fields(Wire& w);
};

struct UserMarketUnRegistProductsRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_SALES_FINISH;
  int64_t productsNo = 0;
  void Fields(Wire& w);
};

// The filters of a market search. All of them are sent every time, so a filter that isn't wanted
// goes out with its default. The order of the members here is not that of the message; a new one
// has to be placed in Fields where the server expects it.
struct UserMarketProductsSearchRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_DISPLAY_LIST;
  int32_t limit = 0;  ///< the most listings to return
  bool onlyOwn = false;
  int32_t minItemNo = 0, maxItemNo = 0;
  std::vector<int32_t> searchItemNos;  ///< at most 255
  // 32 bits here but 16 in the message, so larger numbers don't survive.
  int32_t fullCategoryMin = 0, fullCategoryMax = 0;
  // By default sorted by display number alone, as the second order is None.
  AuctionOrder order1 = AuctionOrder::DisplayNoAsc, order2 = AuctionOrder::None;
  int32_t orderStartIndex = 0;
  bool excludePremiumBuyer = false, excludePasswordProduct = false;
  // The defaults let every price from 0 up pass. The other upper bounds in this struct start at 0
  // instead.
  int64_t minPrice = 0, maxPrice = INT64_MAX;
  int32_t search_item_tier_min = 0, search_item_tier_max = 0;
  int32_t search_item_rarity_min = 0, search_item_rarity_max = 0;
  int64_t search_display_no = 0;
  int32_t search_owner_character_no = 0, search_item_relottery_amount = 0, search_item_durability = 0;
  bool search_enable_rank_flg = false;
  // Both the outer list and each inner one are sent with an 8-bit count, so neither may have more
  // than 255 entries.
  std::vector<std::vector<int32_t>> search_item_random_status_types_list;
  int32_t search_item_build_lv = 0, search_item_build_status_rate_min = 0, search_item_build_status_rate_max = 0;
  // The size is part of the format, as the ids are sent without a count; the braces make unused
  // places 0.
  std::array<int32_t, 5> search_item_attribute_id_array{};
  int32_t season_id = 0;
  void Fields(Wire& w);
};

struct UserMarketBuyProductsRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_BUY;
  int64_t productsNo = 0;
  std::string password;
  int64_t premiumUid = 0;
  void Fields(Wire& w);
};

struct UserMarketTransactionRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_BID_LIST;
  // Sent as a single byte, so keep it between 0 and 255, unlike the 32-bit limit of the product
  // search.
  int32_t limit = 0;
  int64_t startTransactionNo = 0;
  int32_t targetItemNo = 0, buyerPlayerNo = 0, sellerPlayerNo = 0;
  int64_t productsNo = 0;
  void Fields(Wire& w);
};

struct UserMarketItemDetailRequest {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_ITEM_DETAIL;
  int64_t itemUid = 0, productsNo = 0;
  void Fields(Wire& w);
};

struct LuckyBoxBuyRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_LUCKY_BOX_BUY;
  bool is_multi = false;
  void Fields(Wire& w);
};

struct ShopProductConsumeRequest {
  static constexpr auto packetId = PACKET_TYPE_SHOP_PRODUCT_CONSUME;
  // Has to be spelled out, since the constructors below would otherwise take the default one away.
  ShopProductConsumeRequest() = default;
  // Leaves game_product_id at 0, so the product is named by product_no alone.
  ShopProductConsumeRequest(int32_t product_no, int32_t target_character_no, bool at_offline)
      : product_no(product_no), target_character_no(target_character_no), at_offline(at_offline) {}
  /// A product named by `game_product_id` has no other number.
  ShopProductConsumeRequest(int32_t, int32_t target_character_no, bool at_offline, int32_t game_product_id)
      : target_character_no(target_character_no), at_offline(at_offline), game_product_id(game_product_id) {}

  int32_t product_no = 0, target_character_no = 0;
  bool at_offline = false;
  int32_t game_product_id = 0;
  void Fields(Wire& w);
};

struct ShopRandomStatusProductGainRequest {
  static constexpr auto packetId = PACKET_TYPE_SHOP_RANDOMSTATUSPRODUCT_GAIN;
  int32_t game_product_id = 0, target_character_no = 0;
  void Fields(Wire& w);
};

struct ShopStoreBoxReceiveRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_SHOP_STORE_BOX_RECEIVE;
  bool to_inventory_mode = false;
  void Fields(Wire& w);
};

struct SerialKeyRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_EVENT_SERIALKEY;
  int32_t eventId = 0;
  void Fields(Wire& w);
};

struct UserMarketRegistProductsResponse : OnlyResult<PACKET_TYPE_AUCTION_SALES_START> {};
struct ShopProductConsumeResponse : OnlyResult<PACKET_TYPE_SHOP_PRODUCT_CONSUME> {};

struct UserMarketUnRegistProductsResponse {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_SALES_FINISH;
  ServerApiResult result{};
  int64_t gainMoney = 0, productsNo = 0;
  void Fields(Wire& w);
};

struct UserMarketProductsSearchResponse {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_DISPLAY_LIST;
  bool existRepeat = false;
  // Each entry is completed from up to two columns behind the list, matched by position, so
  // entries mustn't be sorted or removed before Fields is done.
  std::vector<AuctionDisplayInfo> infos;
  void Fields(Wire& w);
};

struct UserMarketBuyProductsResponse {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_BUY;
  ServerApiResult result{};
  int64_t payedMoney = 0, productsNo = 0;
  void Fields(Wire& w);
};

struct UserMarketTransactionRespons {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_BID_LIST;
  bool existRepeat = false;
  std::vector<AuctionBidInfo> infos;
  void Fields(Wire& w);
};

struct UserMarketItemDetailResponse {
  static constexpr auto packetId = PACKET_TYPE_AUCTION_ITEM_DETAIL;
  ServerApiResult result{};
  int64_t itemUid = 0;
  // The full item with its statuses, which the listing in the search reply doesn't have.
  InventoryListResponsePacket::Bag item;
  void Fields(Wire& w);
};

struct LuckyBoxGetTPResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_LUCKY_BOX_GET_TP;
  int32_t treasure_point = 0;
  void Fields(Wire& w);
};

struct LuckyBoxBuyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_LUCKY_BOX_BUY;
  ServerApiResult result{};
  int64_t item_uid = 0;
  void Fields(Wire& w);
};

struct ShopRandomStatusProductGainResponse {
  static constexpr auto packetId = PACKET_TYPE_SHOP_RANDOMSTATUSPRODUCT_GAIN;
  ServerApiResult result{};
  // Reuses the status type of the bag, but this reply sets only status_type and status_value of
  // each entry.
  std::vector<InventoryListResponsePacket::AdditionalStatus_New> additional_status;
  void Fields(Wire& w);
};

struct ShopStoreBoxReceiveResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_SHOP_STORE_BOX_RECEIVE;
  ServerApiResult result{};
  std::vector<int64_t> create_mail_no_array;  ///< the mails that were made
  // Empty if the reply ends before the list, so test it before going through the items.
  std::optional<std::vector<InventoryListResponsePacket::Bag>> change_item_packet_list;
  void Fields(Wire& w);
};

// eventId repeats the field of the request, so the key can be matched to the event that was asked
// for.
struct SelealKeyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_EVENT_SERIALKEY;
  int32_t eventId = 0;
  ServerApiResult result{};
  std::string serialKey;
  void Fields(Wire& w);
};
