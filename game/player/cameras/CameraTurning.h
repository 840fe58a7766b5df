#pragma once

#include <optional>
#include <span>

#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Range.h"
#include "game/player/cameras/touch/FingerTouchController.h"

// A view of the world that the player turns by drags, within limits around the direction that it starts in: the
// sniper's, a surveillance camera's, a drone's.
//
// It is the child of a pivot. A level turns the pivot or the pivot's parent; at its start the camera takes that turn
// over. Angles are (pitch, yaw) in degrees, and signed.
class CameraTurning : public CameraBase {
 public:
  bool overrideClipPlans = false;  // keep the engine camera's planes
  Range verticalRange{-20, 20};    // authored around the starting direction
  Range horizontalRange{-45, 45};
  float damper = 10;  // how fast the view follows the wanted angles, per second

  Vec2 CurrentAngles;

  // Which of the player's two settings drags follow; through a scope, by that share of it.
  void UseNormalSensitivity() { scopeShare.reset(); }
  void UseScopeSensitivity(float share) { scopeShare = share; }
  // So that they stand about the middle of the picture, as far as the limits allow.
  void TurnToAll(std::span<const Vec3> places);
  // Degrees for a unit of drag, by the settings as they are now.
  float Sensitivity() const;

 protected:
  // Whether what carries the pivot moves about.
  enum class Mount { Fixed, Moving };

  using CameraBase::CameraBase;

  // Gives the engine camera the depth, the sky and the planes of a view of the world.
  void ShowWorld(float farPlane);
  // Once, at the start: takes the turn over, and lays the limits around it. A fixed mount must hang under nothing that
  // is moved or turned.
  void ResetCamTransform(Mount mount);
  // Drags begin with the player's normal sensitivity.
  void ListenToDrags(FingerTouchController::Callbacks callbacks);

  // Turns the wanted angles by a drag.
  void AroundByMobileInput(Vec2 direction);
  // Where that would take them without limits.
  Vec2 Dragged(Vec2 direction) const;
  // Here: held within both ranges.
  virtual Vec2 Limited(Vec2 angles) const;
  // Zooms about a point of the screen, in shares from its bottom left: what is seen there stays there.
  void ZoomAbout(Vec2 point, float fieldOfView);
  // One frame's step of the view toward the wanted angles. Call `touchCtrl->Control()` before it.
  void SetTransRotation();

  Ref<FingerTouchController> touchCtrl;
  Vec2 targetAngles;

 private:
  void TakeOverTurn(SceneObject& pivot, Mount mount);

  std::optional<float> scopeShare;

  DESCRIBE(CameraTurning, (CameraBase), overrideClipPlans, verticalRange, horizontalRange, damper)
};
