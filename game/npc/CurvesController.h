#pragma once

#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/scene/TSingleton.h"

// Carries objects along quadratic curves in game time: jumps, falls, dropping loads.
class CurvesController : public TSingleton<CurvesController> {
 public:
  // `middle` pulls the curve without lying on it. `arrived` also runs when the object has been destroyed on the way. A
  // person who goes limp is let go there.
  void DoCurve(SceneObject& object, Vec3 start, Vec3 middle, Vec3 end, float seconds,
               std::function<void()> arrived = {});
  // Drops all curves without their callbacks.
  void ClearCurveElements() { curveElements.clear(); }
  static Vec3 GetCurvePoint(Vec3 start, Vec3 middle, Vec3 end, float t);

  void OnFrame() override;

 private:
  struct CurveElement {
    Ref<SceneObject> obj;
    Vec3 startPos;
    Vec3 middlePos;
    Vec3 endPos;
    float duration = 0;
    float timer = 0;
    std::function<void()> callback;
  };

  std::vector<CurveElement> curveElements;
};
