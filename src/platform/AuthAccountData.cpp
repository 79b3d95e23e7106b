#include "platform/AuthAccountData.h"

#include "engine/Configuration.h"
#include "engine/Crypto.h"
#include "engine/Json.h"
#include "engine/KeyValueStore.h"

namespace {

Aes Cipher() { return {.key = Configuration::Text("accountStoreKey"), .padding = Aes::Padding::Zeros}; }

}  // namespace

std::string AuthAccountData::Encyript(std::string_view text) { return ToBase64(Cipher().Encrypt(text)); }
std::string AuthAccountData::Decrypt(std::string_view text) {
  auto bytes = FromBase64(text);
  return bytes && !bytes->empty() ? Cipher().Decrypt(*bytes).value_or("") : "";
}

bool AuthAccountData::IsPasscode(std::string_view text) {
  auto letterOrDigit = [](char c) { return std::isalnum(static_cast<uint8_t>(c)) && static_cast<uint8_t>(c) < 128; };
  return (text.size() == 109 || text.size() == 111) && std::ranges::all_of(text, letterOrDigit);
}

AuthAccountData::AuthAccountData(bool isDebug) : storeKey(isDebug ? "AuthAccountPrefsDevelop" : "AuthAccountPrefs") {
  ReadAccountData();
}

void AuthAccountData::ReadAccountData() {
  auto& store = KeyValueStore::Local();
  std::string text = store.GetText(storeKey);
  auto record = Json::Parse(text);
  if (record) key = (*record)["m_sAuthKey"].As<std::string>("");
  if (IsPasscode(AuthKey())) {
    token = (*record)["m_sAuthToken"].As<std::string>("");  // worthless without the key
  } else if (!text.empty() && (!record || !key.empty())) {
    LogWarning("the stored account can't be read; it is kept beside the next one");
    store.SetText(std::string(storeKey) + ".unread", text);
    key.clear();
  }
}

bool AuthAccountData::WriteAccountData() {
  auto& store = KeyValueStore::Local();
  store.SetText(storeKey, Json({{"m_sAuthToken", token}, {"m_sAuthKey", key}}).ToText());
  return store.Save();
}

bool AuthAccountData::SaveAuthToken(std::string_view text) { return token = Encyript(text), WriteAccountData(); }
bool AuthAccountData::SaveAuthKey(std::string_view text) {
  return key = Encyript(text), token = "", WriteAccountData();
}
void AuthAccountData::CleanLocalAccountData() { token = key = "", WriteAccountData(); }
