/*
 * Declares the messages that improve, craft, repair and take apart items, with their packet
 * numbers. A request names the items by unique id, and its response holds either a bare result
 * through OnlyResult or a body that its Fields method reads. Whole items and their random statuses
 * reuse the types of InventoryListResponsePacket. Random statuses span several messages: a draw
 * offers statuses, after which they can be kept in part, fetched again or discarded.
 */
#pragma once
#include "net/messages/Inventory.h"

// The last two are above 32767, so a packet number doesn't fit in a signed 16-bit integer.
constexpr PacketType PACKET_TYPE_ITEM_BUILDUP{164}, PACKET_TYPE_WEAPON_ELEMENT_ADD{233},
    PACKET_TYPE_WEAPON_ELEMENT_STR{234}, PACKET_TYPE_RECIPE_LIMIT_GET_INFO{9729}, PACKET_TYPE_RANDOMSTATUS_DRAW{10497},
    PACKET_TYPE_RANDOMSTATUS_CHANGE{10498}, PACKET_TYPE_RANDOMSTATUS_RECOVER_RELOTTERY_AMOUNT{10499},
    PACKET_TYPE_RANDOMSTATUS_GET_LAST_DRAWN{10500}, PACKET_TYPE_RANDOMSTATUS_DISCARD_LAST_DRAWN{10501},
    PACKET_TYPE_ITEM_DURABILITY_REPAIR{12289}, PACKET_TYPE_ITEM_DURABILITY_RECOVER{12290},
    PACKET_TYPE_ITEM_DECOMPOSE{12545}, PACKET_TYPE_ITEM_BUILD_STATUS_RATE_CHANGE{13393},
    PACKET_TYPE_CHARM_EVOLVE{13825}, PACKET_TYPE_CHARM_DECOMPOSE{13826}, PACKET_TYPE_CREATION_LIST_KBN{32936},
    PACKET_TYPE_ITEM_BUILDUP2{32937};

void RegisterImprovementMessages(PacketRegistry& registry);

/// One stack that goes into an upgrade.
struct BuildUpMaterialItemInfo {
  // Materials go in by unique id, since a particular stack is used up, while what comes back in
  // BuildUpReturnedMaterialItemInfo is given by item number.
  int64_t itemUid = 0;
  int32_t itemCount = 0;
};

/// What an upgrade gives back.
struct BuildUpReturnedMaterialItemInfo {
  int32_t itemNo = 0, itemCount = 0;
};

struct ItemBuildupRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BUILDUP;
  // All three are always sent; one that isn't set goes out as 0.
  int64_t item_uid = 0, cost_item_uid = 0, bonus_item_uid = 0;
  void Fields(Wire& w);
};

struct ItemBuildupRespons {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BUILDUP;
  ServerApiResult result{};
  int32_t buildup_value = 0;
  void Fields(Wire& w);
};

// Unlike ItemBuildupRequest, which has one cost item and one bonus item, this takes any number of
// stacks, each with its own count.
struct ItemBuildup2Request {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BUILDUP2;
  int64_t item_uid = 0;
  std::vector<BuildUpMaterialItemInfo> materialItemList;
  void Fields(Wire& w);
};

struct ItemBuildup2Respons {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BUILDUP2;
  // One byte wide because Fields passes it to w.uint8. The order gives 0, 1 and 2 on the wire, so
  // it must not change.
  enum SUCCESS_CODE : uint8_t { SUCCESS_CODE_NORMAL, SUCCESS_CODE_GREAT, SUCCESS_CODE_TOTAL_FAILURE };
  ServerApiResult result{};
  int32_t buildupLevel = 0, buildupExp = 0;
  // Despite its name it can also say SUCCESS_CODE_TOTAL_FAILURE, so look at it as well as at
  // result. It also reads as SUCCESS_CODE_NORMAL when the message ended before it.
  SUCCESS_CODE success_code{};
  int64_t goldCost = 0;
  std::vector<BuildUpReturnedMaterialItemInfo> returnedMaterialItemList;
  void Fields(Wire& w);
};

struct ItemBuildStatusRateRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_BUILD_STATUS_RATE_CHANGE;
  int64_t target_item_unique_no = 0, material_item_unique_no = 0;
  void Fields(Wire& w);
};

struct ItemBuildStatusRateResponsePacket : OnlyResult<PACKET_TYPE_ITEM_BUILD_STATUS_RATE_CHANGE> {};

struct CharmEvolveRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHARM_EVOLVE;
  // Nothing ties a base item to a material by position; the two lists may differ in length.
  std::vector<int64_t> baseItemList;
  std::vector<int64_t> materialItemList;
  void Fields(Wire& w);
};

struct CharmEvolveResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHARM_EVOLVE;
  struct CharmEvolveInfo {
    // The id the charm had before. With it the old entry can be found and replaced by newItem,
    // which carries an itemUniqueNo of its own.
    int64_t oldUniqueNo = 0;
    InventoryListResponsePacket::Bag newItem;
  };
  ServerApiResult result{};
  int64_t usedGold = 0;
  std::vector<CharmEvolveInfo> charmEvolveInfoList;
  void Fields(Wire& w);
};

struct CharmDecomposeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_CHARM_DECOMPOSE;
  std::vector<int64_t> itemList;
  void Fields(Wire& w);
};

struct CharmDecomposeResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CHARM_DECOMPOSE;
  ServerApiResult result{};
  int32_t gainPiece = 0;
  int64_t gainGold = 0;
  void Fields(Wire& w);
};

struct ItemDecomposeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_DECOMPOSE;
  std::vector<int64_t> item_uid_array;
  void Fields(Wire& w);
};

struct ItemDecomposeResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_DECOMPOSE;
  ServerApiResult result{};
  int64_t gold = 0;
  // Kept apart, so an item number that occurs in both has to be added up by whoever wants the
  // total.
  std::vector<AmountItemInfo> fixed_items, bonus_items;
  void Fields(Wire& w);
};

// ItemDurabilityRecoverRequestPacket has the same body, a list of unique ids. Only the packet
// number decides which of the two operations is asked for.
struct ItemDurabilityRepairRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_DURABILITY_REPAIR;
  std::vector<int64_t> item_uid_array;
  void Fields(Wire& w);
};

struct ItemDurabilityRepairResponsePacket : OnlyResult<PACKET_TYPE_ITEM_DURABILITY_REPAIR> {};

struct ItemDurabilityRecoverRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_ITEM_DURABILITY_RECOVER;
  std::vector<int64_t> item_uid_array;
  void Fields(Wire& w);
};

struct ItemDurabilityRecoverResponsePacket : OnlyResult<PACKET_TYPE_ITEM_DURABILITY_RECOVER> {};

struct ItemRandomStatusDrawRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_DRAW;
  int64_t item_unique_no = 0;
  int32_t ticket_item_no = 0;
  bool is_use_tutorial_random_status_id = false;
  void Fields(Wire& w);
};

struct ItemRandomStatusDrawResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_DRAW;
  ServerApiResult result{};
  int64_t item_unique_no = 0;
  std::vector<InventoryListResponsePacket::AdditionalStatus_New> additional_status_array;
  void Fields(Wire& w);
};

struct ItemRandomStatusChangeRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_CHANGE;
  int64_t item_unique_no = 0;
  // Each entry is one byte, so positions up to 255 can be named.
  std::vector<uint8_t> change_index;  ///< the drawn statuses to keep
  void Fields(Wire& w);
};

// Takes its fields and its Fields method from the draw response. The packetId declared here hides
// the inherited one; without it this type would be bound to the number of the draw. Code that
// names the base type still gets the draw's number.
struct ItemRandomStatusChangeResponsePacket : ItemRandomStatusDrawResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_CHANGE;
};

// Neither this nor the request for the last draw names an item, so both concern whatever was drawn
// last. The answer to the latter tells which item that was.
struct ItemRandomStatusDiscardLastDrawnRequestPacket : EmptyMessage<PACKET_TYPE_RANDOMSTATUS_DISCARD_LAST_DRAWN> {};
struct ItemRandomStatusDiscardLastDrawnResponsePacket : OnlyResult<PACKET_TYPE_RANDOMSTATUS_DISCARD_LAST_DRAWN> {};
struct ItemRandomStatusGetLastDrawnRequestPacket : EmptyMessage<PACKET_TYPE_RANDOMSTATUS_GET_LAST_DRAWN> {};

// Has no result code, unlike ItemRandomStatusDrawResponsePacket, so the two can't share one type.
struct ItemRandomStatusGetLastDrawnResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_GET_LAST_DRAWN;
  int64_t item_unique_no = 0;
  std::vector<InventoryListResponsePacket::AdditionalStatus_New> additional_status_array;
  void Fields(Wire& w);
};

struct ItemRandomStatusRecoverRelotteryAmountRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_RECOVER_RELOTTERY_AMOUNT;
  int64_t target_item_unique_no = 0;
  int32_t recover_item_no = 0;
  void Fields(Wire& w);
};

struct ItemRandomStatusRecoverRelotteryAmountResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RANDOMSTATUS_RECOVER_RELOTTERY_AMOUNT;
  ServerApiResult result{};
  int32_t left_relottery_amount = 0, relottery_count = 0;
  void Fields(Wire& w);
};

struct CreatinListRequest {
  static constexpr auto packetId = PACKET_TYPE_CREATION_LIST_KBN;
  /// One item to craft.
  struct CreatinRequestList {
    // The items used up for this one craft. Crafting three pieces takes three entries in list,
    // each with its own ids.
    std::vector<int64_t> cost_item_uidS;
    bool ignore_lock = false;
  };
  // Applies to the whole request: the entries don't have a recipe of their own, so different
  // recipes need separate requests.
  int32_t recipe_no = 0;
  std::vector<CreatinRequestList> list;

  // Appends one craft and leaves recipe_no alone, which the caller has to set. The ids are taken
  // by value and moved on, so a caller that passes a temporary or uses std::move avoids a copy.
  void Add(std::vector<int64_t> cost_item_uidS, bool ignore_lock) {
    list.push_back({std::move(cost_item_uidS), ignore_lock});
  }
  void Fields(Wire& w);
};

struct CreationListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_CREATION_LIST_KBN;
  /// One crafted item.
  struct CreationList {
    // Each craft has its own result and the message has no overall one, so some can fail while
    // others succeed. Check every entry.
    ServerApiResult result{};
    int32_t amount = 0;
    bool created_in_garage = false;
    int32_t item_no = 0;
  };
  std::vector<CreationList> list;
  int32_t recipe_no = 0;
  // Comes from the optional end of the message and stays empty if that is absent. It isn't bound
  // to the entries of list by index.
  std::vector<int64_t> gain_item_uid;
  void Fields(Wire& w);
};

struct RecipeLimitGetInfoRequest : EmptyMessage<PACKET_TYPE_RECIPE_LIMIT_GET_INFO> {};

struct RecipeLimitGetInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_RECIPE_LIMIT_GET_INFO;
  // A different type from the CreationList in CreationListResponsePacket; here an entry is one
  // recipe and not one crafted item.
  struct CreationList {
    int32_t recipeNo = 0;
    int64_t amount = 0;  ///< how many were made
    DateTime lastCreateDate;
  };
  std::vector<CreationList> list;
  void Fields(Wire& w);
};

struct WeaponElementAddRequest {
  static constexpr auto packetId = PACKET_TYPE_WEAPON_ELEMENT_ADD;
  int64_t wepon_uid = 0;
  int32_t insitem_no = 0;
  void Fields(Wire& w);
};

struct WeaponElementAddResponse : OnlyResult<PACKET_TYPE_WEAPON_ELEMENT_ADD> {};

// Has the same fields as WeaponElementAddRequest but stays a type of its own, because the packetId
// is bound to the type.
struct WeaponElementStrRequest {
  static constexpr auto packetId = PACKET_TYPE_WEAPON_ELEMENT_STR;
  int64_t wepon_uid = 0;
  int32_t insitem_no = 0;
  void Fields(Wire& w);
};

struct WeaponElementStrResponse : OnlyResult<PACKET_TYPE_WEAPON_ELEMENT_STR> {};
