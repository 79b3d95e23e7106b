#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Bytes stand in texts here, because nearly all that goes through are texts.

/// Digests, as lower-case hexadecimal digits.
std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
/// Nothing when the text is no Base64.
std::optional<std::string> FromBase64(std::string_view text);

/// AES with a key of 16 bytes.
struct Aes {
  enum class Padding : uint8_t { Standard, Zeros };
  std::string key;
  std::string start = {};  ///< 16 bytes to chain the blocks from; without them each block stands alone
  Padding padding = Padding::Standard;

  std::string Encrypt(std::string_view bytes) const;
  /// Nothing when it can't have been encrypted this way. Zeros at the end are taken for padding, if that is the
  /// padding.
  std::optional<std::string> Decrypt(std::string_view bytes) const;

 private:
  std::optional<std::string> Run(bool encrypting, std::string_view bytes) const;
};

}  // namespace engine
