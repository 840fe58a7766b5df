/*
 * A linear tween runs a share from 0 to 1 and on each update writes the color, scaled by the curve
 * at that share, into the materials of the renderers below its object.
 */
#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"

// Lets the rim of its object glow, as that of an upgraded part does.
class Test_FeiNieEr : public Component {
 public:
  Color _upgradeFeedbackColor{1, 0.7f, 0.2f};
  // Full strength comes at 0.4 of the run, and the last key brings the factor back to 0.
  Curve _upgradeFeedbackCurve{{0, 0}, {0.4f, 1}, {1, 0}};
  // The run lasts 1 / speed, so 2 gives half a second.
  float _upgradeFeedbackSpeed = 1;

  void Test() {
    const auto glow = [this](Color color) {
      for (Renderer* const renderer : Object().FindAllBelow<Renderer>()) {
        for (const std::shared_ptr<Material>& material : renderer->Materials()) {
          material->SetColor("_FresnerColor", color);
        }
      }
    };
    Tweens()
        .Run(*this, 1 / _upgradeFeedbackSpeed, {},
             [=, this](float t) { glow(_upgradeFeedbackColor * _upgradeFeedbackCurve.Evaluate(t)); })
        .SetEase(Ease::Linear)
        .OnComplete([] { Log::Info("..."); });
  }

  DESCRIBE(Test_FeiNieEr, (Component), _upgradeFeedbackColor, _upgradeFeedbackCurve, _upgradeFeedbackSpeed, Test)
};
