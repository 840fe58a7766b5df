#pragma once

#include <cstdint>
#include <string_view>

namespace Crc16 {

// CRC-16/MODBUS with its bytes in the order in which Modbus sends them, the low one first: "123456789" gives 0x374B.
std::uint16_t CalculateCrc16(std::string_view bytes);

}  // namespace Crc16
