#pragma once

#include "engine/ui/layout/Placement.h"

namespace ui {

class Object;
class Panel;

// The size that a panel's children ask for, padding included, when it may be `width` wide.
Vec2 MeasureChildren(const Panel& panel, float width);
// Gives every child its frame in a panel of that size. Returns how far they reach: further, if it scrolls.
Vec2 ArrangeChildren(const Panel& panel, Vec2 size);
// The frame of an object that stands by its anchors in a box of that size.
Rect AnchoredFrame(Object& object, Vec2 box, const PerAxis<Sides>& padding = {});

}  // namespace ui
