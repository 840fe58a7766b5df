/*
 * Reads and writes counted texts, and moves the reading position.
 */
#include "engine/storage/ByteStream.h"

#include <stdexcept>

#include "engine/base/Text.h"

std::string ByteStream::ReadUTF8String() {
  std::string text(Read<uint16_t>(), '\0');
  ReadInto(text.data(), text.size());
  return ToValidUtf8(text);
}

void ByteStream::WriteUTF8String(std::string_view text) {
  if (text.size() > kLongestText) throw std::length_error("字符串超出范围");
  Write<uint16_t>(static_cast<uint16_t>(text.size()));
  bytes += text;
}

// `copy` returns how many bytes it found, so the position stops at the end and the rest keeps the
// caller's zeros.
void ByteStream::ReadInto(char* destination, size_t count) { position += bytes.copy(destination, count, position); }
