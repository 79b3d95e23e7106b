#pragma once
#include "net/PacketType.h"

void RegisterAccountMessages(PacketRegistry& registry);

struct AuthRequest {
  static constexpr auto packetId = PACKET_TYPE_AUTH;
  uint8_t packet_ver = 1;
  std::string _device_name;
  std::string _os_version;
  std::string _app_version;
  std::string device_uid;
  std::string _unique_id;  ///< the account's id on its platform
  std::string _token;
  std::string _app_name;
  int32_t _sim_carrier_id = 0;
  uint8_t proxyWebSiteCode = 0;
  int16_t _auth_pratform_type = 0;
  int32_t _priority_account_no = 0;
  int32_t _chat_language_type = 1;
  std::string idfv_androidid;
  std::string idfa_widevineid;
  void Fields(Wire& w);
};

struct AuthResponse {
  static constexpr auto packetId = PACKET_TYPE_AUTH;
  enum Result : uint8_t {
    RESULT_NOT_FOUND = 2,
    RESULT_MAINTENANCE,
    RESULT_BADTIMING,
    RESULT_INVTOKEN,
    RESULT_INV_COUNTRY,
    RESULT_FAITAL_ERROR,
    RESULT_NOT_SPECIFY,
    RESULT_BAD_SERVER_GROUP,
    RESULT_WEB_BAN,
    RESULT_OK = 16
  };
  uint8_t inResult = 0;
  uint8_t inBanLevelNo = 0;
  bool gmFlag = false;
  bool isBanAccountMove = false;
  int32_t banLostHour = 0;
  int32_t banTradeLostHour = 0;
  std::chrono::local_seconds banStartTime;
  int32_t banLevel = 0;
  std::string accountCreateTime;
  std::string tosAgreeTime;
  bool isInspection = false;
  void Fields(Wire& w);
};
