/*
 * Works through the input a byte at a time, with a table built at compile time.
 */
#include "attic/core/Crc16.h"

#include <array>
#include <bit>

namespace {

constexpr auto kCrcOfByte = [] {
  constexpr std::uint16_t kReflectedPolynomial = 0xA001;
  std::array<std::uint16_t, 256> table{};
  for (std::uint16_t byte = 0; byte < table.size(); ++byte) {
    std::uint16_t crc = byte;
    // The low bit leaves first, as the polynomial is reflected.
    for (int bit = 0; bit < 8; ++bit) crc = (crc >> 1) ^ (crc & 1 ? kReflectedPolynomial : 0);
    table[byte] = crc;
  }
  return table;
}();

}  // namespace

std::uint16_t Crc16::CalculateCrc16(std::string_view bytes) {
  std::uint16_t crc = 0xFFFF;
  for (const unsigned char byte : bytes) crc = (crc >> 8) ^ kCrcOfByte[(crc ^ byte) & 0xFF];
  // Swaps the two bytes: 0x4B37 becomes 0x374B.
  return std::rotl(crc, 8);
}
