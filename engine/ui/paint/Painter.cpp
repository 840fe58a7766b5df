/*
 * Passes painting calls on to one Brush, which holds the current transform, opacity, grey and clip
 * and gathers the draw list. Rulers and dials are put together here from plain boxes, so they obey
 * the same state as everything else.
 */
#include "engine/ui/paint/Painter.h"

#include "engine/ui/paint/Brush.h"
#include "engine/ui/paint/Shapes.h"

namespace ui {
namespace {

constexpr float kTickDistance = 10;
constexpr int kTicksPerLongOne = 5;

}  // namespace

// Each Save is matched by the Restore of the destructor, so scopes must end in the reverse order
// of their beginning, as local variables do.
Painter::Scope::Scope(Painter& painter) : painter(painter) { painter.brush->Save(); }

Painter::Scope::~Scope() { painter.brush->Restore(); }

Painter::Painter() : brush(std::make_unique<Brush>()) {}

// Defined here because the header only declares Brush, and unique_ptr needs the complete type to
// delete it.
Painter::~Painter() = default;

void Painter::Begin(Vec2 screenPixels, float pixelsPerUnit) { brush->Begin(screenPixels, pixelsPerUnit); }

void Painter::Apply(const Transform& inner) { brush->Apply(inner); }

void Painter::Turn(float degrees, Vec2 pivot) { brush->Turn(degrees, pivot); }

void Painter::Fade(float alpha) { brush->Fade(alpha); }

void Painter::Grey() { brush->Grey(); }

void Painter::Clip(const Rect& rect) { brush->Clip(rect); }

bool Painter::Shows(const Rect& rect) const { return brush->Shows(rect); }

void Painter::DrawBox(const Rect& rect, const BoxLook& look, Fill fill) { PaintBox(*brush, rect, look, fill); }

void Painter::DrawPicture(const Rect& rect, const Picture& picture, const PictureLook& look, Fill fill) {
  PaintPicture(*brush, rect, picture, look, fill);
}

void Painter::DrawText(Vec2 corner, const TextLayout& text, Color color) { PaintText(*brush, corner, text, color); }

void Painter::DrawRuler(const Rect& rect, Color color) {
  if (!Shows(rect)) return;
  const BoxLook look = BoxLook::Plain(color);
  const int along = rect.width >= rect.height ? 0 : 1;
  // In whole pixels, or the ticks would be of two widths.
  const float thickness = std::max(std::round(brush->Scale()), 1.0f) / brush->Scale();
  // The far end gets no tick of its own: a length of 100 has ten, at 0 to 90, with the long ones
  // at 0 and 50.
  for (int i = 0; i * kTickDistance < rect.Size()[along]; ++i) {
    Vec2 corner = rect.Min();
    corner[along] += i * kTickDistance;
    // Short ticks have half the breadth and start from the same edge as the long ones. The size
    // along the ruler is replaced by the thickness just after.
    Vec2 size = rect.Size() / (i % kTicksPerLongOne == 0 ? 1 : 2);
    size[along] = thickness;
    DrawBox(Rect::Between(corner, corner + size), look);
  }
}

void Painter::DrawDial(const Rect& rect, int count, Vec2 tick, Color color) {
  if (!Shows(rect)) return;
  const BoxLook look = BoxLook::Plain(color);
  const Vec2 middle = rect.Center();
  // Centred on the top of the circle and reaching inwards by its length.
  const Rect topTick{middle.x - tick.x / 2, middle.y - std::min(rect.width, rect.height) / 2, tick.x, tick.y};
  for (int i = 0; i < count; ++i) {
    // Without a scope for each tick the turns would add up.
    const Scope scope(*this);
    // Twelve ticks stand 30 degrees apart, clockwise from the top. A count of 0 never gets to this
    // division.
    Apply(Transform::Placed({}, middle, {1, 1}, 360.0f * i / count));
    DrawBox(topTick, look);
  }
}

void Painter::DrawObject(Vec2 origin, Ref<SceneObject> object) { brush->PutObject(origin, object); }

// Both this list and the atlas belong to the brush, so the references end with the painter.
const DrawList& Painter::List() const { return brush->list; }

const GlyphAtlas& Painter::Atlas() const { return brush->atlas; }

}  // namespace ui
