#pragma once

#include "game/mission/surveillance/CameraMonitor.h"

// The surveillance camera of a drone. It turns all the way round, and may have a `PostEffect_NightVision` beside it.
class CameraUavMonitor : public CameraMonitor {
 public:
  CameraUavMonitor() : CameraMonitor(CameraType::UavMonitor, Mount::Moving) {}

  void HandlePostEffectNightVision(bool show);

 private:
  Vec2 Limited(Vec2 angles) const override { return {verticalRange.Clamped(angles.x), angles.y}; }

  DESCRIBE(CameraUavMonitor, (CameraMonitor))
};
