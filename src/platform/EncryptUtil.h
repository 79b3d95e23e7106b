#pragma once
#include "engine/Crypto.h"

/// Texts and bytes under the client's own keys.
namespace EncryptUtil {

std::string Encrypt(std::string_view bytes);
/// Nothing when it wasn't encrypted this way.
std::optional<std::string> Decrypt(std::string_view bytes);
inline std::string GetMd5Sum(std::string_view bytes) { return Md5(bytes); }

}  // namespace EncryptUtil

/// The same as Base64, with a key of its own.
namespace AESHelper {

std::string Encrypt(std::string_view text);
std::optional<std::string> Decrypt(std::string_view base64);

}  // namespace AESHelper
