/*
 * Writes and reads packed tables. Pack lays out the image, scrambles it and then compresses it;
 * ReadImage undoes the last two steps in reverse order and leaves the cells to its caller. A
 * change to one side alone makes existing files unreadable.
 */
#include "game/data/TableFile.h"

#include "engine/storage/ByteStream.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ZlibHelper.h"
#include "game/data/BuildSettings.h"

namespace TableFile {

std::string PathOf(std::string_view fileName) { return std::string("ConfigDatas/").append(fileName); }

std::string Xor(std::string bytes) {
  constexpr std::string_view kKey = BuildSettings::kTableKey;
  // XOR with the same key byte twice restores the byte, so one function serves both directions.
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= kKey[i % kKey.size()];
  return bytes;
}

std::string Pack(const Cells& columnNames, const std::vector<Cells>& records) {
  ByteStream image;
  // Five records are stored as 8 rows, since the header rows count too.
  image.Write<int32_t>(kHeaderRows + static_cast<int>(records.size()));
  image.Write<int32_t>(static_cast<int>(columnNames.size()));
  const auto writeRow = [&](const Cells& cells) {
    // Every row needs the same number of cells, because readers find a cell by its row times the
    // columns. Surplus cells are dropped.
    for (size_t i = 0; i < columnNames.size(); ++i) image.WriteUTF8String(i < cells.size() ? cells[i] : "");
  };
  writeRow(columnNames);
  for (int row = 1; row < kHeaderRows; ++row) writeRow({});
  for (const Cells& record : records) writeRow(record);
  return ZlibHelper::CompressBytes(Xor(image.Bytes()));
}

std::string ReadImage(const std::string& path) {
  const std::optional<std::string> packed = Files().Read(path);
  if (!packed) throw TableError(path, "can't be read");
  std::optional<std::string> scrambled = ZlibHelper::DeCompressBytes(*packed);
  if (!scrambled) throw TableError(path, "is damaged");
  return Xor(std::move(*scrambled));
}

}  // namespace TableFile
