/*
 * Declares the requests and replies about single items: use, dump, lock, sale, buyback, status,
 * garage moves and the crystal case. A request and its reply are separate types that share one
 * packetId, and that number ties the two together. Each type either defines its own Fields or
 * takes its content from OnlyResult or EmptyMessage. The member defaults matter, since some
 * replies may leave out their last fields and the defaults are then what a caller sees.
 */
#pragma once
#include "net/messages/Inventory.h"

// These numbers are agreed with the server, so one can't be changed on this side alone. Most of
// them serve both a request and its reply; PACKET_TYPE_INVENTORY_COUNT_EVENT has just the incoming
// message.
constexpr PacketType PACKET_TYPE_INVENTORY_LOCK{144}, PACKET_TYPE_INVENTORYUSE{147}, PACKET_TYPE_INVENTORYDUMP{148},
    PACKET_TYPE_INVENTORY_COUNT_EVENT{149}, PACKET_TYPE_GARAGE_MOVE_TOBAG_KBN{151}, PACKET_TYPE_BUY_ITEM{160},
    PACKET_TYPE_ITEM_STATUSUP_INFO{162}, PACKET_TYPE_ITEM_TYPE_ENHANCES{271}, PACKET_TYPE_ITEM_STATUSUP_INFO_LIST{301},
    PACKET_TYPE_INVENTORY_ITEM_DUMP2{564}, PACKET_TYPE_ITEM_BOX_CONTENTS_LIST{773}, PACKET_TYPE_SEL_SOME_ITEMS{881},
    PACKET_TYPE_ITEM_SELL_HISTORY_BUYBACK{1857}, PACKET_TYPE_CRYSTALCASE_IN{10321}, PACKET_TYPE_CRYSTALCASE_OUT{10322},
    PACKET_TYPE_CRYSTALCASE_GET_STATUS{10324};

void RegisterItemHandlingMessages(PacketRegistry& registry);

struct SellItemData {
  int64_t itemUid = 0;
  int32_t itemNo = 0, amount = 0;
};

// One status of one item. GetItemStatusResponse fills item_uid from its own head,
// GetItemStatusInfoListResponse reads it with each entry; either way an entry can be used apart
// from its reply.
struct ItemStatusInfo {
  int64_t item_uid = 0;
  int32_t statusup_no = 0, amount = 0;
};

struct InventoryUseRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORYUSE;
  int64_t outUniqueNo = 0;
  bool force_use = false;
  int32_t optionVal1 = 0;
  void Fields(Wire& w);
};

struct InventoryUseResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORYUSE;
  // The values travel as one byte, so their numbers are fixed and the gaps must stay: 6, 10 to 15
  // and 26 to 31 have no name. Names without a number count on from the one before, so a name put
  // in between would shift those after it up to the next explicit number.
  enum Result : uint8_t {
    NG,
    NG_NON,
    NG_INVENTRY_OVER,
    NG_BUFFEX_LIMIT_SAME_COUNT,
    NG_BUFFEX_LIMIT_VALUE,
    NG_BUFFEX_SLOT_NOFREE,
    NG_USER_RAID_MAX = 7,
    NG_USER_RAID_NOT_FOUND,
    NG_USER_RAID_NEAR_PORTAL,
    // Success is 16, not 0 or 1, so a test for nonzero would take NG_NON (1) for a success. More
    // failures follow above it, so comparing with >= OK is wrong too.
    OK = 16,
    NG_USER_RAID_NOT_FOUND_RECEPTION,
    NG_USER_RAID_NOT_TABLE,
    NG_USER_RAID_NOT_USE,
    NG_MAX_EXPAND,
    NG_MAX_LEAGUE_STAMINA,
    NG_BEYOND_LIMIT_LEVEL,
    NG_MAX_LEAGUE_ITEM_USE,
    // This is 24, counted on from OK = 16, and the one result after which the reply carries
    // itemNoS.
    NG_RANDOMBOX_MYBE_CANNOT_STACK,
    NG_MAX_DEFENSE_ITEM_USE,
    NG_MAX_DEFENSE_STAMINA = 32,
    NG_MAX_TOTAL_POINT_RANKING_EVENT_STAMINA,
    NG_MAX_TOTAL_POINT_RANKING_EVENT_ITEM_USE,
    NG_MAX_PETBOX,
    NG_NOT_FULL_SUBSCRIPTION,
    NG_COOLTIME
  };
  Result inResult{};
  std::vector<int32_t> itemNoS;  ///< what the box might not leave room for
  // Stays 0 when the reply ends before it, which CheckUseItemUniqueNo reads as no item named. With
  // 0 here a check for item 77 passes; with 55 it fails.
  int64_t itemUniqueNo = 0;
  std::vector<InventoryListResponsePacket::Bag> gain_itemS;

  /// Whether this may be the answer to the use of an item; some answers name none.
  bool CheckUseItemUniqueNo(int64_t targetNo) const { return itemUniqueNo == 0 || itemUniqueNo == targetNo; }
  void Fields(Wire& w);
};

// Names the stack by its unique number and gives a count. InventoryItemDumpRequestPacket does the
// same under another packet number and adds the inventory type.
struct InventoryDumpRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORYDUMP;
  int64_t outUniqueNo = 0;
  int32_t outItemDumpNum = 0;
  void Fields(Wire& w);
};

struct InventoryDumpResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORYDUMP;
  // A fresh reply holds NG, since that is 0, so it can't pass for a success before it has been
  // read.
  enum Result : uint8_t { NG, NG_EQUIP, NG_NON, OK = 16 };
  Result inResult{};
  int64_t inUniqueNo = 0;
  void Fields(Wire& w);
};

struct InventoryItemDumpRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORY_ITEM_DUMP2;
  int64_t item_uid = 0;
  int32_t item_count = 0;
  InventoryType type{};
  void Fields(Wire& w);
};

// Unlike InventoryDumpResponsePacket, this doesn't name the item, so whoever handles it must still
// know which item the request was about.
struct InventoryItemDumpResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORY_ITEM_DUMP2;
  enum Result : uint8_t { NG, NG_EQUIP, NG_NON, OK = 16 };
  Result result{};
  void Fields(Wire& w);
};

struct ItemLockRequest {
  static constexpr auto packetId = PACKET_TYPE_INVENTORY_LOCK;
  int64_t item_uid = 0;
  bool locked = false;
  void Fields(Wire& w);
};

// A type of its own even without members, so that the registry and its handlers can tell this
// answer from others built on OnlyResult.
struct ItemLockResponse : OnlyResult<PACKET_TYPE_INVENTORY_LOCK> {};

// Comes without a request of its own, with one entry for each inventory it reports on.
struct InventoryCountEventPacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTORY_COUNT_EVENT;
  std::vector<InventoryCountInfo> inventory_count_info_array;
  void Fields(Wire& w);
};

struct SellSomeItemsRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_SEL_SOME_ITEMS;
  std::vector<ItemUidAndAmount> items;
  void Fields(Wire& w);
};

struct SellSomeItemsResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_SEL_SOME_ITEMS;
  // Starts as a failure, so a reply that was never filled in doesn't count as a sale.
  ServerApiResult result = GAMEAPIRESULT_FAIL;
  // Lists the items that were sold, with their amounts, so it need not match the list in the
  // request.
  std::vector<SellItemData> successSellItems;
  void Fields(Wire& w);
};

struct ItemSellHistoryBuybackRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEM_SELL_HISTORY_BUYBACK;
  int32_t historyIndex = 0;
  int64_t itemUid = 0;
  int32_t itemNo = 0;
  void Fields(Wire& w);
};

struct ItemSellHistoryBuybackResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_SELL_HISTORY_BUYBACK;
  ServerApiResult result{};
  bool sendGarage = false;
  // -1 means that the reply gave no count, which keeps that case apart from a count of 0.
  int32_t buyBackCount = -1;
  void Fields(Wire& w);
};

struct BuyRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_BUY_ITEM;
  int32_t item_no = 0, amount = 0;
  void Fields(Wire& w);
};

struct BuyResponsePacket : OnlyResult<PACKET_TYPE_BUY_ITEM> {};

struct ItemBoxContentsListRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BOX_CONTENTS_LIST;
  int32_t boxItemNo = 0;
  void Fields(Wire& w);
};

struct ItemBoxContentsListResponse {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BOX_CONTENTS_LIST;
  struct ItemInfo {
    int32_t itemNo = 0, amount = 0;
  };
  ServerApiResult Result{};
  int32_t boxItemNo = 0;
  std::vector<ItemInfo> dataS;
  void Fields(Wire& w);
};

struct GetItemStatusRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEM_STATUSUP_INFO;
  int64_t item_uid = 0;
  void Fields(Wire& w);
};

struct GetItemStatusResponse {
  static constexpr auto packetId = PACKET_TYPE_ITEM_STATUSUP_INFO;
  int64_t item_uid = 0;
  // arosal_count takes 16 bits in the message though it is wider here, so it can't exceed 65535.
  int32_t owner_player_no = 0, arosal_count = 0;
  std::vector<ItemStatusInfo> statusup_infoS;
  void Fields(Wire& w);
};

// Names no item; the reply lists statuses with the item that each belongs to.
struct GetItemStatusListRequest : EmptyMessage<PACKET_TYPE_ITEM_STATUSUP_INFO_LIST> {};

struct GetItemStatusInfoListResponse {
  static constexpr auto packetId = PACKET_TYPE_ITEM_STATUSUP_INFO_LIST;
  std::vector<ItemStatusInfo> infoS;
  void Fields(Wire& w);
};

struct ItemTypeEnhancesRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEM_TYPE_ENHANCES;
  int64_t targetItemUniqueID = 0;
  int32_t enhanceTypeID = 0;
  void Fields(Wire& w);
};

struct ItemTypeEnhancesResponse : OnlyResult<PACKET_TYPE_ITEM_TYPE_ENHANCES> {};

struct GarageMovetoBagRequest {
  static constexpr auto packetId = PACKET_TYPE_GARAGE_MOVE_TOBAG_KBN;
  int64_t item_uid = 0;
  int32_t amount = 0;
  // A move to the bag needs only the source set; another target must be put in to_type. Both are
  // sent as one byte.
  InventoryType type{}, to_type = InventoryType::BAG;
  void Fields(Wire& w);
};

struct GarageMovetoBagRespons {
  static constexpr auto packetId = PACKET_TYPE_GARAGE_MOVE_TOBAG_KBN;
  // The state of one side of the move. The inventory is kept as a plain number here, not as an
  // InventoryType, so comparing it with one takes a cast.
  struct ItemMoveResult {
    int32_t inventoryType = 0, itemNo = 0;
    int64_t itemUniqueNo = 0;
    int32_t itemCount = 0;
    void Fields(Wire& w);
  };
  ServerApiResult result{};
  // Filled only after a success that brings them; otherwise both stay all zero, so check the
  // result and itemUniqueNo before using them.
  ItemMoveResult fromItemInfo, toItemInfo;
  void Fields(Wire& w);
};

struct CrystalCaseInRequestPacketPacket {
  static constexpr auto packetId = PACKET_TYPE_CRYSTALCASE_IN;
  int64_t item_uid = 0;
  void Fields(Wire& w);
};

struct CrystalCaseInResponsePacket : OnlyResult<PACKET_TYPE_CRYSTALCASE_IN> {};

struct CrystalCaseOutRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CRYSTALCASE_OUT;
  int64_t item_uid = 0;
  // Has no named default, unlike to_type of the garage request, so the caller has to choose the
  // target.
  InventoryType dst_inventory{};
  void Fields(Wire& w);
};

struct CrystalCaseOutResponsePacket : OnlyResult<PACKET_TYPE_CRYSTALCASE_OUT> {};
struct CrystalCaseGetStatusRequestPacket : EmptyMessage<PACKET_TYPE_CRYSTALCASE_GET_STATUS> {};

struct CrystalCaseGetStatusResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CRYSTALCASE_GET_STATUS;
  // Six totals in the order of the message; Fields passes them in this same order, without a count
  // or result.
  int32_t add_mhp = 0, add_atk = 0, add_matk = 0, add_add_def = 0, add_add_mdef = 0, add_dex = 0;
  void Fields(Wire& w);
};

// These two have no number, so no message of the server becomes one.

struct PocketInfoResponsePacket {
  struct PocketItem {
    int32_t pocketItemNo = 0;
    // One byte, so a pocket holds at most 255 by this message.
    uint8_t pocketItemCount = 0;
  };
  std::vector<PocketItem> inPocketItem;
  void Fields(Wire& w);
};

struct PocketSetResponsePacket {
  enum Result : uint8_t { NG, NG_NON, OK = 16 };
  Result inResult{};
  void Fields(Wire& w);
};
