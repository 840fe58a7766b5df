#include "game/player/cameras/touch/FingerTouchController.h"

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/ui/stage/Stage.h"

void FingerTouchController::Control() {
  if (controlledFrame == Time().FrameCount()) return;
  controlledFrame = Time().FrameCount();

  if (bgTouchID != kNoFinger) FollowFinger();
  if (bgTouchID == kNoFinger) FindFinger();
}

void FingerTouchController::FindFinger() {
  for (const Touch& touch : Input().Touches()) {
    if (touch.phase != TouchPhase::Began || !Ui().IsSceneTouch(touch.id)) continue;
    bgTouchID = touch.id;
    if (callbacks.begin) callbacks.begin();
    return;
  }
}

void FingerTouchController::FollowFinger() {
  const Touch* const touch = Input().FindTouch(bgTouchID);
  // Ids are used again: one that begins anew is another finger, and ours was lifted while this component was off.
  const bool isOurs = touch && touch->phase != TouchPhase::Began;
  // Also in the frame in which it lifts: a quick stroke has much of its way there.
  if (isOurs && touch->delta != Vec2() && callbacks.move) callbacks.move(touch->delta / kRate);
  if (isOurs && !touch->IsOver()) return;

  bgTouchID = kNoFinger;
  if (callbacks.end) callbacks.end();
}
