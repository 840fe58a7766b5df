#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"

// The plain values that say how something is painted. All lengths are canvas units.
namespace ui {

inline constexpr Color kWhite = Color::White;
inline constexpr Color kClear = Color::Clear;

// A soft shadow or glow. That of a box lies only outside it, so glass stays clear.
struct Shadow {
  Vec2 offset{0, 0};
  float blur = 0;
  Color color = kClear;

  bool operator==(const Shadow&) const = default;
};

// The way from a box's `fill` to its `fillEnd`. Radial runs from the centre to the ellipse that touches the edges.
NAMED_ENUM(Gradient, Down, Right, Radial);

// The side of a thick key, which shows below its face.
struct Rim {
  float height = 0;
  Color color = kClear;

  bool operator==(const Rim&) const = default;
};

// The one shape of the house style: a rounded rectangle with a gradient, a border inside its edge and a shadow.
struct BoxLook {
  Color fill = kClear;
  Color fillEnd = kClear;
  Gradient gradient = Gradient::Down;
  Vec2 stops{0, 1};  // where on its way the gradient leaves `fill` and reaches `fillEnd`
  float radius = 0;  // held to half the shorter side: 999 gives a pill or a circle
  float border = 0;
  Color borderColor = kClear;
  Rim rim;
  Shadow shadow;

  static BoxLook Plain(Color color, float radius = 0) {
    BoxLook look;
    look.fill = look.fillEnd = color;
    look.radius = radius;
    return look;
  }
  bool operator==(const BoxLook&) const = default;
};

// The way in which a bar or picture fills: towards a side, or round its centre from twelve o'clock.
NAMED_ENUM(FillDirection, Right, Left, Down, Up, Clockwise, Anticlockwise);

struct Fill {
  float amount = 1;  // 0 to 1
  FillDirection direction = FillDirection::Right;

  bool operator==(const Fill&) const = default;
};

// How a picture meets its box: whole and undistorted, covering it with the rest cut off, or stretched.
NAMED_ENUM(Fit, Contain, Cover, Stretch);

struct PictureLook {
  Color tint = kWhite;
  Fit fit = Fit::Contain;
  float radius = 0;  // rounds the corners of the box
  float zoom = 1;    // how much nearer than Fit::Cover brings it
  bool mirrored = false;

  bool operator==(const PictureLook&) const = default;
};

// Title is the condensed bold face of titles, buttons and numbers; Text the face of sentences.
NAMED_ENUM(Typeface, Title, Text, TextBold);
NAMED_ENUM(TextAlign, Left, Center, Right);
NAMED_ENUM(TextVAlign, Top, Middle, Bottom);

// What a text does when it is too long for its box.
//   Wrap: breaks into lines; if those are too high for the box, shrinks down to 80 %.
//   Shrink: stays on its lines and shrinks as far as it must (buttons, numbers).
//   Ellipsis: stays on its lines and is cut with "…" (names).
//   Overflow: runs over the edge.
NAMED_ENUM(TextFit, Wrap, Shrink, Ellipsis, Overflow);

struct TextLook {
  Typeface face = Typeface::Text;
  float size = 22;
  float lineHeight = 1.45f;  // times the size
  float spacing = 0;         // added between letters
  bool upperCase = false;
  bool balanced = false;  // wrapped lines are made about equally long
  bool bold = false;
  bool markup = false;  // see Markup.h
  TextAlign align = TextAlign::Left;
  TextVAlign valign = TextVAlign::Middle;
  TextFit fit = TextFit::Wrap;
  float outline = 0;
  Color outlineColor{0, 0, 0, 1};
  Shadow shadow;

  bool operator==(const TextLook&) const = default;
};

}  // namespace ui
