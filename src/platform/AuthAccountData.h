#pragma once

/// The account's key and token, kept encrypted in the local store. Each service has a record of its own.
class AuthAccountData {
 public:
  explicit AuthAccountData(bool isDebug);
  /// Whether a text has the form of an account's key.
  static bool IsPasscode(std::string_view text);

  // Empty when there is none.
  std::string AuthToken() const { return Decrypt(token); }
  std::string AuthKey() const { return Decrypt(key); }
  // False when it can't be stored: then it is lost with the end of the client.
  bool SaveAuthToken(std::string_view text);
  bool SaveAuthKey(std::string_view text);  ///< the old key's token goes with it
  void CleanLocalAccountData();

 private:
  static std::string Encyript(std::string_view text);
  static std::string Decrypt(std::string_view text);
  void ReadAccountData();
  bool WriteAccountData();
  const char* storeKey;
  std::string token, key;  // as they are stored
};
