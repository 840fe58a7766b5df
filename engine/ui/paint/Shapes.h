#pragma once

#include "engine/ui/style/Looks.h"

// How each thing that the painter offers is made of a brush's quads.
namespace ui {

class Brush;
class Picture;
class TextLayout;

void PaintBox(Brush& brush, const Rect& rect, const BoxLook& look, Fill fill = {});
void PaintPicture(Brush& brush, const Rect& rect, const Picture& picture, const PictureLook& look, Fill fill);
void PaintText(Brush& brush, Vec2 corner, const TextLayout& text, Color color);

}  // namespace ui
