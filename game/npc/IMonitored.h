#pragma once

#include "engine/base/Event.h"

class SceneObject;
struct MonitorTargetInfo;

// What a surveillance camera can lock: a person or a prop.
class IMonitored {
 public:
  // One with a dossier announces itself to the running mission.
  inline static Event<IMonitored&> Appeared;

  virtual ~IMonitored() = default;

  virtual SceneObject& CurTransform() const = 0;
  // The first call draws the dossier, which then stays as it is.
  virtual const MonitorTargetInfo& GetMonitorInfo() = 0;
  // What the cameras aim at; null when there is nothing to see.
  virtual SceneObject* GetCenterPoint() const = 0;
  virtual void HandleOutline(bool show) = 0;
  // The player hacks it. False for what can't be hacked.
  virtual bool Launched() = 0;
};
