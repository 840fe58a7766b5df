#pragma once

#include <array>
#include <limits>
#include <optional>

#include "engine/base/Enum.h"
#include "engine/base/Math.h"

// The plain values that say where an object stands. Lengths are canvas units; y points down.
namespace ui {

inline constexpr float kUnbounded = std::numeric_limits<float>::infinity();

enum class Axis { X, Y };

constexpr Axis Across(Axis axis) { return axis == Axis::X ? Axis::Y : Axis::X; }
inline float Along(const Vec2& vector, Axis axis) { return axis == Axis::X ? vector.x : vector.y; }
// The vector that has `along` on the axis and `across` on the other one.
inline Vec2 OnAxis(Axis axis, float along, float across) {
  return axis == Axis::X ? Vec2{along, across} : Vec2{across, along};
}

struct Dimension {
  enum class Kind { Auto, Units, Share, Fill };

  Kind kind = Kind::Auto;
  float value = 0;

  static Dimension Units(float units) { return {Kind::Units, units}; }
  static Dimension Share(float ofParent) { return {Kind::Share, ofParent}; }
  static Dimension Fill(float weight = 1) { return {Kind::Fill, weight}; }

  bool IsSet() const { return kind != Kind::Auto; }
  bool operator==(const Dimension&) const = default;
};

// Something that has one value for each axis.
template <class T>
struct PerAxis {
  T x{};
  T y{};

  T& operator[](Axis axis) { return axis == Axis::X ? x : y; }
  const T& operator[](Axis axis) const { return axis == Axis::X ? x : y; }
  bool operator==(const PerAxis&) const = default;
};

// Left and right, or top and bottom.
struct Sides {
  float start = 0;
  float end = 0;

  float Sum() const { return start + end; }
  bool operator==(const Sides&) const = default;
};

// Size and anchors on one axis.
struct Span {
  Dimension size;
  float minSize = 0;
  float maxSize = kUnbounded;
  Dimension start;   // from the parent's left or top edge
  Dimension end;     // from its right or bottom edge
  Dimension center;  // from its centre
  Sides margin;

  bool IsAnchored() const { return start.IsSet() || end.IsSet() || center.IsSet(); }
  bool operator==(const Span&) const = default;
};

NAMED_ENUM(Align, Auto, Start, Center, End, Stretch);
NAMED_ENUM(Justify, Start, Center, End, Spread);
NAMED_ENUM(Flow, Free, Row, Column, Grid);

// What an object asks of its parent.
struct Placement {
  PerAxis<Span> spans;
  Align self = Align::Auto;
  bool keepRoom = false;  // in a row or column, while hidden
  bool optional = false;  // gives its room up while it is empty

  bool IsAnchored() const { return spans.x.IsAnchored() || spans.y.IsAnchored(); }
  bool operator==(const Placement&) const = default;
};

// What a panel does with its children.
struct Arrangement {
  Flow flow = Flow::Free;
  PerAxis<Sides> padding;
  PerAxis<float> gap;
  Justify justify = Justify::Start;
  Align align = Align::Auto;
  int columns = 1;

  bool operator==(const Arrangement&) const = default;
};

}  // namespace ui
