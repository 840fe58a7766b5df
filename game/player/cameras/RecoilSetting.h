#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Vector.h"

// The kick of a shot: the view rises, falls past the aim, and comes back up. Guns carry the values; a camera runs its
// own copy.
class RecoilSetting {
 public:
  // Degrees at the widest view, and seconds.
  float upDis = 3.5f;
  float upTime = 0.1f;
  float downDis = 4.75f;
  float downTime = 0.15f;
  float backDis = 1;
  float backTime = 0.15f;
  // The kick shrinks with the field of view from `maxFoV` down to `minFoV`, and no further.
  float minFoV = 30;
  float maxFoV = 40;

  // Does nothing while a kick runs.
  void StartRecoil(float fieldOfView);
  bool IsStart() const { return isStart; }
  // Moves the pitch of (pitch, yaw). Where it ends doesn't depend on how the time is divided.
  void DoRecoil(Vec2& angles, float seconds);

 private:
  float PitchAt(float seconds) const;

  float scale = 1;
  float time = 0;
  bool isStart = false;

  DESCRIBE(RecoilSetting, (), upDis, upTime, downDis, downTime, backDis, backTime, minFoV, maxFoV)
};
