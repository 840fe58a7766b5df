/*
 * Rides a figure along the world's x axis until it passes the end of its rail, or until a knock
 * stops it and lets it fall.
 */
#include "trials/gallery/GalleryFigure.h"

#include "engine/scene/SceneObject.h"

void GalleryFigure::OnFrame() {
  Object().Move(Vec3::Right * speed * Time().Delta(), Space::World);
  if (Object().LocalPosition().x > railMetres) Destroy(Object());
}

void GalleryFigure::Knock() {
  SetEnabled(false);  // no more OnFrame; routines go on
  Knocked(*this);
  StartRoutine(FallOver());
}

Routine GalleryFigure::FallOver() {
  // The last key's time is the length of the fall. Without keys it is 0, and the figure goes
  // without falling.
  const float seconds = fall.Keys().empty() ? 0 : fall.Keys().back().time;
  for (float elapsed = 0; elapsed < seconds; elapsed += Time().Delta()) {
    hinge->SetLocalAngles({fall.Evaluate(elapsed), 0, 0});
    co_await Wait::NextFrame();
  }
  Destroy(Object());
}
