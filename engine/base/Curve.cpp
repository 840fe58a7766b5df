/*
 * Evaluates a cubic curve through keys and turns it to text and back. The constructor sorts the
 * keys by time, which both the search in Evaluate and the slopes rely on, so parsed curves go
 * through it too.
 */
#include "engine/base/Curve.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace {

// Two keys at the same time make a jump. A slope of 0 stands in there, so nothing is divided by
// zero.
float Slope(const Curve::Key& from, const Curve::Key& to) {
  return to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0;
}

}  // namespace

Curve::Curve(std::vector<Key> list) : keys(std::move(list)) { std::ranges::stable_sort(keys, {}, &Key::time); }

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  // Put as a negation so that a NaN ends here too and doesn't reach the search.
  if (!(time > keys.front().time)) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;

  // The first key later than time. The ends are dealt with above, so it has a key before it and
  // span is greater than 0.
  const auto next = static_cast<std::size_t>(std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin());
  const Key& from = keys[next - 1];
  const Key& to = keys[next];
  const float span = to.time - from.time;
  const float t = (time - from.time) / span;
  const float rest = 1 - t;
  return from.value + (to.value - from.value) * t * t * (3 - 2 * t) +
         span * t * rest * (SlopeAt(next - 1) * rest - SlopeAt(next) * t);
}

// The harmonic mean of the neighbouring slopes is small enough to keep a cubic from overshooting.
float Curve::SlopeAt(std::size_t key) const {
  if (key == 0) return Slope(keys[0], keys[1]);
  const float before = Slope(keys[key - 1], keys[key]);
  if (key + 1 == keys.size()) return before;
  const float after = Slope(keys[key], keys[key + 1]);
  // Slopes of 1 and 3 give 6 / 4 = 1.5. At a peak, a valley or beside a flat piece the curve runs
  // level.
  return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

bool FromText(std::string_view text, Curve& value) {
  std::vector<Curve::Key> keys;
  for (const std::string_view pair : Words(text)) {
    Curve::Key& key = keys.emplace_back();
    if (!FromText(Replace(pair, ":", " "), {&key.time, &key.value})) return false;
  }
  value = Curve(std::move(keys));
  return true;
}

std::string ToText(const Curve& value) {
  std::vector<std::string> pairs;
  for (const Curve::Key& key : value.Keys()) pairs.push_back(Format("{0}:{1}", key.time, key.value));
  return Join(pairs, " ");
}
