/*
 * Declares the messages for listing, changing, mixing, selling, feeding and storing pets, and for
 * trading items against recycle points. A request and its answer carry the same packetId, and the
 * registry keeps them apart by direction. Types with data implement Fields, while those built on
 * EmptyMessage or OnlyResult need just their number. PetStatusEffect is shared by two answers that
 * send it differently, so it is plain data without a Fields of its own.
 */
#pragma once
#include "net/messages/Message.h"
#include "types/ItemRecords.h"
#include "types/SeatNo.h"

// The spelling of these names is used throughout the pet messages, so a rename has to reach the
// packetId of both the request and the answer.
constexpr PacketType PACKET_TYPE_PET_LISTING{272}, PACKET_TYPE_PET_CHANGE_STATE{273}, PACKET_TYPE_PET_GET_EFFECT{274},
    PACKET_TYPE_PET_MIX{276}, PACKET_TYPE_PET_SELL{277}, PACKET_TYPE_PET_DRAW_FROM_SHOP{278},
    PACKET_TYPE_PET_EQUPPING_STATE{280}, PACKET_TYPE_PET_EVOLVE{281}, PACKET_TYPE_PET_DRAW_SPQCIAL_EVENT{283},
    PACKET_TYPE_PET_FEED_ITEM_UNIQUE{284}, PACKET_TYPE_PET_CRYSTALLIZE{285}, PACKET_TYPE_PET_RESTORE{286},
    PACKET_TYPE_PETCASE_LIST{287}, PACKET_TYPE_GET_RECYCLE_POINT_INFO{1025}, PACKET_TYPE_EXCHANGE_ITEM_FOR_POINT{1026},
    PACKET_TYPE_EXCHANGE_POINT_FOR_ITEM{1027}, PACKET_TYPE_PETCASE_GET_EFFECT{6177};

void RegisterPetMessages(PacketRegistry& registry);

// PetListingResponse fills this in several passes. The name lists and crystal_flg come in later,
// optional parts, so false or an empty list may also mean that the part was not sent.
struct PetData {
  int64_t pet_uid = 0;
  int32_t pet_no = 0;
  bool lock_flg = false;
  // Wider than what is sent: the listing passes st_lv as 16 bits and taking_mode as 8. Values
  // outside those ranges do not survive writing.
  int32_t taking_mode = 0, taking_character_no = 0, st_lv = 0, st_exp = 0;
  std::vector<std::string> taking_character_name;
  bool crystal_flg = false;
  std::vector<std::string> crystal_character_name;
};

struct ReincarnationHistoryInfo {
  int32_t reincarnation_count = 0, feature_no = 0;
  std::string ToString() const {
    // With count 2 and feature 5 this gives "reincarnation_count:2 feature_no:5".
    return fmt::format("reincarnation_count:{} feature_no:{}", reincarnation_count, feature_no);
  }
};

struct PetListingRequest : EmptyMessage<PACKET_TYPE_PET_LISTING> {};

struct PetListingResponse {
  static constexpr auto packetId = PACKET_TYPE_PET_LISTING;
  std::vector<PetData> infoS;
  void Fields(Wire& w);
};

// Both changes are optional and independent. Setting lock_flg alone to true locks the pet and
// leaves its mode as it was.
struct PetChangeStateRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_CHANGE_STATE;
  int64_t pet_uid = 0;
  std::optional<bool> lock_flg;        ///< none leaves it as it is
  // 255 is not usable as a mode, since it is the value sent for none.
  std::optional<uint8_t> taking_mode;  ///< the same
  void Fields(Wire& w);
};

struct PetChangeStateResponse : OnlyResult<PACKET_TYPE_PET_CHANGE_STATE> {};

struct PetGetStatusEffectRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_GET_EFFECT;
  int64_t pet_uid = 0;
  int32_t pet_no = 0;
  int16_t pet_lv = 0;
  void Fields(Wire& w);
};

/// What pets add to the character.
struct PetStatusEffect {
  // The member order here matches neither direction of use by itself: the two answers list the
  // values one by one in their own order and width.
  int32_t add_hp = 0, add_sp = 0, add_str = 0, add_vit = 0, add_int = 0, add_men = 0, add_dex = 0;
};

struct PetGetStatusEffectResponse {
  static constexpr auto packetId = PACKET_TYPE_PET_GET_EFFECT;
  using Info = PetStatusEffect;
  // Empty when the answer carries no effect, which differs from an effect whose values are all 0.
  // Check it before use.
  std::optional<Info> info;
  void Fields(Wire& w);
};

struct PetMixRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_MIX;
  int64_t pet_uid = 0;
  std::vector<int64_t> cost_pet_uidS;
  bool calc_only = false;
  void Fields(Wire& w);
};

struct PetMixResponse {
  static constexpr auto packetId = PACKET_TYPE_PET_MIX;
  ServerApiResult result{};
  bool critical_suc = false;
  // Unsigned 16 bits, while the level in PetGetStatusEffectRequest is signed; levels above 32767
  // would not carry over.
  uint16_t after_lv = 0;
  int32_t gain_exp = 0, cost_money = 0;
  void Fields(Wire& w);
};

struct PetSellRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_SELL;
  std::vector<int64_t> pet_uidS;
  void Fields(Wire& w);
};

struct PetSellResponse {
  static constexpr auto packetId = PACKET_TYPE_PET_SELL;
  ServerApiResult result{};
  int32_t sum_price = 0;
  void Fields(Wire& w);
};

struct PetDrawAllFromShopRequest : EmptyMessage<PACKET_TYPE_PET_DRAW_FROM_SHOP> {};
struct PetDrawAllFromShopResponse : OnlyResult<PACKET_TYPE_PET_DRAW_FROM_SHOP> {};

// Has no request partner. It names a seat rather than a character, so the receiver has to know who
// sits there.
struct PetEquippingStateResponse {
  static constexpr auto packetId = PACKET_TYPE_PET_EQUPPING_STATE;
  SeatNo seatNo;
  int32_t pet_no = 0;
  void Fields(Wire& w);
};

struct PetEvolveRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_EVOLVE;
  int64_t pet_uid = 0;
  void Fields(Wire& w);
};

struct PetEvolveResponse : OnlyResult<PACKET_TYPE_PET_EVOLVE> {};

struct PetDrawSpecialEventRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_DRAW_SPQCIAL_EVENT;
  int32_t pet_no = 0;
  void Fields(Wire& w);
};

struct PetDrawSpecialEventResponse : OnlyResult<PACKET_TYPE_PET_DRAW_SPQCIAL_EVENT> {};

struct PetFeedRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_FEED_ITEM_UNIQUE;
  int64_t pet_uid = 0;
  // Fields uses the uid and amount of an entry, and the amount travels as 16 bits.
  std::vector<MinimumItemInfo> cost_itemS;
  void Fields(Wire& w);
};

struct PetFeedResponse : OnlyResult<PACKET_TYPE_PET_FEED_ITEM_UNIQUE> {};

struct PetCaseCrystallizeRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_CRYSTALLIZE;
  int64_t pet_uid = 0;
  void Fields(Wire& w);
};

struct PetCaseCrystallizeResponse : OnlyResult<PACKET_TYPE_PET_CRYSTALLIZE> {};

struct PetCaseRestoreRequest {
  static constexpr auto packetId = PACKET_TYPE_PET_RESTORE;
  int64_t pet_uid = 0;
  void Fields(Wire& w);
};

// Gives just a result, so the restored pet's data has to come from another message.
struct PetCaseRestoreResponse : OnlyResult<PACKET_TYPE_PET_RESTORE> {};
struct PetCaseListRequest : EmptyMessage<PACKET_TYPE_PETCASE_LIST> {};

struct PetCaseListResponse {
  static constexpr auto packetId = PACKET_TYPE_PETCASE_LIST;
  struct PetCaseInfo {
    // The uid is 32 bits here but 64 bits in PetData. Widen this one before comparing, rather than
    // narrowing the other.
    int32_t pet_uid = 0, pet_no = 0;
  };
  int32_t capacity = 0;
  std::vector<PetCaseInfo> pet_case_infoS;
  void Fields(Wire& w);
};

struct PetCaseGetStatusEffectRequest : EmptyMessage<PACKET_TYPE_PETCASE_GET_EFFECT> {};

struct PetCaseGetStatusEffectResponse {
  static constexpr auto packetId = PACKET_TYPE_PETCASE_GET_EFFECT;
  using PetCaseStatusInfo = PetStatusEffect;
  // Not optional, unlike info in PetGetStatusEffectResponse: the seven values are part of every
  // such answer, with zeros for no effect.
  PetCaseStatusInfo info;
  void Fields(Wire& w);
};

namespace Recycle {

struct RecycleGetInfoRequestPacket : EmptyMessage<PACKET_TYPE_GET_RECYCLE_POINT_INFO> {};

struct RecycleGetInfoResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_GET_RECYCLE_POINT_INFO;
  ServerApiResult result{};
  int32_t recyclePoint = 0;
  void Fields(Wire& w);
};

struct ExchangeItemInfo {
  int64_t itemUid = 0;
  // One entry holds at most 255 pieces; a larger number assigned here wraps, so 256 would become
  // 0.
  uint8_t itemCount = 0;
};

struct RecycleExchageItemForPointRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_EXCHANGE_ITEM_FOR_POINT;
  std::vector<ExchangeItemInfo> infos;
  void Fields(Wire& w);
};

struct RecycleExchageItemForPointResponsePacket : OnlyResult<PACKET_TYPE_EXCHANGE_ITEM_FOR_POINT> {};

struct RecycleExchagePointForItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_EXCHANGE_POINT_FOR_ITEM;
  int32_t shopId = 0;
  // Starts at 1, so a request with just the shopId set asks for a single exchange. It has the same
  // limit of 255.
  uint8_t count = 1;
  void Fields(Wire& w);
};

struct RecycleExchagePointForItemResponsePacket : OnlyResult<PACKET_TYPE_EXCHANGE_POINT_FOR_ITEM> {};

}  // namespace Recycle
