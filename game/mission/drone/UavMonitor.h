#pragma once

#include "game/mission/surveillance/Monitor.h"
#include "game/player/pad/UavMode.h"

class Light;
class UavBase;

// A surveillance camera that rides on a drone. The drone's mode switches it, and opens its HUD.
class UavMonitor : public Monitor {
 public:
  Ref<UavBase> curUav;
  bool applyNightVision = true;

  void OnCreate() override;
  void OnStart() override;
  bool CheckCtrlAble() const override;

 private:
  void ModeChangedCallback(UavMode mode);
  void CreateLight();
  void ShowNightVision(bool show);

  Ref<Light> m_Light;  // makes people stand out in the night vision

  DESCRIBE(UavMonitor, (Monitor), curUav, applyNightVision)
};
