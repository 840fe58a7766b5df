#pragma once

#include <functional>

#include "engine/base/Curve.h"
#include "engine/render/ImageEffect.h"

// Fades its camera's picture to black, holds it there, and fades back.
class BlackScreen : public ImageEffect {
 public:
  enum class Hold { ForTheInterval, UntilBlackScreenEnd };

  float darkPercent = 0;  // 0 to 1
  Curve curve2Black{{0, 0}, {1, 1}};
  Curve curve2White{{0, 0}, {1, 1}};
  // Whole fades a second.
  float speed2Black = 0.5f;
  float speed2White = 0.5f;
  float waitInterval = 2.5f;

  // `onBlack` runs when the picture is black, `onEnd` when it begins to come back. The notification `BlackScreenEnd`
  // ends either kind of hold.
  void Play(std::function<void()> onBlack, std::function<void()> onEnd, Hold hold);

  void OnCreate() override;
  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return darkPercent > 0; }

 private:
  Routine FadeToBlack(std::function<void()> onBlack, Hold hold);
  Routine FadeBack();
  void End();

  Material material{"Tint"};
  std::function<void()> endCallback;

  DESCRIBE(BlackScreen, (ImageEffect), darkPercent, curve2Black, curve2White, speed2Black, speed2White, waitInterval)
};
