#pragma once

#include "engine/ui/objects/Panel.h"

namespace ui {

// A box that catches touches. It may hold effects, which are drawn from its centre, between what lies below and above
// it, one metre to the unit. They scale, turn, fade and hide with it, and outlive it. The screen has no depths, so
// solid things belong into a `RenderTexture`.
class Graph : public Panel {
 public:
  void Hold(SceneObject& object);  // in place of all that it held
  void HoldAlso(SceneObject& object);
  void Release();
  SceneObject* Held() const;  // the first one that is still alive

 protected:
  void PaintFace(Painter& painter, const BoxLook& box, Color ink) const override;
  // Effects lie over buttons and over the scene: a graph that is nothing but their holder lets touches through.
  bool IsOpaqueByNature() const override { return held.empty() || Panel::IsOpaqueByNature(); }

 private:
  std::vector<Ref<SceneObject>> held;
};

}  // namespace ui
