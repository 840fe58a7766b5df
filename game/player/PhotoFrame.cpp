#include "game/player/PhotoFrame.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"

namespace PhotoFrame {

// What is behind the camera projects into the frame too.
bool Holds(Vec3 point) {
  return point.z > 0 && point.x >= kLowerLeft.x && point.x <= kUpperRight.x && point.y >= kLowerLeft.y &&
         point.y <= kUpperRight.y;
}

float ShareHeld(float bottom, float top) {
  const float held = std::min(top, kUpperRight.y) - std::max(bottom, kLowerLeft.y);
  return top > bottom ? Clamp01(held / (top - bottom)) : 0;
}

int Score(Vec3 point, float aspect, float shareShown) {
  using namespace ConstsHelper;
  constexpr float kScreenHeight = 720;  // the pixels in which distances are measured, on any screen
  const float distance =
      Length(Vec3{(point.x - kCenter.x) * aspect * kScreenHeight, (point.y - kCenter.y) * kScreenHeight, point.z});
  const float nearness = InverseLerp(PHOTO_DIS_MINSCORE, PHOTO_DIS_MAXSCORE, distance);
  const float share = nearness < 1 ? nearness * shareShown : 1;
  return ToInt(Lerp(static_cast<float>(PHOTO_SCORE_MIN), static_cast<float>(PHOTO_SCORE_MAX), share));
}

}  // namespace PhotoFrame
