#include "net/messages/Account.h"

#include "net/Packets.h"

void RegisterAccountMessages(PacketRegistry& registry) {
  registry.Requests<AuthRequest>();
  registry.Responses<AuthResponse>();
}

void AuthRequest::Fields(Wire& w) {
  w.uint8(packet_ver);
  w.string1(_device_name);
  w.string1(_os_version);
  w.string1(_app_version);
  w.string2(device_uid);
  w.string1(_unique_id);
  w.string2(_token);
  w.string1(_app_name);
  w.int32(_sim_carrier_id);
  w.uint8(proxyWebSiteCode);
  w.int16(_auth_pratform_type);
  w.int32(_priority_account_no);
  w.int32(_chat_language_type);
  w.string1(idfv_androidid);
  w.string1(idfa_widevineid);
}

void AuthResponse::Fields(Wire& w) {
  w.uint8(inResult);
  w.uint8(inBanLevelNo);
  if (w.more()) w.boolean(gmFlag);
  if (w.more()) w.boolean(isBanAccountMove);
  if (w.more()) w.int32(banLostHour);
  if (w.more()) w.int32(banTradeLostHour);
  if (w.more()) w.date(banStartTime);
  if (w.more()) w.int32(banLevel);
  if (w.more()) w.string1(accountCreateTime);
  if (w.more()) w.string1(tosAgreeTime);
  if (w.more()) w.boolean(isInspection);
}
