#pragma once

#include "engine/scene/Component.h"

class CameraMonitor;
class IMonitored;

// One surveillance camera of a level (Prefabs/Monitor). While the player looks through it, it seeks a target every so
// often, and locks the one that it has rested on for long enough. It keeps its zoom and its timers while another is on.
class Monitor : public Component {
 public:
  Ref<CameraMonitor> cameraMonitor;  // on a child

  // With its index in `MainController::monitorList`.
  void Init(int index);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // Whether the player looks through this one.
  virtual bool CheckCtrlAble() const;
  // The zoom bar, 0 to 1.
  float CurFov() const { return curFov; }
  // The target, or else who is being locked. Null for none, and while the camera is off.
  IMonitored* GetLineTarget() const;

 protected:
  // Turns the engine camera on or off.
  void Switch(bool on);
  void MonitorCameraFovChangedCallback(float value);

 private:
  void DoSeek();
  void SeekByRay();
  void SeekInRange();
  void DoLock();
  void Await(IMonitored* candidate);

  int id = 0;
  float curFov = 0;
  float seekTimer = 0;
  float lockTimer = 0;
  Ref<IMonitored> monitoredWait2Lock;

  DESCRIBE(Monitor, (Component), cameraMonitor)
};
