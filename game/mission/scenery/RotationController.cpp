/*
 * Turns its object a little each frame, at a rate scaled by `pace`. A matching event reverses and
 * scales that pace, and hands it down to the controllers below.
 */
#include "game/mission/scenery/RotationController.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/TweenAnimation.h"
#include "game/core/EventsManager.h"

void RotationController::OnStart() {
  if (turnEvents.empty()) return;
  PrepareEvents(turnEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    if (!AnyMatches(turnEvents, event)) return;
    // The changes build up from cue to cue: with a haste of 2, the pace goes from 1 to -2 and then
    // to 4.
    pace *= -haste;
    // They take over this very pace, whatever their own was before.
    for (RotationController* const counter : Object().FindAllBelow<RotationController>()) counter->pace = pace;
    if (haste > 0) return;
    for (TweenAnimation* const swing : Object().FindAllBelow<TweenAnimation>()) swing->Pause();
  });
}

void RotationController::OnFrame() {
  const Vec3 turn = Vec3{speedX, speedY, speedZ} * (pace * Time().Delta());
  // Without this, the rounding errors of one product a frame would add up, and the quaternion
  // would lose its unit length.
  Object().SetLocalRotation(Normalize(Object().LocalRotation() * Quat::Euler(turn.x, turn.y, turn.z)));
}
