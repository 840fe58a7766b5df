#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Each part in 0 to 1, as a designer picks it (sRGB); alpha is not multiplied in.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static const Color White, Black, Clear;

  // 0xRRGGBB
  static constexpr Color FromHex(std::uint32_t rgb, float alpha = 1) {
    const auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), alpha};
  }

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
  bool operator==(const Color&) const = default;
};

inline constexpr Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Clear{0, 0, 0, 0};

// "#RRGGBB", "#RRGGBBAA", or three or four numbers.
bool FromText(std::string_view text, Color& value);
std::string ToText(Color value);
