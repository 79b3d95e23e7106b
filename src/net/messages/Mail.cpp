/*
 * Lays out the mailbox messages and the records nested in them, and registers them. A mail is
 * built up from a title, a text, items and money, each with its own Fields, and
 * MailBoxGetResponsePacket carries a list of such mails. The order of the calls is the format, so
 * a changed order misreads what follows.
 */
#include "net/messages/Mail.h"

#include "net/Packets.h"

void RegisterMailMessages(PacketRegistry& registry) {
  registry.Requests<MailBoxGetCountRequestPacket, MailBoxGetRequestPacket, MailBoxReceiveItemRequestPacket,
                    MailBoxDeleteRequestPacket, MailBoxDeleteReceivedMailRequestPacket>();
  registry.Responses<MailBoxGetCountResponsePacket, MailBoxGetResponsePacket, MailBoxReceiveItemResponsePacket,
                     MailBoxDeleteResponsePacket, MailBoxDeleteReceivedMailResponsePacket>();
}

void MailBoxMessageData::Fields(Wire& w) {
  w.int32(word_id);
  w.string2(text);
}

void MailBoxItemData::Fields(Wire& w) {
  w.int32(item_no, item_stack);
  // The full item is there only if the presence mark before it says so; item_no and item_stack
  // hold either way.
  if (w.present(item_data)) w.record(*item_data);
}

void MailBoxMoneyData::Fields(Wire& w) {
  w.int32(money_type);
  w.int64(money);
}

void MailBoxData::Fields(Wire& w) {
  w.int64(mail_no);
  w.record(title_data);
  w.record(message_data);
  // Passes over a part of the record that no member keeps. Without this the item list would be
  // read from the wrong place.
  w.skip(8);
  for (auto& item : w.list32(item_data_array)) w.record(item);
  w.boolean(receive_flg);
  w.int64(expire_span_ms, create_span_ms);
  // Money came into the record with version 1. An earlier record ends here, and its money list
  // stays empty.
  if (!w.since(1)) return;
  for (auto& money : w.list32(money_data_array)) w.record(money);
}

void MailBoxGetCountRequestPacket::Fields(Wire& w) {
  w.int32(category);
  w.boolean(receive_flg);
}

void MailBoxGetRequestPacket::Fields(Wire& w) {
  w.int32(category, page);
  w.boolean(receive_flg);
}

void MailBoxReceiveItemRequestPacket::Fields(Wire& w) { w.int64(mail_no); }

void MailBoxDeleteRequestPacket::Fields(Wire& w) {
  for (auto& no : w.list16(mail_no_array)) w.int64(no);
}

void MailBoxDeleteReceivedMailRequestPacket::Fields(Wire& w) { w.int32(category); }

void MailBoxGetCountResponsePacket::Fields(Wire& w) {
  w.int32(result, category, mail_count);
  // An older or shorter reply may end after the count; receive_flg then stays false.
  if (w.more()) w.boolean(receive_flg);
}

void MailBoxGetResponsePacket::Fields(Wire& w) {
  w.int32(result, category, page);
  w.boolean(receive_flg);
  for (auto& entry : w.list32(mail_box_data_array)) w.record(entry);
}

void MailBoxReceiveItemResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.int64(mail_no);
}
