#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "trials/gallery/IKnockable.h"

// A figure that rides along the gallery's rail until it is knocked over or has left the booth.
class GalleryFigure : public Component, public IKnockable {
 public:
  // Authored fields: those that DESCRIBE lists. Templates and scenes set them, clones copy them.
  int points = 1;
  float railMetres = 8;
  Curve fall;              // degrees by seconds
  Ref<SceneObject> hinge;  // in a clone, it points at the clone's own

  float speed = 0;  // metres a second; its maker sets it between OnCreate and OnStart
  Event<const GalleryFigure&> Knocked;

  void OnFrame() override;
  void Knock() override;

 private:
  Routine FallOver();

  DESCRIBE(GalleryFigure, (Component), points, railMetres, fall, hinge)
};
