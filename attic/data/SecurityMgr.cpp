/*
 * Enciphers a text with AES-256 in ECB mode and writes the bytes as Base64; the way back undoes
 * the two steps in reverse order. The two editor methods run this on the component's own fields,
 * and on failure they leave the field they would have filled as it was.
 */
#include "attic/data/SecurityMgr.h"

#include "engine/base/Log.h"
#include "engine/storage/Cipher.h"

std::optional<std::string> SecurityMgr::ConductEncryption(std::string_view text) const {
  const std::optional<std::string> secret = Cipher::EncryptAes256Ecb(text, keyValue);
  if (!secret) return std::nullopt;
  return Cipher::ToBase64(*secret);
}

std::optional<std::string> SecurityMgr::ConductDecrypt(std::string_view base64) const {
  const std::optional<std::string> secret = Cipher::FromBase64(base64);
  // Broken Base64 and a failed decipherment both end as nullopt, so callers can't tell them apart.
  return secret ? Cipher::DecryptAes256Ecb(*secret, keyValue) : std::nullopt;
}

void SecurityMgr::EncryptionEditor() {
  if (const std::optional<std::string> concealed = ConductEncryption(realValue)) {
    virtualValue = *concealed;
  } else {
    Log::Error("SecurityMgr: keyValue must have {0} bytes", Cipher::kAes256KeySize);
  }
}

void SecurityMgr::DecryptEditor() {
  if (const std::optional<std::string> plain = ConductDecrypt(virtualValue)) {
    realValue = *plain;
  } else {
    Log::Error("SecurityMgr: virtualValue was not made with this keyValue");
  }
}
