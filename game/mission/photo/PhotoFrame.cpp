#include "game/mission/photo/PhotoFrame.h"

#include "engine/base/Random.h"
#include "game/core/ConstsHelper.h"

namespace PhotoFrame {

// What is behind the camera projects into the frame too.
bool Holds(Vec3 point) {
  return point.z > 0 && point.x >= kLowerLeft.x && point.x <= kUpperRight.x && point.y >= kLowerLeft.y &&
         point.y <= kUpperRight.y;
}

int Score(Vec3 point, float aspect) {
  using namespace ConstsHelper;
  constexpr float kScreenHeight = 720;  // the pixels in which distances are measured, on any screen
  if (!Holds(point)) return 0;
  const float distance =
      Length(Vec3{(point.x - kCenter.x) * aspect * kScreenHeight, (point.y - kCenter.y) * kScreenHeight, point.z});
  if (distance <= PHOTO_DIS_MAXSCORE) return PHOTO_SCORE_MAX;
  if (distance >= PHOTO_DIS_MINSCORE) return PHOTO_SCORE_MIN;
  return Random().Range(PHOTO_SCORE_MIN + 1, PHOTO_SCORE_MAX);
}

}  // namespace PhotoFrame
