/*
 * Reads and writes vectors as text, with the coordinates in x, y, z, w order and one blank between
 * them when written.
 */
#include "engine/base/Vector.h"

#include "engine/base/Text.h"

bool FromText(std::string_view text, Vec2& value) {
  // A lone number fills both, so "2" gives 2 and 2; only when that fails are the coordinates read
  // one by one.
  const std::optional<float> all = TryParse<float>(text);
  if (all) value = {*all, *all};
  return all || FromText(text, {&value.x, &value.y});
}

bool FromText(std::string_view text, Vec3& value) {
  const std::optional<float> all = TryParse<float>(text);
  if (all) value = {*all, *all, *all};
  return all || FromText(text, {&value.x, &value.y, &value.z});
}

bool FromText(std::string_view text, Vec4& value) { return FromText(text, {&value.x, &value.y, &value.z, &value.w}); }

std::string ToText(Vec2 value) { return Format("{0} {1}", value.x, value.y); }

std::string ToText(Vec3 value) { return Format("{0} {1} {2}", value.x, value.y, value.z); }

std::string ToText(Vec4 value) { return Format("{0} {1} {2} {3}", value.x, value.y, value.z, value.w); }
