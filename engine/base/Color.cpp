/*
 * Reads and writes colours as text, either as hex digits after a '#' or as plain numbers.
 */
#include "engine/base/Color.h"

#include <charconv>

#include "engine/base/Text.h"

namespace {

bool FromHexDigits(std::string_view digits, Color& value) {
  std::uint32_t bits = 0;
  const char* const end = digits.data() + digits.size();
  // from_chars stops at the first character that is no hex digit, so "12G456" ends short and is
  // refused.
  if ((digits.size() != 6 && digits.size() != 8) || std::from_chars(digits.data(), end, bits, 16).ptr != end) {
    return false;
  }
  // Of eight digits the last two are alpha: 80 gives 128 / 255, about 0.5.
  value = digits.size() == 6 ? Color::FromHex(bits) : Color::FromHex(bits >> 8, static_cast<float>(bits & 0xFF) / 255);
  return true;
}

}  // namespace

bool FromText(std::string_view text, Color& value) {
  text = Trim(text);
  if (text.starts_with('#')) return FromHexDigits(text.substr(1), value);
  if (!FromText(text, {&value.r, &value.g, &value.b})) return FromText(text, {&value.r, &value.g, &value.b, &value.a});
  value.a = 1;
  return true;
}

std::string ToText(Color value) { return Format("{0} {1} {2} {3}", value.r, value.g, value.b, value.a); }
