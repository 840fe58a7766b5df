/*
 * Picks a camera once, if no target was set, then turns the object to the target's position each
 * frame. Without such a camera it switches itself off.
 */
#include "attic/core/BraskLookAt.h"

#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"

void BraskLookAt::OnStart() {
  if (target) return;
  // Of those that fill the screen, the last to draw.
  const Camera* main = nullptr;
  for (const Camera* const camera : Rendering().Cameras()) {
    const bool fillsScreen = camera->clear != CameraClear::Depth && !camera->targetTexture && !camera->overlay;
    // Among equal depths the first one found stays.
    if (fillsScreen && (!main || camera->depth > main->depth)) main = camera;
  }
  if (!main) return SetEnabled(false);
  target = &main->Object();
}

void BraskLookAt::OnFrame() {
  if (target) Object().LookAt(target->Position());
}
