#pragma once

#include <optional>
#include <string>
#include <string_view>

// Ciphers, digests and the text forms of bytes. Bytes travel in strings. Both ciphers pad by PKCS #7; they give none
// for a key or vector of the wrong size, and for input that this key did not encipher, as far as its padding tells.
namespace Cipher {

inline constexpr size_t kDesSize = 8;  // of key, vector and block
inline constexpr size_t kAes256KeySize = 32;

std::optional<std::string> EncryptDesCbc(std::string_view plain, std::string_view key, std::string_view vector);
std::optional<std::string> DecryptDesCbc(std::string_view secret, std::string_view key, std::string_view vector);

std::optional<std::string> EncryptAes256Ecb(std::string_view plain, std::string_view key);
std::optional<std::string> DecryptAes256Ecb(std::string_view secret, std::string_view key);

std::string Md5(std::string_view bytes);  // the digest's 16 bytes

std::string ToHex(std::string_view bytes);  // upper case
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace Cipher
