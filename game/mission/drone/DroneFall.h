#pragma once

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class Camera;
class PostEffect_PreviewCamera;

// On the camera of a drone that has been shot down: it tumbles to the ground, and its picture tears and turns to snow.
class DroneFall : public Component {
 public:
  // `last` finishes the picture.
  void Begin(Camera& last);
  void OnLateFrame() override;

 private:
  Ref<PostEffect_PreviewCamera> signal;
  Vec3 start;
  Quat view;
  float seconds = 0;
  float secondsToGround = 0;
};
