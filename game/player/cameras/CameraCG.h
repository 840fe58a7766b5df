#pragma once

#include "game/player/cameras/CameraBase.h"

class PostEffect_Bokeh;

// The camera of a cut-scene. The first light below it, or else one that it makes, lights the cut-scene's actors only.
// They are drawn onto the place where they play, so that this can be out of focus.
class CameraCG : public CameraBase {
 public:
  CameraCG() : CameraBase(CameraType::CG) {}

  void OnCreate() override;
  void OnStart() override;

  // From 0 to 1, how far the place is out of focus.
  void Film(float fieldOfView, float defocus);

 private:
  Ref<Camera> castCamera;
  Ref<PostEffect_Bokeh> lens;
};
