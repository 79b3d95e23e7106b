#pragma once

/// The account's key and token, kept encrypted in the local store. Each service has a record of its own.
class AuthAccountData {
 public:
  explicit AuthAccountData(bool isDebug);

  // Empty when there is none.
  std::string AuthToken() const { return Decrypt(token); }
  std::string AuthKey() const { return Decrypt(key); }
  void SaveAuthToken(std::string_view text);
  void SaveAuthKey(std::string_view text);
  void CleanLocalAccountData();

 private:
  static std::string Encyript(std::string_view text);
  static std::string Decrypt(std::string_view text);
  void ReadAccountData();
  void WriteAccountData();
  const char* storeKey;
  std::string token, key;  // as they are stored
};
