/*
 * Measures and paints a picture over an optional box. A new picture invalidates the layout,
 * because the measured size comes from it.
 */
#include "engine/ui/objects/Image.h"

#include <algorithm>

#include "engine/ui/paint/Painter.h"
#include "engine/ui/paint/Picture.h"

namespace ui {

void Image::SetPicture(std::shared_ptr<const Picture> newPicture) {
  if (picture == newPicture) return;
  picture = std::move(newPicture);
  InvalidateLayout();
}

void Image::SetTexture(std::shared_ptr<Texture> texture) {
  SetPicture(texture ? Picture::Of(std::move(texture)) : nullptr);
}

// Written so that NaN, which fails the comparison, becomes 0 as well.
void Image::SetFillAmount(float amount) { Restyle(fill.amount, amount > 0 ? std::min(amount, 1.f) : 0.f); }

Vec2 Image::MeasureContent(float width) {
  if (!picture) return Panel::MeasureContent(width);
  const Vec2 size = picture->Size();
  const Dimension height = GetPlacement().spans.y.size;
  // Both sides serve as divisors below, so a picture without an extent leaves here.
  if (size.x <= 0 || size.y <= 0) return size;
  // One side given: the other keeps the picture's shape.
  if (height.kind == Dimension::Kind::Units) return size * (height.value / size.y);
  const bool widthIsGiven = GetPlacement().spans.x.size.IsSet() && width != kUnbounded;
  // Take a picture of 200 by 100. With 80 to spare and no width given it measures 80 by 40; with a
  // given width of 300 the height becomes 150, while the width returned stays at 200.
  const float needed = std::min(size.x, width);
  return {needed, size.y * (widthIsGiven ? width : needed) / size.x};
}

void Image::PaintFace(Painter& painter, const BoxLook& box, Color ink) const {
  if (box != BoxLook()) painter.DrawBox(Box(), box, fill);
  if (!picture) return;
  // A colour of its own goes before the tint that the picture chooses for the ink.
  const Color tint = color.value_or(picture->TintOn(ink));
  painter.DrawPicture(Box(), *picture,
                      {.tint = tint, .fit = fit, .radius = box.radius, .zoom = zoom, .mirrored = mirrored}, fill);
}

}  // namespace ui
