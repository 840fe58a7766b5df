/*
 * Wraps Nettle's DES, AES, MD5 and Base64 so that they take and return strings. The public ciphers
 * check the sizes, then pad and encipher, or decipher and strip the padding. The two templates do
 * the work for both directions, which differ only in the Nettle functions passed in.
 */
#include "engine/storage/Cipher.h"

#include <nettle/aes.h>
#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/des.h>
#include <nettle/md5.h>

#include <cstdint>

namespace Cipher {
namespace {

const uint8_t* BytesOf(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }
uint8_t* WritableBytesOf(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

// With blocks of 8, five bytes get three bytes of value 3. Eight bytes get a whole further block
// of 8s, so there is always padding to strip.
std::string Padded(std::string_view plain, size_t blockSize) {
  const size_t count = blockSize - plain.size() % blockSize;
  return std::string(plain).append(count, static_cast<char>(count));
}

bool IsWholeBlocks(std::string_view bytes, size_t blockSize) { return !bytes.empty() && bytes.size() % blockSize == 0; }

// The last byte tells the count, and that many bytes must all equal it. The text must not be
// empty, which `IsWholeBlocks` ensures in both callers.
std::optional<std::string> Unpadded(const std::string& padded, size_t blockSize) {
  const size_t count = static_cast<uint8_t>(padded.back());
  if (count == 0 || count > blockSize || !padded.ends_with(std::string(count, padded.back()))) return std::nullopt;
  return padded.substr(0, padded.size() - count);
}

template <auto chain, auto cipher>
std::string RunDesCbc(std::string_view input, std::string_view key, std::string_view vector) {
  des_ctx context;
  des_set_key(&context, BytesOf(key));  // It reports a weak key but sets it, and stored data may depend on one.
  // Nettle's chaining hands the context on as a void pointer, while the DES functions want their
  // own type.
  const auto block = [](const void* des, size_t size, uint8_t* to, const uint8_t* from) {
    cipher(static_cast<const des_ctx*>(des), size, to, from);
  };
  // Chaining overwrites the vector with the last secret block, so it works on a copy.
  std::string chained(vector);
  std::string output(input.size(), '\0');
  chain(&context, block, DES_BLOCK_SIZE, WritableBytesOf(chained), input.size(), WritableBytesOf(output),
        BytesOf(input));
  return output;
}

// `setKey` and `cipher` must be of the same direction, as AES deciphers with a key schedule of its
// own.
template <auto setKey, auto cipher>
std::string RunAes256Ecb(std::string_view input, std::string_view key) {
  aes256_ctx context;
  setKey(&context, BytesOf(key));
  std::string output(input.size(), '\0');
  cipher(&context, input.size(), WritableBytesOf(output), BytesOf(input));
  return output;
}

}  // namespace

std::optional<std::string> EncryptDesCbc(std::string_view plain, std::string_view key, std::string_view vector) {
  // Nettle gets bare pointers to key and vector and reads eight bytes from each, so a shorter one
  // must be turned away here.
  if (key.size() != kDesSize || vector.size() != kDesSize) return std::nullopt;
  return RunDesCbc<cbc_encrypt, des_encrypt>(Padded(plain, kDesSize), key, vector);
}

std::optional<std::string> DecryptDesCbc(std::string_view secret, std::string_view key, std::string_view vector) {
  if (key.size() != kDesSize || vector.size() != kDesSize || !IsWholeBlocks(secret, kDesSize)) return std::nullopt;
  return Unpadded(RunDesCbc<cbc_decrypt, des_decrypt>(secret, key, vector), kDesSize);
}

std::optional<std::string> EncryptAes256Ecb(std::string_view plain, std::string_view key) {
  if (key.size() != kAes256KeySize) return std::nullopt;
  return RunAes256Ecb<aes256_set_encrypt_key, aes256_encrypt>(Padded(plain, AES_BLOCK_SIZE), key);
}

std::optional<std::string> DecryptAes256Ecb(std::string_view secret, std::string_view key) {
  if (key.size() != kAes256KeySize || !IsWholeBlocks(secret, AES_BLOCK_SIZE)) return std::nullopt;
  return Unpadded(RunAes256Ecb<aes256_set_decrypt_key, aes256_decrypt>(secret, key), AES_BLOCK_SIZE);
}

std::string Md5(std::string_view bytes) {
  md5_ctx context;
  md5_init(&context);
  md5_update(&context, bytes.size(), BytesOf(bytes));
  std::string digest(MD5_DIGEST_SIZE, '\0');
  md5_digest(&context, digest.size(), WritableBytesOf(digest));
  return digest;
}

std::string ToHex(std::string_view bytes) {
  constexpr std::string_view kDigits = "0123456789ABCDEF";
  std::string text;
  // The unsigned type keeps the indexes in range: 0xAF is 175, and 175 / 16 = 10 gives "A", 175 %
  // 16 = 15 gives "F".
  for (const uint8_t byte : bytes) {
    text += kDigits[byte / kDigits.size()];
    text += kDigits[byte % kDigits.size()];
  }
  return text;
}

std::string ToBase64(std::string_view bytes) {
  std::string text(BASE64_ENCODE_RAW_LENGTH(bytes.size()), '\0');
  base64_encode_raw(text.data(), bytes.size(), BytesOf(bytes));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  base64_decode_ctx context;
  base64_decode_init(&context);
  // Room for the most that the text can hold; `size` receives the real count. "TWE=" reserves 3
  // bytes and fills 2, hence the resize at the end.
  std::string bytes(BASE64_DECODE_LENGTH(text.size()), '\0');
  size_t size = 0;
  if (!base64_decode_update(&context, &size, WritableBytesOf(bytes), text.size(), text.data())) return std::nullopt;
  // Refuses a text that breaks off inside a group or lacks its closing "=".
  if (!base64_decode_final(&context)) return std::nullopt;
  bytes.resize(size);
  return bytes;
}

}  // namespace Cipher
