/*
 * Turns byte strings into hexadecimal digests, Base64 and AES-128 output through OpenSSL's EVP
 * calls. The two digests share one helper, and both directions of AES go through Run: with zero
 * padding, Encrypt fills the bytes up beforehand and Decrypt trims them afterwards. Input that
 * can't be decoded or decrypted comes back as nullopt, while a key or start of the wrong length
 * throws.
 */
#include "engine/Crypto.h"

#include <openssl/evp.h>

namespace engine {
namespace {

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
  std::array<uint8_t, EVP_MAX_MD_SIZE> digest;
  unsigned size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, kind, nullptr);
  std::string text;
  for (unsigned i = 0; i < size; ++i) text += fmt::format("{:02x}", digest[i]);
  return text;
}

auto* Bytes(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }
auto* Bytes(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

}  // namespace

std::string Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }

std::string ToBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
  text.resize(static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  // "QQ==" has a fill of 2. In a text of nothing but '=', npos + 1 wraps to 0 and the whole size
  // counts as fill.
  size_t fill = text.size() - (text.find_last_not_of('=') + 1);
  std::string bytes(text.size() / 4 * 3, '\0');
  // The last test refuses a '=' before the final run: in "Q=Q=" 1 + 1 is less than 4.
  if (text.size() % 4 || fill > 2 || text.find('=') + fill < text.size()) return std::nullopt;
  if (EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size())) < 0) return std::nullopt;
  // The library decodes '=' as zero bits and writes three bytes for each four digits, so the fill
  // is cut off here: "QQ==" leaves 3 - 2 = 1 byte.
  bytes.resize(bytes.size() - fill);
  return bytes;
}

std::optional<std::string> Aes::Run(bool encrypting, std::string_view bytes) const {
  if (key.size() != 16 || (!start.empty() && start.size() != 16))
    throw std::invalid_argument("an AES key has 16 bytes");
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  EVP_CipherInit_ex(cipher.get(), start.empty() ? EVP_aes_128_ecb() : EVP_aes_128_cbc(), nullptr, Bytes(key),
                    Bytes(start), encrypting);
  EVP_CIPHER_CTX_set_padding(cipher.get(), padding == Padding::Standard);
  // Standard padding adds 1 to 16 bytes, so 16 bytes become 32.
  std::string result(bytes.size() + 16, '\0');
  int size = 0, rest = 0;
  EVP_CipherUpdate(cipher.get(), Bytes(result), &size, Bytes(bytes), static_cast<int>(bytes.size()));
  // Fails when the padding is malformed or, with padding off, when the input is no multiple of 16.
  if (!EVP_CipherFinal_ex(cipher.get(), Bytes(result) + size, &rest)) return std::nullopt;
  result.resize(static_cast<size_t>(size + rest));
  return result;
}

std::string Aes::Encrypt(std::string_view bytes) const {
  std::string filled(bytes);
  // 17 bytes grow to 32, while 16 stay 16 and none stay none.
  if (padding == Padding::Zeros) filled.resize((bytes.size() + 15) / 16 * 16);
  return *Run(true, filled);
}

std::optional<std::string> Aes::Decrypt(std::string_view bytes) const {
  auto result = Run(false, bytes);
  // For nothing but zeros npos + 1 wraps to 0, which gives an empty text.
  if (result && padding == Padding::Zeros) result->resize(result->find_last_not_of('\0') + 1);
  return result;
}

}  // namespace engine
