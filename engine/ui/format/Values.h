#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Text.h"
#include "engine/tween/Ease.h"
#include "engine/ui/layout/Placement.h"

// Readers of the values in windows' files. Each gives none for a text that is no such value.
namespace ui {

// One to four words as top, right, bottom, left: a missing one is that of the opposite side.
std::optional<std::array<std::string_view, 4>> ClockwiseSides(std::string_view text);

std::optional<float> ReadSpace(std::string_view text);         // "16", "m"
std::optional<Dimension> ReadDistance(std::string_view text);  // a space, "25%" or "none"
std::optional<Dimension> ReadSize(std::string_view text);      // a space, "25%", "auto", "fill" or "fill:2"
std::optional<PerAxis<Sides>> ReadSides(std::string_view text);
std::optional<PerAxis<float>> ReadGap(std::string_view text);
std::optional<std::vector<float>> ReadNumbers(std::string_view text);  // at least one
std::optional<Color> ReadColor(std::string_view text);
std::optional<Ease> ReadEase(std::string_view text);  // "linear", "quad_out", "back_in", "sine_io"

// Files write an enum's members with a small first letter.
template <NamedEnum E>
std::optional<E> ReadEnum(std::string_view text) {
  if (text.empty() || ToLower(text.substr(0, 1)) != text.substr(0, 1)) return std::nullopt;
  return EnumFromName<E>(ToUpper(text.substr(0, 1)) + std::string(text.substr(1)));
}

}  // namespace ui
