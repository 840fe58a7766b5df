#include "game/player/cameras/RecoilSetting.h"

namespace {

// How much of a phase is over; one that takes no time is over as soon as it begins.
float ShareDone(float seconds, float begin, float length) {
  if (length <= 0) return seconds > begin ? 1 : 0;
  return Clamp01((seconds - begin) / length);
}

}  // namespace

void RecoilSetting::StartRecoil(float fieldOfView) {
  if (isStart) return;
  scale = std::max(fieldOfView, minFoV) / maxFoV;
  time = 0;
  isStart = true;
}

void RecoilSetting::DoRecoil(Vec2& angles, float seconds) {
  angles.x += PitchAt(time + seconds) - PitchAt(time);
  time += seconds;
  isStart = time <= upTime + downTime + backTime;
}

float RecoilSetting::PitchAt(float seconds) const {
  const float up = upDis * ShareDone(seconds, 0, upTime);
  const float down = downDis * ShareDone(seconds, upTime, downTime);
  const float back = backDis * ShareDone(seconds, upTime + downTime, backTime);
  return (down - up - back) * scale;
}
