#pragma once

enum class AuthPlatformType : int16_t { None, Android, IPhone, PC = 5 };

/// Who plays, on which device. Everything that identifies the player to a server reads it from here.
struct AccountInfo {
  AccountInfo();
  static AccountInfo& inst();

  std::string unique_id;  ///< empty until the account has signed in
  std::string token;
  std::string device_uid;
  std::string req_model_id;
  std::string req_os_version;
  std::string req_app_version;
  int32_t carrier_no = 2;
  int32_t sim_carrier_id = 0;
  int32_t accountNo = 0;
  std::string idfv_androidid;
  std::string idfa_widevineid;
  AuthPlatformType auth_platform_type = AuthPlatformType::Android;
};
