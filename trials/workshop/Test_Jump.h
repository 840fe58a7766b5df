#pragma once

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/CurvesController.h"

// Carries its object along a curve, half a second after its start.
class Test_Jump : public Component {
 public:
  Vec3 startPos;
  Vec3 middlePos;
  Vec3 endPos;
  float duration = 1;

  void OnStart() override {
    After(Wait::Seconds(0.5f), [this] {
      CurvesController::Instance().DoCurve(Object(), startPos, middlePos, endPos, duration, [] { Log::Info("...."); });
    });
  }

  DESCRIBE(Test_Jump, (Component), startPos, middlePos, endPos, duration)
};
