/*
 * A drag turns the gun directly and notes its pace; once let go, it runs on with a shrinking share
 * of that pace, until a delayed tween turns it back.
 */
#include "trials/workshop/guns/Test_GunRotate.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"
#include "game/player/cameras/touch/FingerTouchController.h"

void Test_GunRotate::OnCreate() {
  const auto take = [this] {
    isHeld = true;
    pace = 0;
    // Stops a return that is waiting or running, which would otherwise turn the gun against the
    // finger.
    turnBack.Kill();
  };
  const auto letGo = [this] {
    isHeld = false;
    momentum = bufferSpeed;
    turnBack = Tweens().LocalRotate(Object(), {0, 90, 0}, 1).SetDelay(reInitTime).OnStart([this] { momentum = 0; });
  };
  Object().Add<FingerTouchController>().Init({take, [this](Vec2 direction) { Drag(direction); }, letGo});
}

void Test_GunRotate::Drag(Vec2 direction) {
  const float degrees = -direction.x * FingerTouchController::kRate * phoneMoveNum;
  Object().Turn(Quat::AngleAxis(degrees, Vec3::Up), Space::World);
  // A delta of 0 can't be divided by, so the former pace stays.
  if (Time().Delta() > 0) pace = degrees / Time().Delta();
}

void Test_GunRotate::OnFrame() {
  if (isHeld || momentum <= 0) return;
  Object().Turn(Quat::AngleAxis(pace * momentum * Time().Delta(), Vec3::Up), Space::World);
  momentum -= reduceSpeed * Time().Delta();
}
