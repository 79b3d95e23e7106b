#pragma once
#include "net/messages/Message.h"
#include "types/Color32.h"
#include "types/InventoryType.h"
#include "types/ItemRecords.h"

constexpr PacketType PACKET_TYPE_ITEMINFO_BY_UNIQUE_NO{32915}, PACKET_TYPE_INVENTRYLIST_BY_PAGE2{32916};

struct ItemElement;

void RegisterInventoryMessages(PacketRegistry& registry);

/// The items of one container, joined from the pages of its listing.
struct InventoryListResponsePacket {
  enum TRADE_STATE : int32_t { NONE, NOMAL, LIMIT, FORBIT };  ///< the last two can't go to the player market
  using RandomStatusType = ::RandomStatusType;
  using RandomStatusGroupType = ::RandomStatusGroupType;
  using ItemAttributeData = ::ItemAttributeData;

  struct EquipStatusData {
    int64_t HP = 0;
    int32_t SP = 0, Atk = 0, MAtk = 0, AddDef = 0, AddMDef = 0, MinGuranteedValue = 0;
    int32_t Cri = 0, ResistCri = 0, Block = 0, Hit = 0;
    void Fields(Wire& w);
  };

  struct AdditionalStatus_New {
    RandomStatusGroupType group_type{};
    RandomStatusType status_type{};
    int32_t status_rarity = 0;
    float status_value = 0;
    int32_t value_id = 0, value_index = 0;
    void Fields(Wire& w);
  };

  struct SellHistoryData {
    int32_t historyIndex = 0;
    int64_t sellTotalPrice = 0;
    DateTime sellDate;
  };

  struct DurabilityData {
    int32_t durability = 0, max_durability = 0;
    void Fields(Wire& w);
  };

  struct RandomStatusRelotteryData {
    int32_t left_amount = 0, amount_limit = 0, relottery_recover_count = 0;
    void Fields(Wire& w);
  };

  struct GrowSoulOrbData {
    int32_t soulOrbItemNo = 0;
    int64_t soulOrbItemUniqueNo = 0;
    int32_t soulOrbLevel = 0;
    int64_t soulOrbExp = 0;
    void Fields(Wire& w);
  };

  struct AvatarColorData {
    bool isExist = false;
    Color32 color;
  };

  /// One stack of items or one piece of equipment.
  struct Bag {
    int64_t itemUniqueNo = 0;
    int32_t itemNo = 0, itemCount = 0;
    bool locked = false;
    std::vector<AdditionalStatus_New> additional_status_array;
    TRADE_STATE tradeState{};
    InventoryType inventoryType{};  ///< the list that the entry was filed in
    int32_t index = 0;              ///< its place there
    int32_t upgrade_count = 0, build_status_rate = 0;
    EquipStatusData equip_status;
    int64_t exp = 0;
    int32_t relic_box_item_no = 0;  ///< the box that hides the item, below 1 for none
    std::optional<DateTime> getDate;
    SellHistoryData sellHistoryData;
    DurabilityData durabilityData;
    RandomStatusRelotteryData relotteryData;
    ItemAttributeData itemAttributeData;
    std::array<AvatarColorData, 4> avatarColorData;
    // What can still be improved, as far as a screen found out; absent counts as true.
    std::optional<bool> hasRelotteryItem, build_status_rate_upgradable, upgrade_count_upgradable, charm_upgradable;

    void Fields(Wire& w);

    const ItemElement* itemElement() const;
    const ItemElement* relicBoxItemElement() const;
    /// The relic box, if the item is in one, else the item.
    const ItemElement* overwrittenItemElement() const;
    int32_t relicItemValue() const;
    bool IsValidityItem(DateTime serverTime) const;
    bool IsValiditySubbagItem(DateTime serverTime) const;
  };

  int32_t inBagFrameCount = 0;  ///< how many slots the container has
  std::vector<Bag> inBag;
};

struct ItemSellHistoryListResponsePacket : InventoryListResponsePacket {};
struct PvPvESubbagListResponsePacket : InventoryListResponsePacket {};
struct PvPvEPouchListResponsePacket : InventoryListResponsePacket {};
struct GarageListResponsePacket : InventoryListResponsePacket {};
struct CrystalCaseListResponsePacket : InventoryListResponsePacket {};

/// An item that lies on the field.
struct DropItemData {
  enum DropItemReason : int32_t { DropItemReason_None, DropItemReason_PvPvEBattleRoyalObject };
  int32_t DropUniqueId = 0, ItemNo = 0, ItemCount = 0;
  Vector3 DropPos;
  int32_t DropRemainTimeSec = 0;
  DropItemReason DropReason{};
  int32_t DropReasonValue1 = 0, relic_box_item_no = 0;
  std::vector<InventoryListResponsePacket::AdditionalStatus_New> additional_status_array;
  int32_t build_status_rate = 0;
  void Fields(Wire& w);
};

struct InventoryCountInfo {
  InventoryType inventory_type{};
  int32_t item_count = 0, max_capacity = 0;
  void Fields(Wire& w);
};

struct InventoryListByPage2Request {
  static constexpr auto packetId = PACKET_TYPE_INVENTRYLIST_BY_PAGE2;
  int32_t packet_index = 0;  ///< the caller's number for the listing, which every page repeats
  InventoryType type{};
  int32_t page = 0;
  void Fields(Wire& w);
};

struct InventoryListByPage2ResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_INVENTRYLIST_BY_PAGE2;
  ServerApiResult result{};
  int32_t packet_index = 0, capacity = 0;
  int32_t maxSplit = 0;  ///< pages of the whole listing
  int32_t splitIdx = 0;  ///< this page
  std::vector<InventoryListResponsePacket::Bag> dataS;
  void Fields(Wire& w);
};

struct InventoryListByUniqueIdRequest {
  static constexpr auto packetId = PACKET_TYPE_ITEMINFO_BY_UNIQUE_NO;
  int32_t packet_index = 0;
  InventoryType type{};
  std::vector<int64_t> item_unique_no_array;
  void Fields(Wire& w);
};

struct InventoryListByUniqueIdResponse {
  static constexpr auto packetId = PACKET_TYPE_ITEMINFO_BY_UNIQUE_NO;
  ServerApiResult result{};
  int32_t packet_index = 0;
  std::vector<InventoryListResponsePacket::Bag> dataS;
  void Fields(Wire& w);
};
