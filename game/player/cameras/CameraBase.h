#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "game/core/MissionState.h"
#include "game/player/cameras/CameraType.h"

// The base of the game's cameras. It sits beside an engine `Camera`, and gives it the layers of its role:
//
//   CameraKill() : CameraBase(CameraType::Kill) {}
//
// Without an engine camera the setters do nothing and nothing is in view.
class CameraBase : public Component {
 public:
  using CameraType = ::CameraType;

  struct Shake {
    Vec3 eulerAngle;  // degrees for each axis
    float duration = 0;
    int vibrato = 0;       // 0: the usual number of jolts
    bool shaking = false;  // for the owner to keep

    DESCRIBE(Shake, (), eulerAngle, duration, vibrato)
  };

  Ref<Camera> camera;
  const CameraType type;

  // The camera that shows the world in place of the sniper's: the kill camera, a remote one, or a race's. Null for
  // none.
  static const CameraBase* LiveStandIn();
  // Whether the picture leaves the sniper for good as the mission enters that state. At a loss it does so only when
  // there is something to show.
  static bool FilmsEnd(MissionState state);

  // Overrides call this one first.
  void OnCreate() override;

  // Whether the engine camera takes pictures.
  bool IsLive() const { return camera && camera->IsRunning(); }
  void SetLive(bool live);

  float FieldOfView() const;
  void SetFieldOfView(float degrees);
  // Metres between the picture's lower and upper edge, so far away.
  float HeightAt(float distance) const;
  void SetClippingPanels(float nearClipPlane, float farClipPlane);
  void SetCameraDepth(float depth);
  void SetClear(CameraClear clear);

  // Pixels between the middle of the screen and where the point is seen.
  float GetDis(Vec3 position) const;
  // Whether the point is seen in a centred box, given in shares of the screen. One behind the camera may pass.
  bool CheckInView(Vec3 position, float width, float height) const;

  // In real time. A shake without strength or duration doesn't play; its `complete` then waits for the next that does.
  void DoShake(const Shake& shake, std::function<void()> complete = {});

 protected:
  explicit CameraBase(CameraType type) : type(type) {}

  // Lets it draw the outlines of people and props, in the missions that have them.
  void DrawOutlines();
  // Takes the other's place in the world, and its zoom.
  void Follow(const CameraBase& source);

 private:
  std::function<void()> shakeComplete;
};
