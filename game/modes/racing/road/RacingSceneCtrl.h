#pragma once

#include "engine/base/Color.h"
#include "engine/scene/SceneObject.h"

// The distance of a road's scene: the track's skyline, which travels with the camera, and the fog out of which the road
// comes.
class RacingSceneCtrl : public Component {
 public:
  inline static Ref<RacingSceneCtrl> Instance;

  Ref<SceneObject> sceneObj;  // the sky; the skyline goes below it
  float sceneRadius = 235;    // as skylines are modelled
  Color fogColor;

  void OnCreate() override { Instance = this; }
  void OnDestroy() override;

  // `root` is the camera's rig.
  void Init(SceneObject& root);

  DESCRIBE(RacingSceneCtrl, (Component), sceneObj, sceneRadius, fogColor)
};
