/*
 * Turns text into Base64 DES-CBC and back, and makes MD5 digests of texts and files. Encrypt and
 * Decrypt both rebuild key and vector from the key text through DeriveKey, so nothing else has to
 * be kept between them. Decrypt reports what it can't undo as none, while a file that can't be
 * read gives an empty digest.
 */
#include "game/data/EncryptUtil.h"

#include <filesystem>
#include <fstream>

#include "engine/base/Text.h"
#include "engine/storage/Cipher.h"

namespace EncryptUtil {
namespace {

struct DesKey {
  std::string key;
  std::string vector;
};

// One "?" for each character beyond ASCII.
std::string ToAscii(std::string_view text) {
  constexpr char32_t kLastAscii = 0x7F;
  std::string ascii;
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    ascii += character <= kLastAscii ? static_cast<char>(character) : '?';
  }
  return ascii;
}

// A run of the text's bytes that begins where its first byte points and wraps round its end.
DesKey DeriveKey(std::string_view keyText) {
  const std::string ascii = ToAscii(keyText);
  std::string run;
  // The first character's code is the starting index: a 60-character text that begins with "1"
  // (code 49) gives bytes 49 to 59 and then 0 to 4. A text no longer than that code starts at 0,
  // and at() throws on an empty one.
  for (size_t place = ascii.at(0); run.size() < 2 * Cipher::kDesSize; ++place) {
    if (place >= ascii.size()) place = 0;
    run += ascii[place];
  }
  return {run.substr(0, Cipher::kDesSize), run.substr(Cipher::kDesSize)};
}

}  // namespace

std::string Encrypt(std::string_view text, std::string_view keyText) {
  const DesKey des = DeriveKey(keyText);
  return Cipher::ToBase64(Cipher::EncryptDesCbc(text, des.key, des.vector).value());
}

std::optional<std::string> Decrypt(std::string_view base64, std::string_view keyText) {
  const DesKey des = DeriveKey(keyText);
  const std::optional<std::string> secret = Cipher::FromBase64(base64);
  const std::optional<std::string> plain = secret ? Cipher::DecryptDesCbc(*secret, des.key, des.vector) : std::nullopt;
  if (!plain) return std::nullopt;
  return ToValidUtf8(*plain);
}

std::string Md5(std::string_view text) { return text.empty() ? "" : Cipher::ToHex(Cipher::Md5(text)); }

std::string GetFileMD5(const std::string& path) {
  std::error_code error;
  const uintmax_t size = std::filesystem::file_size(path, error);
  if (error) return "";
  std::string bytes(size, '\0');
  // A read that comes up short fails, so a file that shrank since it was measured yields no digest
  // of padding zeros.
  if (!std::ifstream(path, std::ios::binary).read(bytes.data(), std::ssize(bytes))) return "";
  return Cipher::ToHex(Cipher::Md5(bytes));
}

}  // namespace EncryptUtil
