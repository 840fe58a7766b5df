/*
 * Switches the night vision effect on the camera's own object, and does nothing when there is
 * none.
 */
#include "game/mission/surveillance/CameraUavMonitor.h"

#include "engine/scene/SceneObject.h"
#include "game/effects/PostEffect_NightVision.h"

void CameraUavMonitor::HandlePostEffectNightVision(bool show) {
  if (auto* const effect = Object().Find<PostEffect_NightVision>()) effect->SetEnabled(show);
}
