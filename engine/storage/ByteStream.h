#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

static_assert(std::endian::native == std::endian::little, "numbers are stored as they lie in memory");

template <class T>
concept StoredNumber = std::is_arithmetic_v<T> && !std::same_as<T, bool>;

// Little-endian numbers and counted texts over bytes in memory. Bytes past the end read as 0.
class ByteStream {
 public:
  ByteStream() = default;
  explicit ByteStream(std::string bytes) : bytes(std::move(bytes)) {}

  const std::string& Bytes() const { return bytes; }
  size_t Remaining() const { return bytes.size() - position; }

  template <StoredNumber T>
  T Read() {
    T number{};
    ReadInto(reinterpret_cast<char*>(&number), sizeof number);
    return number;
  }

  // Writing appends, wherever reading stands.
  template <StoredNumber T>
  void Write(std::type_identity_t<T> number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
  }

  bool ReadBool() { return Read<uint8_t>() == 1; }
  void WriteBool(bool flag) { Write<uint8_t>(flag); }

  // A count of 16 bits, then as many bytes of UTF-8. A longer text throws std::length_error and writes nothing.
  static constexpr size_t kLongestText = UINT16_MAX;
  std::string ReadUTF8String();
  void WriteUTF8String(std::string_view text);

 private:
  void ReadInto(char* destination, size_t count);

  std::string bytes;
  size_t position = 0;
};
