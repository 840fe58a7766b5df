/*
 * Paints one picture into a rectangle by visiting its content, with one overload for each kind it
 * can hold. Textures and icons become quads or stamps of the brush, while a styled box and a
 * figure are handed on to PaintBox and PaintText. The tint colours all four kinds, the fill
 * reaches all but the figure, and fit, zoom and radius matter to textures alone.
 */
#include <algorithm>

#include "engine/render/Texture.h"
#include "engine/ui/paint/Brush.h"
#include "engine/ui/paint/Picture.h"
#include "engine/ui/paint/Shapes.h"
#include "engine/ui/text/TextLayout.h"

namespace ui {
namespace {

constexpr float kFigureShare = 0.75f;  // of the height of a number's box

// Where the whole picture lies; with Fit::Cover partly outside the box.
Rect Fitted(const Rect& box, Vec2 size, Fit fit, float zoom = 1) {
  // Contain takes the smaller ratio and Cover the larger; zoom counts for Cover only. A 100 x 100
  // picture in a 200 x 100 box has the ratios 2 and 1: contained it is 100 x 100, covering it is
  // 200 x 200 and hangs over by 50 above and below.
  if (fit == Fit::Stretch) return box;
  const Vec2 ratio = box.Size() / size;
  const Vec2 half = size * (fit == Fit::Contain ? std::min(ratio.x, ratio.y) : std::max(ratio.x, ratio.y) * zoom) / 2;
  return Rect::Between(box.Center() - half, box.Center() + half);
}

struct PicturePainter {
  Brush& brush;
  Rect box;
  PictureLook look;
  Fill fill;

  void operator()(const std::shared_ptr<Texture>& texture) const {
    const Vec2 size{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    // Fitted divides by this size.
    if (size.x <= 0 || size.y <= 0) return;
    const Rect whole = Fitted(box, size, look.fit, look.zoom);
    const Rect shown = look.fit == Fit::Cover ? box : whole;
    // A negative width or height makes the texture run backwards from the far edge, which flips it
    // without moving the quad.
    Rect uv = texture->IsBottomUp() ? Rect{0, 1, 1, -1} : Rect{0, 0, 1, 1};
    if (look.mirrored) uv = {1, uv.y, -1, uv.height};

    Stroke stroke;
    stroke.pigment = look.radius > 0 || brush.IsGrey() ? Pigment::Photo : Pigment::Stamp;
    stroke.texture = texture;
    stroke.rect = shown;
    stroke.fill = fill;
    // Measured from the whole picture, not from the shown part, so Cover cuts out the middle: in
    // the example at Fitted the box gets 0.25 to 0.75 of the height.
    stroke.toUv = Transform::Between(whole, uv);
    stroke.vertex.color = brush.Pack(look.tint);
    const Vec2 half = shown.Size() / 2;
    stroke.vertex.shape = Vec4{half.x, half.y, std::min({look.radius, half.x, half.y}), 0} * brush.Scale();
    stroke.vertex.detail.x = brush.IsGrey() ? 1 : 0;

    // A reticle is as large as the screen and nearly all clear, and a processor would blend every pixel of it.
    if (texture->InkedParts().empty() || look.fit == Fit::Cover || look.mirrored) {
      // The inked parts are shares of the whole, unmirrored picture. Mirrored they would lie on
      // the wrong side, and with Cover they could reach past the box.
      return brush.Put(stroke, CornersOf(shown));
    }
    for (const Rect& part : texture->InkedParts()) {
      brush.Put(stroke, CornersOf(Rect::Between(whole.Min() + part.Min() * whole.Size(),
                                                whole.Min() + part.Max() * whole.Size())));
    }
  }

  // Scaled down to its very pixels once, so that thin lines stay whole; a larger one is scaled up as it is drawn.
  void operator()(const Picture::Icon& icon) const {
    constexpr int kStepWhileGrowing = 8;
    const Rect square = Fitted(box, {1, 1}, Fit::Contain);
    const int wanted = std::max(RoundToInt(square.width * brush.RasterScale()), 1);
    // Where the brush is not crisp, sizes go up in steps, so that the atlas need not hold one
    // raster for each: 16 to 23 wanted pixels all use 24. The shape's own width is the upper
    // limit.
    const int pixels =
        std::min(brush.IsCrisp() ? wanted : (wanted / kStepWhileGrowing + 1) * kStepWhileGrowing, icon.shape.width);
    GlyphAtlas::Entry entry = brush.atlas.Icon(icon.name, icon.shape, pixels, pixels);
    if (look.mirrored) entry.uv = {entry.uv.Max().x, entry.uv.y, -entry.uv.width, entry.uv.height};
    // One raster pixel falls on one screen pixel only if the raster has just the wanted size;
    // otherwise it is stretched over the square.
    const float unitsPerPixel = brush.IsCrisp() && pixels == wanted ? 1 / brush.Scale() : square.width / pixels;
    brush.Stamp(entry, brush.Snapped(square).Min(), unitsPerPixel, brush.Pack(look.tint), fill);
  }

  void operator()(BoxLook frame) const {
    // The frame is a copy, so the shared picture keeps its colours.
    for (Color* color : {&frame.fill, &frame.fillEnd, &frame.borderColor}) *color = *color * look.tint;
    PaintBox(brush, box, frame, fill);
  }

  void operator()(const Picture::Number& number) const {
    TextLook type;
    type.face = Typeface::Title;
    type.size = box.height * kFigureShare;
    type.align = TextAlign::Center;
    type.fit = TextFit::Shrink;
    number.layout.SetText(number.figure);
    number.layout.SetLook(type);
    number.layout.SetBox(box.Size());
    PaintText(brush, box.Min(), number.layout, look.tint);
  }
};

}  // namespace

void PaintPicture(Brush& brush, const Rect& rect, const Picture& picture, const PictureLook& look, Fill fill) {
  // Written as a negation so that a NaN size is turned away too.
  if (!(rect.width > 0 && rect.height > 0) || !brush.Shows(rect)) return;
  std::visit(PicturePainter{brush, rect, look, fill}, picture.content);
}

}  // namespace ui
