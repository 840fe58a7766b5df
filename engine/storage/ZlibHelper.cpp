/*
 * Packs bytes into zlib streams and unpacks them, with Base64 variants for places that take text.
 * The string functions wrap the byte functions: compress, then encode; decode, then inflate. Bad
 * input comes back as nullopt, whereas failed compression throws.
 */
#include "engine/storage/ZlibHelper.h"

#define ZLIB_CONST
#include <zlib.h>

#include <algorithm>
#include <array>
#include <memory>
#include <new>

#include "engine/base/Text.h"
#include "engine/storage/Cipher.h"

namespace ZlibHelper {

std::string CompressBytes(std::string_view bytes, int level) {
  // compressBound gives the worst case, so the output fits in one call; compress2 then sets `size`
  // to the length really used, and the string is cut to it.
  uLongf size = compressBound(bytes.size());
  std::string stream(size, '\0');
  const int status =
      compress2(reinterpret_cast<Bytef*>(stream.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
                bytes.size(), std::clamp(level, Z_NO_COMPRESSION, Z_BEST_COMPRESSION));
  if (status != Z_OK) throw std::bad_alloc();  // With room and level right, only memory can be lacking.
  stream.resize(size);
  return stream;
}

std::optional<std::string> DeCompressBytes(std::string_view stream) {
  z_stream inflater{};
  if (inflateInit(&inflater) != Z_OK) return std::nullopt;
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> release(&inflater, inflateEnd);
  inflater.next_in = reinterpret_cast<const Bytef*>(stream.data());
  inflater.avail_in = static_cast<uInt>(stream.size());

  std::string bytes;
  std::array<char, 16 * 1024> chunk;
  int status = Z_OK;
  // Each turn yields up to 16 KiB, so 40000 bytes take three: 16384, 16384 and 7232. A stream cut
  // short ends the loop too, since inflate reports Z_BUF_ERROR once it can make no progress.
  while (status == Z_OK) {
    inflater.next_out = reinterpret_cast<Bytef*>(chunk.data());
    inflater.avail_out = chunk.size();
    status = inflate(&inflater, Z_NO_FLUSH);
    bytes.append(chunk.data(), chunk.size() - inflater.avail_out);
  }
  if (status != Z_STREAM_END) return std::nullopt;
  return bytes;
}

std::string CompressString(std::string_view text, int level) { return Cipher::ToBase64(CompressBytes(text, level)); }

std::optional<std::string> DecompressString(std::string_view base64) {
  const std::optional<std::string> stream = Cipher::FromBase64(base64);
  const std::optional<std::string> bytes = stream ? DeCompressBytes(*stream) : std::nullopt;
  if (!bytes) return std::nullopt;
  return ToValidUtf8(*bytes);
}

}  // namespace ZlibHelper
