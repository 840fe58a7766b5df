#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/render/Atmosphere.h"
#include "engine/scene/SceneObject.h"

// The distance of a road's scene: the track's skyline, which travels with the camera, and the fog out of which the road
// comes. The light changes along the track's journey.
class RacingSceneCtrl : public Component {
 public:
  inline static Ref<RacingSceneCtrl> Instance;

  Ref<SceneObject> sceneObj;  // the sky; the skyline goes below it
  float sceneRadius = 235;    // as skylines are modelled
  Color fogColor;
  float heading = 0;  // of the road, in degrees to the right: the distance passes by as it turns
  float rise = 0;     // to where the road comes out of the fog, for each metre: the distance stands behind it

  void OnCreate() override { Instance = this; }
  void OnLateFrame() override;
  void OnDestroy() override;

  // `root` is the camera's rig.
  void Init(SceneObject& root);

 private:
  struct Light {
    float place = 0;  // in sections of the road
    Atmosphere air;
    Color fog;
  };

  void ReadLights();

  std::vector<Light> lights;
  std::vector<Ref<SceneObject>> weathers;  // one for each of the journey's

  DESCRIBE(RacingSceneCtrl, (Component), sceneObj, sceneRadius, fogColor)
};
