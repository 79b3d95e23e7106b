/*
 * Declares the messages a client exchanges with the game server about quests, achievements, the
 * pictorial book, the display table and the mob book, together with the records they carry. A
 * request and its response are separate structs that share one packet number, so it takes the
 * direction as well as the number to know which struct a body belongs to. A message either derives
 * from EmptyMessage or OnlyResult, or declares its own Fields(Wire&), which works through its
 * members. Records nest inside the responses, and quest, achievement or object numbers tie the
 * entries of different messages together.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/InventoryType.h"
#include "types/ItemRecords.h"

// These are constexpr because they serve as template arguments of EmptyMessage and OnlyResult,
// besides being packetId values. One number covers both directions: 203 is QuestAcceptListRequest
// going out and QuestAcceptListResponse coming back. 179 is the one number here that has a
// response struct but no request.
constexpr PacketType PACKET_TYPE_ACHIEVE_GAIN_ALL{30}, PACKET_TYPE_ACHIEVE_CLEAR_OPEN_ITEM{31},
    PACKET_TYPE_ACHIEVE_CLEAR_LIST{176}, PACKET_TYPE_ACHIEVE_STATUS_LIST{177}, PACKET_TYPE_ACHIEVE_EVENT{178},
    PACKET_TYPE_ACHIEVE_NOTIFY{179}, PACKET_TYPE_ACHIEVE_GAIN{180}, PACKET_TYPE_QUEST_ACCEPT_LIST{203},
    PACKET_TYPE_QUEST_FINISH{204}, PACKET_TYPE_QUEST_CLEAR_LIST{205}, PACKET_TYPE_ACHIEVE_LIST_ACCOUNT{206},
    PACKET_TYPE_QUEST_CLEAR_RESERVE{209}, PACKET_TYPE_QUEST_WORLD_ITEM_SEND{211}, PACKET_TYPE_MOBBOOKLIST_GET{270},
    PACKET_TYPE_QUEST_RANDOM_AUTO_ACCEPT{516}, PACKET_TYPE_PICTORIAL_BOOK_GET_OBJECT{13313},
    PACKET_TYPE_PICTORIAL_BOOK_USE_MEMORY_ITEM{13314}, PACKET_TYPE_DISPLAY_TABLE_GET{13315},
    PACKET_TYPE_DISPLAY_TABLE_SET{13316}, PACKET_TYPE_PICTORIAL_BOOK_BADGE_CONTROL{13317};

void RegisterProgressMessages(PacketRegistry& registry);

// Used in two places, nested in QuestAcceptInfo and as a list of its own in
// QuestAcceptListResponse, so a change to the layout has to suit both.
struct QuestWorldAcceptInfo {
  int32_t quest_id = 0, accept_cnt = 0;
  void Fields(Wire& w);
};

// Has no Fields of its own, so whatever holds it has to put the members on the wire; a member
// added here needs a change there too.
struct QuestWorldServerStatusInfo {
  int32_t quest_id = 0;
  bool force_start = false;
  int32_t graid_join_num = 0;
};

// Mobs and world items come as three numbered slots each rather than as lists, so code that walks
// them has to name each slot.
struct QuestAcceptInfo {
  int32_t quest_id = 0;
  int32_t mob1_defeat = 0, mob2_defeat = 0, mob3_defeat = 0;
  // IsEnableQuest compares strictly: with 12:00 here it answers true at 11:59 and false from 12:00
  // on. A default DateTime skips the comparison and always gives true.
  DateTime enable_time;  ///< none: at any time
  bool clear_reserve = false;
  int32_t world_item1_total_col = 0, world_item2_total_col = 0, world_item3_total_col = 0;
  bool world_clear = false, accept_reserve = false;
  // Both nested records bring their own quest_id, which starts at 0 independently of the quest_id
  // above.
  QuestWorldAcceptInfo world_accept_info;
  QuestWorldServerStatusInfo world_server_info;
  int32_t graid_quest_progress = 0;

  /// `compareTime` is the server's time.
  bool IsEnableQuest(DateTime compareTime) const { return enable_time == DateTime() || enable_time > compareTime; }
  void Fields(Wire& w);
};

struct QuestClearInfo {
  int32_t quest_id = 0;
};

struct QuestCampaignReward {
  int32_t exp = 0, jexp = 0, money = 0;
};

// The digit in a name is the slot that ties the members together: item2_get, reward2_unique and
// item2_send_bag all speak of the second reward. The campaign's amounts are kept apart from
// add_exp, add_jexp and add_money.
struct QuestRewardInfo {
  int32_t add_exp = 0, add_jexp = 0, add_money = 0;
  bool item1_get = false, item2_get = false, item3_get = false;
  int64_t reward1_unique = 0, reward2_unique = 0, reward3_unique = 0;
  bool item1_send_bag = false, item2_send_bag = false, item3_send_bag = false;
  QuestCampaignReward addCampaignReward;
  void Fields(Wire& w);
};

/// An item to deliver for a world quest.
struct WorldItemSendInfo {
  int64_t uniqueID = 0;
  int32_t itemCount = 0;
  bool isGarage = false;  ///< it lies in the storage, not in the bag
  void Fields(Wire& w);
};

// There is no enumerator for 0, so a value-initialized AchieveEvent names no event.
enum class AchieveEvent : int32_t { NPC_TALK = 3 };

// The number is spelled achive_no here and in AchieveClearInfo, but achieve_no in the requests; a
// search has to cover both spellings.
struct AchieveStatus {
  int32_t achive_no = 0;
  int64_t value_a = 0, value_b = 0;
};

// An entry can be present with gained still false: the achievement is cleared and its reward is
// waiting. Presence in a list therefore doesn't mean the reward was taken.
struct AchieveClearInfo {
  int32_t achive_no = 0;
  bool gained = false;  ///< the reward was received
};

// Serves both as an element of the whole book and as the single updated object in
// PictorialBookUseMemoryItemResponsePacket.
struct PictorialBookObjectData {
  int32_t pictorial_book_object_id = 0, object_lv = 0, object_exp = 0;
  void Fields(Wire& w);
};

struct PictorialBookUserData {
  std::vector<PictorialBookObjectData> object_list;
  void Fields(Wire& w);
};

struct DisplayItemData {
  int32_t display_index = 0;  ///< the place on the shelf
  int64_t item_unique_no = 0;
  void Fields(Wire& w);
};

struct DisplayItemTable {
  std::vector<DisplayItemData> table_item_list;
  void Fields(Wire& w);
};

// These requests carry no members; the packet number is the whole question. Each is still a type
// of its own, so it can be sent and registered by type.
struct QuestAcceptListRequest : EmptyMessage<PACKET_TYPE_QUEST_ACCEPT_LIST> {};
struct QuestClearListRequest : EmptyMessage<PACKET_TYPE_QUEST_CLEAR_LIST> {};
struct AchiveAccountListRequest : EmptyMessage<PACKET_TYPE_ACHIEVE_LIST_ACCOUNT> {};
struct PictorialBookGetObjectRequestPacket : EmptyMessage<PACKET_TYPE_PICTORIAL_BOOK_GET_OBJECT> {};
struct DisplayItemTableGetRequestPacket : EmptyMessage<PACKET_TYPE_DISPLAY_TABLE_GET> {};

struct QuestFinishRequest {
  static constexpr auto packetId = PACKET_TYPE_QUEST_FINISH;
  int32_t quest_id = 0;
  std::vector<int64_t> finishItemSelect;
  bool useOpenItem = false;
  void Fields(Wire& w);
};

struct QuestClearReserveRequest {
  static constexpr auto packetId = PACKET_TYPE_QUEST_CLEAR_RESERVE;
  int32_t quest_id = 0;
  void Fields(Wire& w);
};

struct QuestWorldItemSendRequest {
  static constexpr auto packetId = PACKET_TYPE_QUEST_WORLD_ITEM_SEND;
  int32_t quest_id = 0;
  std::vector<WorldItemSendInfo> sendInfo;  ///< entries without an item or a count are not sent
  void Fields(Wire& w);
};

struct QuestRandomAutoAcceptRequest {
  static constexpr auto packetId = PACKET_TYPE_QUEST_RANDOM_AUTO_ACCEPT;
  int32_t trigger_quest_id = 0;
  bool cache_update = false;
  void Fields(Wire& w);
};

struct AchieveClearListRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_CLEAR_LIST;
  int32_t target_no = 0;  ///< a character
  void Fields(Wire& w);
};

struct AchieveStatusListRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_STATUS_LIST;
  // Left empty, the request names no achievement; id_request_flg in the response tells the two
  // kinds of answer apart.
  std::vector<int32_t> achieve_id_list;
  void Fields(Wire& w);
};

struct AchieveEventRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_EVENT;
  // Starts as 0, which is no AchieveEvent, so the sender has to set it.
  AchieveEvent ev{};
  int64_t param = 0;
  void Fields(Wire& w);
};

struct AchieveGainRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_GAIN;
  int32_t achieve_no = 0;
  void Fields(Wire& w);
};

// Has no members, yet it declares its own Fields instead of deriving from EmptyMessage, so the
// body is decided there.
struct AchieveGainAllRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_GAIN_ALL;
  void Fields(Wire& w);
};

struct AchieveClearOpenItemRequest {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_CLEAR_OPEN_ITEM;
  int32_t achieve_no = 0;
  void Fields(Wire& w);
};

struct PictorialBookUseMemoryItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PICTORIAL_BOOK_USE_MEMORY_ITEM;
  int32_t use_item_no = 0, target_pictorial_book_object_id = 0, use_count = 0;
  void Fields(Wire& w);
};

struct PictorialBookBadgeControlRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_PICTORIAL_BOOK_BADGE_CONTROL;
  int32_t pictorial_book_object_id = 0;
  void Fields(Wire& w);
};

// Sets one place per message. The response holds only a result, so a caller that keeps a copy of
// the table must update it itself or request the table again.
struct DisplayItemTableSetRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_DISPLAY_TABLE_SET;
  int32_t display_index = 0;
  int64_t item_unique_no = 0;
  void Fields(Wire& w);
};

// Asks for one page of the list. limit starts at 0, so the caller chooses the page size
// explicitly.
struct MobBookListGetRequest {
  static constexpr auto packetId = PACKET_TYPE_MOBBOOKLIST_GET;
  int32_t offset = 0;
  bool asc = false;
  int32_t limit = 0;
  void Fields(Wire& w);
};

// These answers bring nothing but a result; whatever the request changed has to be taken from the
// request or fetched anew.
struct QuestClearReserveResponse : OnlyResult<PACKET_TYPE_QUEST_CLEAR_RESERVE> {};
struct QuestWorldItemSendResponse : OnlyResult<PACKET_TYPE_QUEST_WORLD_ITEM_SEND> {};
struct AchieveEventResponsePacket : OnlyResult<PACKET_TYPE_ACHIEVE_EVENT> {};
struct AchieveClearOpenItemResponse : OnlyResult<PACKET_TYPE_ACHIEVE_CLEAR_OPEN_ITEM> {};
struct DisplayItemTableSetResponsePacket : OnlyResult<PACKET_TYPE_DISPLAY_TABLE_SET> {};

// The three lists are separate and may differ in length. Every element type has a quest_id, and
// that is the key for matching entries, not the index.
struct QuestAcceptListResponse {
  static constexpr auto packetId = PACKET_TYPE_QUEST_ACCEPT_LIST;
  ServerApiResult result{};
  std::vector<QuestAcceptInfo> infoS;
  std::vector<QuestWorldAcceptInfo> world_infoS;
  std::vector<QuestWorldServerStatusInfo> wld_server_infoS;
  void Fields(Wire& w);
};

struct QuestFinishResponse {
  static constexpr auto packetId = PACKET_TYPE_QUEST_FINISH;
  ServerApiResult result{};
  // Empty when no reward came with the answer, so check it before reading, even if result looks
  // good.
  std::optional<QuestRewardInfo> rewardInfo;
  void Fields(Wire& w);
};

struct QuestClearListResponse {
  static constexpr auto packetId = PACKET_TYPE_QUEST_CLEAR_LIST;
  ServerApiResult result{};
  std::vector<QuestClearInfo> infoS;
  void Fields(Wire& w);
};

struct QuestRandomAutoAcceptResponse {
  static constexpr auto packetId = PACKET_TYPE_QUEST_RANDOM_AUTO_ACCEPT;
  ServerApiResult result{};
  std::vector<int32_t> acceptQuestIdS;
  void Fields(Wire& w);
};

// Carries no result, unlike most answers here, so a reader has only the two lists to go by.
// Cleared achievements come with their gained flag, while those in progress are bare numbers.
struct AchieveClearListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_CLEAR_LIST;
  std::vector<AchieveClearInfo> clear_achieveS;
  std::vector<int32_t> working_achieve_noS;
  void Fields(Wire& w);
};

struct AchieveStatusListResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_STATUS_LIST;
  std::vector<AchieveStatus> dataS;
  bool id_request_flg = false;  ///< the request named achievements
  void Fields(Wire& w);
};

/// An achievement was reached; the server sends it on its own.
struct AchieveNotifyResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_NOTIFY;
  int32_t achive_no = 0;
  void Fields(Wire& w);
};

struct AchieveGainResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_GAIN;
  ServerApiResult result{};
  InventoryType GainInventoryType{};  ///< where the reward went
  int32_t achieve_no = 0;
  void Fields(Wire& w);
};

// Combines the records of the clear list and the status list in one answer, also without a result.
struct AchiveAccountListResponse {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_LIST_ACCOUNT;
  std::vector<AchieveClearInfo> clearS;
  std::vector<AchieveStatus> statusS;
  void Fields(Wire& w);
};

// One answer for many achievements: items are listed singly, while money, experience and coins are
// single amounts. Gained and failed items have separate lists, and nothing in the type stops both
// from being filled, so look at FailedItemNos as well as result.
struct AchieveGainAllResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_ACHIEVE_GAIN_ALL;
  ServerApiResult result{};
  std::vector<MinimumItemInfo> gain_itemS;
  int32_t gain_money = 0, gain_exp = 0, gain_job_exp = 0;
  int32_t gain_shop_coin = 0, gain_gacha_coin = 0;
  InventoryType gainInventoryType{};
  std::vector<int32_t> FailedItemNos;
  void Fields(Wire& w);
};

struct PictorialBookGetObjectResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PICTORIAL_BOOK_GET_OBJECT;
  PictorialBookUserData pictorial_book_user_data;
  void Fields(Wire& w);
};

// Returns just the object that changed, so a held PictorialBookUserData can be updated by
// pictorial_book_object_id without loading the book again.
struct PictorialBookUseMemoryItemResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PICTORIAL_BOOK_USE_MEMORY_ITEM;
  ServerApiResult result{};
  PictorialBookObjectData update_object_data;
  void Fields(Wire& w);
};

struct PictorialBookBadgeControlResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_PICTORIAL_BOOK_BADGE_CONTROL;
  ServerApiResult result{};
  int32_t pictorial_book_object_id = 0;
  void Fields(Wire& w);
};

struct DisplayItemTableGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_DISPLAY_TABLE_GET;
  ServerApiResult result{};
  DisplayItemTable display_table;
  void Fields(Wire& w);
};

struct MobBookListGetResponse {
  static constexpr auto packetId = PACKET_TYPE_MOBBOOKLIST_GET;
  struct MobInfo {
    int32_t mob_no = 0, item_no = 0;
  };
  // hasNext tells whether to ask for a further page; mobInfoS holds only the entries of this one.
  struct MobBookListData {
    bool hasNext = false;
    std::vector<MobInfo> mobInfoS;
    int32_t offset = 0;
  };
  ServerApiResult result{};
  MobBookListData data;
  void Fields(Wire& w);
};
