#pragma once

#include <string>
#include <string_view>

#include "engine/render/TriangleRenderer.h"
#include "engine/ui/text/TextLayout.h"

// Text in the scene, such as the figures of a reticle. It lies in its object's x-y plane, to be read looking along z,
// and is as sharp as that of windows at whatever size a camera sees it.
class SceneText : public TriangleRenderer {
 public:
  std::string text;
  float size = 1;  // of the type, in the object's own units
  Color color;
  ui::Typeface face = ui::Typeface::Title;
  ui::TextAlign align = ui::TextAlign::Center;  // which of its sides lies on the object's origin
  ui::TextVAlign valign = ui::TextVAlign::Middle;
  bool markup = false;

  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

 private:
  const ui::TextLayout& Layout() const;
  Vec3 InWorld(Vec2 layoutPoint) const;

  mutable ui::TextLayout layout;

  DESCRIBE(SceneText, (TriangleRenderer), text, size, color, face, align, valign, markup)
};
