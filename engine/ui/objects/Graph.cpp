/*
 * Holds references to scene objects and draws them at the centre of the box, over the panel's own
 * face. References whose object has died stay in the list until Release, so Held and PaintFace
 * have to skip them.
 */
#include "engine/ui/objects/Graph.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/paint/Painter.h"

namespace ui {

void Graph::Hold(SceneObject& object) {
  Release();
  HoldAlso(object);
}

void Graph::HoldAlso(SceneObject& object) {
  held.emplace_back(&object);
  Repaint();
}

void Graph::Release() {
  held.clear();
  Repaint();
}

SceneObject* Graph::Held() const {
  for (const Ref<SceneObject>& object : held) {
    if (object) return object.Get();
  }
  return nullptr;
}

void Graph::PaintFace(Painter& painter, const BoxLook& box, Color ink) const {
  Panel::PaintFace(painter, box, ink);
  for (const Ref<SceneObject>& object : held) {
    if (object) painter.DrawObject({Box().width / 2, Box().height / 2}, object);
  }
}

}  // namespace ui
