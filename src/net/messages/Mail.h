/*
 * Declares the mailbox: counting, listing by page, taking what a mail holds, and deleting.
 * MailBoxGetResponsePacket brings the mails, and their mail_no is what the requests to take or
 * delete one refer to. Requests and replies pair up by their shared packetId.
 */
#pragma once
#include "net/messages/Inventory.h"
#include "types/MoneyType.h"

constexpr PacketType PACKET_TYPE_MAILBOX_GET_COUNT{10577}, PACKET_TYPE_MAILBOX_GET{10578},
    PACKET_TYPE_MAILBOX_RECEIVE_ITEM{10579}, PACKET_TYPE_MAILBOX_DELETE{10580},
    PACKET_TYPE_MAILBOX_DELETE_RECEIVED_MAIL{10581};

void RegisterMailMessages(PacketRegistry& registry);

// Sent as a 32-bit number from 0 (Main) to 3 (GM), so a new category belongs at the end; one put
// in between would renumber those after it.
enum MailBoxCategory : int32_t {
  MailBoxCategory_Main,
  MailBoxCategory_Shop,
  MailBoxCategory_Bazaar,
  MailBoxCategory_GM
};

struct MailBoxMessageData {
  int32_t word_id = 0;
  std::string text;  ///< the key of a wording, or the text itself
  void Fields(Wire& w);
};

// The number and stack size are enough for a plain item, so check item_data before reading
// statuses from it.
struct MailBoxItemData {
  int32_t item_no = 0, item_stack = 0;
  std::optional<InventoryListResponsePacket::Bag> item_data;  ///< the item with its statuses, where it has any
  void Fields(Wire& w);
};

struct MailBoxMoneyData {
  MoneyType money_type{};
  int64_t money = 0;
  void Fields(Wire& w);
};

struct MailBoxData {
  int64_t mail_no = 0;
  MailBoxMessageData title_data, message_data;
  std::vector<MailBoxItemData> item_data_array;
  // Stays empty for a mail whose record has no money part, which looks the same as a mail without
  // money.
  std::vector<MailBoxMoneyData> money_data_array;
  bool receive_flg = false;    ///< what came with it has been taken
  int64_t expire_span_ms = 0;  ///< time left, below 1 without a limit
  int64_t create_span_ms = 0;  ///< when it was sent, since 1970
  void Fields(Wire& w);
};

struct MailBoxGetCountRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_GET_COUNT;
  MailBoxCategory category{};
  bool receive_flg = false;
  void Fields(Wire& w);
};

struct MailBoxGetRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_GET;
  MailBoxCategory category{};
  int32_t page = 0;
  bool receive_flg = false;
  void Fields(Wire& w);
};

struct MailBoxReceiveItemRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_RECEIVE_ITEM;
  int64_t mail_no = 0;
  void Fields(Wire& w);
};

struct MailBoxDeleteRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_DELETE;
  // Several mails can go in one request; the list is sent with a 16-bit count.
  std::vector<int64_t> mail_no_array;
  void Fields(Wire& w);
};

// Names a category instead of single mails, so no list of mail_no is needed.
struct MailBoxDeleteReceivedMailRequestPacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_DELETE_RECEIVED_MAIL;
  MailBoxCategory category{};
  void Fields(Wire& w);
};

struct MailBoxGetCountResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_GET_COUNT;
  ServerApiResult result{};
  MailBoxCategory category{};
  int32_t mail_count = 0;
  // Optional at the end of the reply, so false can also mean that the reply didn't say.
  bool receive_flg = false;
  void Fields(Wire& w);
};

struct MailBoxGetResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_GET;
  ServerApiResult result{};
  MailBoxCategory category{};
  // Category, page and receive_flg are the same fields as in the request, so a reply can be
  // matched to the page that was asked for.
  int32_t page = 0;
  bool receive_flg = false;
  std::vector<MailBoxData> mail_box_data_array;
  void Fields(Wire& w);
};

struct MailBoxReceiveItemResponsePacket {
  static constexpr auto packetId = PACKET_TYPE_MAILBOX_RECEIVE_ITEM;
  ServerApiResult result{};
  int64_t mail_no = 0;
  void Fields(Wire& w);
};

// Neither reply to a deletion says which mails are gone; the caller has to remember what it asked
// for.
struct MailBoxDeleteResponsePacket : OnlyResult<PACKET_TYPE_MAILBOX_DELETE> {};
struct MailBoxDeleteReceivedMailResponsePacket : OnlyResult<PACKET_TYPE_MAILBOX_DELETE_RECEIVED_MAIL> {};
