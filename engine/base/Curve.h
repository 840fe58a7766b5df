#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

// A smooth line through keys that never overshoots them: between two keys it only rises or only falls. Two keys give a
// straight line.
class Curve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
  };

  Curve() = default;
  Curve(std::initializer_list<Key> list) : Curve(std::vector<Key>(list)) {}
  explicit Curve(std::vector<Key> list);

  // Holds the first and the last value outside the keys; 0 without keys.
  float Evaluate(float time) const;
  // In the order of their times.
  const std::vector<Key>& Keys() const { return keys; }

 private:
  float SlopeAt(std::size_t key) const;

  std::vector<Key> keys;
};

// "time:value" pairs, separated by blanks.
bool FromText(std::string_view text, Curve& value);
std::string ToText(const Curve& value);
