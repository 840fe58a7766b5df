#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

// An author's tool that turns a text into its concealed form and back, by AES-256. The game itself never calls it.
class SecurityMgr : public Component {
 public:
  std::string keyValue;  // 32 bytes, set by whoever uses the tool; there is no built-in key
  std::string realValue;
  std::string virtualValue;

  // To and from Base64. None without a proper key, and for a text that this key did not encipher.
  std::optional<std::string> ConductEncryption(std::string_view text) const;
  std::optional<std::string> ConductDecrypt(std::string_view base64) const;

  // Each fills one of the two values from the other, or logs why it can't.
  void EncryptionEditor();
  void DecryptEditor();

  DESCRIBE(SecurityMgr, (Component), keyValue, realValue, virtualValue, EncryptionEditor, DecryptEditor)
};
