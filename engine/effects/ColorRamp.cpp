/*
 * Looks up colours between timed keys, and turns such ramps into text and back. The parser refuses
 * keys out of order, since the lookup relies on their order.
 */
#include "engine/effects/ColorRamp.h"

#include "engine/base/Text.h"

Color ColorRamp::Evaluate(float time) const {
  if (keys.empty()) return Color::White;
  for (size_t next = 1; next < keys.size(); ++next) {
    const Key& from = keys[next - 1];
    // Two keys at one time make a hard step, and at that very time the later one holds.
    const Key& to = keys[next];
    if (time < to.time) return Lerp(from.color, to.color, InverseLerp(from.time, to.time, time));
  }
  return keys.back().color;
}

bool FromText(std::string_view text, ColorRamp& ramp) {
  ColorRamp parsed;
  for (std::string_view word : Words(text)) {
    const std::vector<std::string> pair = Split(word, ':');
    ColorRamp::Key key;
    if (pair.size() != 2 || !FromText(pair[0], key.time) || !FromText("#" + pair[1], key.color)) return false;
    if (!parsed.keys.empty() && key.time < parsed.keys.back().time) return false;
    parsed.keys.push_back(key);
  }
  // Reached only if every word was readable, so a failure leaves `ramp` as it was.
  ramp = std::move(parsed);
  return true;
}

std::string ToText(const ColorRamp& ramp) {
  std::vector<std::string> words;
  for (const ColorRamp::Key& key : ramp.keys) words.push_back(Format("{0}:{1}", key.time, ToText(key.color).substr(1)));
  return Join(words, " ");
}
