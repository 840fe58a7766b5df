#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "engine/render/Material.h"
#include "engine/scene/LayerMask.h"
#include "engine/scene/TSingleton.h"
#include "game/npc/IMonitored.h"
#include "game/npc/MonitorTargetInfo.h"

// How a surveillance camera picks its target.
NAMED_ENUM(MonitorLockType,
           Range,  // the one nearest to the middle of the lock box, after resting on it for its `lockDuration`
           Ray);   // the one under the middle of the screen, at a glance and without a mark event

// What all surveillance cameras share, the drone's too: whom they have locked, and the events between them, their HUD
// and their judge.
class MonitorMgr : public TSingleton<MonitorMgr> {
 public:
  using TargetInfo = MonitorTargetInfo;
  using LockType = MonitorLockType;

  inline static Event<bool> MonitorState;              // the fixed cameras' view has opened, or closed
  inline static Event<int> MonitorChanged;             // the index of the camera that is on now
  inline static Event<float> MonitorCameraFovChanged;  // the zoom bar, 0 to 1
  inline static Event<SceneObject*> Framed;            // what the camera would lock now; null for none
  inline static Event<float> LockProgress;             // 0 to 1
  inline static Event<IMonitored*> LockedUpdate;       // the new `curTarget`; null for none
  inline static Event<bool> LockAble;                  // whether there is anybody in the lock box
  inline static Event<> Pass;                          // the task is done

  LockType lockType = LockType::Ray;
  LayerMask layerMask;         // what the cameras' rays meet: their targets, and all that may hide one
  float seekInterval = 0.3f;   // seconds
  Material matGL{"Particle"};  // of the line from the middle of the screen to the target

  // The box around the middle of the screen, in shares of it. The active camera sets it from its zoom.
  float lockWidth = 0.5f;
  float lockHeight = 0.5f;

  Ref<IMonitored> curTarget;
  std::vector<Ref<IMonitored>> lockedList;  // all that have been the target in this mission

  // Before a mission; tells nobody.
  void Reset();
  bool WasLocked(const IMonitored& monitored) const;
  // Null for none.
  void UpdateTarget(IMonitored* newTarget);

  DESCRIBE(MonitorMgr, (Component), lockType, layerMask, seekInterval)
};
