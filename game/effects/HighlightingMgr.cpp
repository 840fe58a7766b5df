/*
 * Connects the two halves of an outline: the effect on a camera that draws it, and the control on
 * an object that is to have one. The rules of the current mode decide whether a camera gets the
 * effect at all, and whether it loses it when the mission ends.
 */
#include "game/effects/HighlightingMgr.h"

#include "engine/render/OutlineEffect.h"
#include "engine/scene/World.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/effects/HighlightingCtrl.h"

void HighlightingMgr::OnCreate() {
  EngineNotifications::MissionStateChanged.Add(this, &HighlightingMgr::MissionStateChangedCallback);
}

void HighlightingMgr::InitHighlightingEffect(SceneObject& camera, int downsampling, int iterations, float minSpread,
                                             float spread, float intensity) const {
  if (!apply || !CurrentMode().rules.outlinesTargets) return;
  OutlineEffect& effect = camera.FindOrAdd<OutlineEffect>();
  effect.downsampling = downsampling;
  effect.iterations = iterations;
  effect.blurMinSpread = minSpread;
  effect.blurSpread = spread;
  effect.blurIntensity = intensity;
  effect.onlySeen = CurrentMode().rules.outlinesOnlySeen;
}

// Can be called again for the same object, which keeps its one control.
HighlightingCtrl& HighlightingMgr::InitHighlightingCtrl(SceneObject& object) {
  HighlightingCtrl& outline = object.FindOrAdd<HighlightingCtrl>();
  outline.Init();
  return outline;
}

HighlightingCtrl& HighlightingMgr::InitHighlightingCtrl(SceneObject& object, Color color) {
  HighlightingCtrl& outline = object.FindOrAdd<HighlightingCtrl>();
  outline.Init(color);
  return outline;
}

void HighlightingMgr::MissionStateChangedCallback(MissionState /*oldState*/, MissionState state) {
  if (state != MissionState::Fail && state != MissionState::Pass) return;
  if (!CurrentMode().rules.verdictEndsOutlines) return;
  // This stops the cameras from drawing, and leaves each object's own outline as it was.
  for (OutlineEffect* const effect : Objects().FindAll<OutlineEffect>()) effect->SetEnabled(false);
}
