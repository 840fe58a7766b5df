#pragma once

#include <memory>

#include "engine/base/Ref.h"
#include "engine/ui/paint/Transform.h"
#include "engine/ui/style/Looks.h"

class SceneObject;

namespace ui {

class Brush;
class DrawList;
class GlyphAtlas;
class Picture;
class TextLayout;

// What the objects of windows paint into, back to front, in their own canvas units with y pointing down. It turns
// them into a few batches of triangles, which stay until the next Begin and need no screen; a Canvas draws them.
//
//   const Painter::Scope scope(painter);
//   painter.Apply(Transform::Placed(position, pivot, scale, rotation));
//   painter.Fade(alpha);
//   painter.DrawBox({0, 0, width, height}, look);
class Painter {
 public:
  // Puts transform, opacity, grey and clip back as they were when it began.
  class Scope {
   public:
    explicit Scope(Painter& painter);
    ~Scope();
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

   private:
    Painter& painter;
  };

  Painter();
  ~Painter();

  // Forgets the last picture and keeps its memory.
  void Begin(Vec2 screenPixels, float pixelsPerUnit);

  void Apply(const Transform& inner);
  // Turns what follows about the vertical line through `pivot`, in perspective: a card that is turned over.
  void Turn(float degrees, Vec2 pivot);
  void Fade(float alpha);
  void Grey();
  // Nothing that follows shows outside. Costs no batch.
  void Clip(const Rect& rect);
  // False when nothing in the rectangle can show: off screen, clipped away or faded out. Skip such children.
  bool Shows(const Rect& rect) const;

  // A filled box with a border and no fill, filled Clockwise, is a ring that closes.
  void DrawBox(const Rect& rect, const BoxLook& look, Fill fill = {});
  void DrawPicture(const Rect& rect, const Picture& picture, const PictureLook& look = {}, Fill fill = {});
  // `corner` is the top left of the layout's box. Markup colours hold over `color`, but take its opacity.
  void DrawText(Vec2 corner, const TextLayout& text, Color color);
  // The graduation under titles and beside sliders, along the longer side: a tick every 10 units, each fifth long.
  void DrawRuler(const Rect& rect, Color color);
  // A dial's graduation: `count` ticks of `tick` (width, length) inside the circle that fits the rectangle.
  void DrawDial(const Rect& rect, int count, Vec2 tick, Color color);
  // An effect between what was painted and what follows; one of its metres is a unit.
  // It is drawn anew in every frame without repainting.
  void DrawObject(Vec2 origin, Ref<SceneObject> object);

  const DrawList& List() const;
  const GlyphAtlas& Atlas() const;

 private:
  std::unique_ptr<Brush> brush;
};

}  // namespace ui
