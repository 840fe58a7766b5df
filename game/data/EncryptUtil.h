#pragma once

#include <optional>
#include <string>
#include <string_view>

// The cipher of the saved records, and digests. The cipher is the stored format and hides from a casual look only:
// its key lies beside the records.
namespace EncryptUtil {

// DES-CBC as Base64. Key and vector both come from the key text, which must not be empty, so the same text always
// gives the same result and can serve as a key to look up.
std::string Encrypt(std::string_view text, std::string_view keyText);
std::optional<std::string> Decrypt(std::string_view base64, std::string_view keyText);

// 32 upper-case hexadecimal digits. Empty for an empty text, and for a file that can't be read.
std::string Md5(std::string_view text);
std::string GetFileMD5(const std::string& path);

}  // namespace EncryptUtil
