/*
 * Paints a laid-out text as up to three coats, one over the other: shadow, outline, letters. Each
 * coat walks the same glyphs, gets a raster for each from the brush's atlas and stamps it at its
 * pen position.
 */
#include "engine/ui/paint/Brush.h"
#include "engine/ui/paint/Shapes.h"
#include "engine/ui/text/TextLayout.h"

namespace ui {
namespace {

// Small letters are drawn for four places within a pixel, or their spacing would limp.
constexpr float kShiftsPerPixel = 4;
// Compared with the size in raster pixels, not in canvas units.
constexpr float kLargestShiftedSize = 48;

// The shadow, the outline or the letters themselves.
struct Coat {
  Vec2 offset;
  float outline = 0;
  float blur = 0;
  Color color;
  bool takesMarkupColors = false;
};

void PaintCoat(Brush& brush, Vec2 corner, const TextLayout& text, const Coat& coat) {
  const float scale = brush.RasterScale();
  const PackedColor plain = brush.Pack(coat.color);
  for (const TextLayout::Glyph& glyph : text.Glyphs()) {
    GlyphRaster raster{glyph.size * scale, 0, coat.outline * scale, coat.blur * scale};
    Vec2 pen = corner + glyph.pen + coat.offset;
    if (brush.IsCrisp()) {
      const Vec2 exact = brush.OriginPixels() + pen * scale;
      const float shifts = raster.size <= kLargestShiftedSize && coat.blur == 0 ? kShiftsPerPixel : 1;
      // With four shifts an x of 10.3 becomes 10.25: the glyph is rastered with a shift of 0.25
      // and stamped at pixel 10. Large or blurred glyphs go to whole pixels, and y does so for
      // all.
      const float x = std::round(exact.x * shifts) / shifts;
      raster.shift = x - std::floor(x);
      pen = (Vec2{std::floor(x), std::round(exact.y)} - brush.OriginPixels()) / scale;
    }
    const bool colored = coat.takesMarkupColors && glyph.color;
    // Markup replaces the hue only; its alpha is multiplied by the coat's, so coloured words fade
    // with the rest.
    const PackedColor color = colored ? brush.Pack(glyph.color->WithAlpha(glyph.color->a * coat.color.a)) : plain;
    brush.Stamp(brush.atlas.Glyph(*glyph.font, glyph.index, raster), pen, 1 / scale, color);
  }
}

}  // namespace

void PaintText(Brush& brush, Vec2 corner, const TextLayout& text, Color color) {
  const TextLook& look = text.Look();
  const Rect extent = Transform::Moved(corner).Apply(text.Extent());
  // Shadow and outline reach past the letters, hence the margin of one type size.
  if (color.a <= 0 || !brush.Shows(Grown(extent, look.size))) return;

  const auto faded = [&](Color own) { return own.WithAlpha(own.a * color.a); };
  const Shadow& shadow = look.shadow;
  if (shadow.color.a > 0) {
    // The shadow is given the outline's width too, so that it matches the outlined letters.
    PaintCoat(brush, corner, text, {shadow.offset, look.outline, shadow.blur, faded(shadow.color)});
  }
  if (look.outline > 0) PaintCoat(brush, corner, text, {{}, look.outline, 0, faded(look.outlineColor)});
  PaintCoat(brush, corner, text, {{}, 0, 0, color, true});
}

}  // namespace ui
