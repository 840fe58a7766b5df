#pragma once

#include "game/player/cameras/CameraTurning.h"

class IMonitored;
class Monitor;

// The view through a surveillance camera, which is its pivot. It says whom it sees, and draws a line from the middle of
// the screen to the target.
class CameraMonitor : public CameraTurning {
 public:
  Ref<Monitor> target;

  CameraMonitor() : CameraTurning(CameraType::Monitor) {}

  void OnStart() override;
  void OnFrame() override;

  // ---- `bar` is the zoom bar, 0 to 1.
  void SetFoVWithBar(float bar);
  void SetMirrorSensitivity(float bar);
  // Sizes the lock box of `MonitorMgr`: a square, which grows with the zoom.
  void SetLockRange(float bar) const;

  // ---- Among those that the mission lists; null for none.

  // Of those to be seen in a centred box, given in shares of the screen: the nearest to its middle.
  IMonitored* GetNearMonitored(float width, float height) const;
  // The one under the middle of the screen.
  IMonitored* GetRayMonitored() const;

 protected:
  CameraMonitor(CameraType type, Mount mount) : CameraTurning(type), mount(mount) {}

 private:
  bool CheckOcclude(const IMonitored& monitored) const;
  IMonitored* FirstAt(Vec2 screenPoint) const;
  void DrawLine(ScreenLines& lines) const;

  Mount mount = Mount::Fixed;

  DESCRIBE(CameraMonitor, (CameraTurning), target)
};
