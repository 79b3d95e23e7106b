/*
 * Reads the key from the settings anew for each call and builds the AES setup from it: Chained
 * serves raw bytes, Blocks the helper whose results travel as Base64, where text that can't be
 * decoded gives nothing before decryption starts.
 */
#include "platform/EncryptUtil.h"

#include "engine/Configuration.h"

namespace {

Aes Chained() {
  std::string key = Configuration::Text("encryptKey");
  return {.key = key, .start = key};
}
Aes Blocks() { return {.key = Configuration::Text("helperKey")}; }

}  // namespace

std::string EncryptUtil::Encrypt(std::string_view bytes) { return Chained().Encrypt(bytes); }
std::optional<std::string> EncryptUtil::Decrypt(std::string_view bytes) { return Chained().Decrypt(bytes); }

std::string AESHelper::Encrypt(std::string_view text) { return ToBase64(Blocks().Encrypt(text)); }
std::optional<std::string> AESHelper::Decrypt(std::string_view base64) {
  auto bytes = FromBase64(base64);
  return bytes ? Blocks().Decrypt(*bytes) : std::nullopt;
}
