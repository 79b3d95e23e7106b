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

AuthAccountData::AuthAccountData(bool isDebug) : storeKey(isDebug ? "AuthAccountPrefsDevelop" : "AuthAccountPrefs") {
  ReadAccountData();
}

void AuthAccountData::ReadAccountData() {
  auto record = Json::Parse(KeyValueStore::Local().GetText(storeKey));
  if (!record) return;
  key = (*record)["m_sAuthKey"].As<std::string>("");
  if (!AuthKey().empty()) token = (*record)["m_sAuthToken"].As<std::string>("");  // a token is worthless alone
}

void AuthAccountData::WriteAccountData() {
  auto& store = KeyValueStore::Local();
  store.SetText(storeKey, Json({{"m_sAuthToken", token}, {"m_sAuthKey", key}}).ToText());
  store.Save();
}

void AuthAccountData::SaveAuthToken(std::string_view text) { token = Encyript(text), WriteAccountData(); }
void AuthAccountData::SaveAuthKey(std::string_view text) { key = Encyript(text), WriteAccountData(); }
void AuthAccountData::CleanLocalAccountData() { token = key = "", WriteAccountData(); }
