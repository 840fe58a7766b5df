#pragma once

#include <optional>
#include <string>
#include <string_view>

// zlib streams (RFC 1950). Bytes travel in strings.
namespace ZlibHelper {

inline constexpr int kBestCompression = 9;

// `level` runs from 0 (stored) to 9; others count as the nearer end.
std::string CompressBytes(std::string_view bytes, int level = kBestCompression);
// None when the stream is damaged or cut short.
std::optional<std::string> DeCompressBytes(std::string_view stream);

// The same with the stream as Base64 text.
std::string CompressString(std::string_view text, int level = kBestCompression);
std::optional<std::string> DecompressString(std::string_view base64);

}  // namespace ZlibHelper
