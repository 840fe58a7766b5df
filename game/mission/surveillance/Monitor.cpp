/*
 * Runs the seeking and locking of one camera, and answers the events of `MonitorMgr`. All monitors
 * hear these, and each finds out for itself whether it is meant, by its index or by asking the
 * phase for the current one. In a frame, `DoSeek` comes first and may choose a candidate, on whom
 * `DoLock` then counts up the time until he becomes the shared target. With ray locking, the one
 * that is hit becomes the target at once. `Init` must have given the index before `MonitorChanged`
 * can tell the cameras apart.
 */
#include "game/mission/surveillance/Monitor.h"

#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/ConstsHelper.h"
#include "game/core/EventsManager.h"
#include "game/mission/surveillance/CameraMonitor.h"
#include "game/mission/surveillance/MonitorJudgeCtrl.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/mission/surveillance/SurveillancePhase.h"

void Monitor::Init(int index) {
  id = index;
  curFov = 0;
  cameraMonitor->SetFieldOfView(ConstsHelper::FOVDefault_Monitor);
}

void Monitor::OnCreate() {
  // On opening, `CheckCtrlAble` picks the one camera to switch on, which works because the phase
  // sets its state before it raises this; on closing, all go off.
  MonitorMgr::MonitorState.Add(this, [this](bool open) { Switch(open && CheckCtrlAble()); });
  MonitorMgr::MonitorChanged.Add(this, [this](int index) { Switch(index == id); });
  MonitorMgr::MonitorCameraFovChanged.Add(this, &Monitor::MonitorCameraFovChangedCallback);
}

void Monitor::OnStart() { Switch(false); }

void Monitor::OnFrame() {
  // Meanwhile both timers stand still, and go on later from where they were.
  if (!CheckCtrlAble() || !MissionCtrl::IsSniping() || MonitorJudgeCtrl::HasPassed()) return;
  DoSeek();
  DoLock();
}

bool Monitor::CheckCtrlAble() const {
  const SurveillancePhase* const phase = SurveillancePhase::Current();
  return phase && phase->CurMonitor() == this;
}

IMonitored* Monitor::GetLineTarget() const {
  if (!CheckCtrlAble()) return nullptr;
  const Ref<IMonitored>& target = MonitorMgr::Instance().curTarget;
  return (target ? target : monitoredWait2Lock).Get();
}

// The lock box belongs to all cameras, and would still have the size that the last one gave it.
void Monitor::Switch(bool on) {
  cameraMonitor->SetLive(on);
  if (on) cameraMonitor->SetLockRange(curFov);
}

void Monitor::MonitorCameraFovChangedCallback(float value) {
  // The others leave their zoom as it is, to be used again when they are switched on.
  if (!CheckCtrlAble()) return;
  curFov = value;
  cameraMonitor->SetFoVWithBar(value);
  cameraMonitor->SetMirrorSensitivity(value);
  cameraMonitor->SetLockRange(value);
}

// ---- Seeking and locking

void Monitor::DoSeek() {
  const MonitorMgr& manager = MonitorMgr::Instance();
  seekTimer += Time().Delta();
  if (seekTimer < manager.seekInterval) return;
  // Back to zero, not down by the interval: a frame of one second at an interval of 0.3 gives one
  // search, not three.
  seekTimer = 0;
  if (manager.lockType == MonitorLockType::Ray) {
    SeekByRay();
  } else {
    SeekInRange();
  }
}

void Monitor::SeekByRay() {
  IMonitored* const found = cameraMonitor->GetRayMonitored();
  // `UpdateTarget` only switches outlines off, so whoever finds a target has to switch its outline
  // on.
  if (found) found->HandleOutline(true);
  MonitorMgr::Instance().UpdateTarget(found);
}

void Monitor::SeekInRange() {
  MonitorMgr& manager = MonitorMgr::Instance();
  IMonitored* const found = cameraMonitor->GetNearMonitored(manager.lockWidth, manager.lockHeight);
  // Whoever has been locked before becomes the target again without a wait. With nobody in the
  // box, both the target and the wait are cleared.
  if (!found || manager.WasLocked(*found)) {
    if (found) found->HandleOutline(true);
    Await(nullptr);
    manager.UpdateTarget(found);
    MonitorMgr::LockProgress(0);
  } else {
    // The same candidate keeps his time from one search to the next; another one starts at zero.
    if (monitoredWait2Lock != found) Await(found);
    manager.UpdateTarget(nullptr);
  }
  MonitorMgr::Framed(found ? found->GetCenterPoint() : nullptr);
  MonitorMgr::LockAble(found != nullptr);
}

void Monitor::DoLock() {
  IMonitored* const candidate = monitoredWait2Lock.Get();
  if (!candidate) return;
  lockTimer += Time().Delta();
  const float duration = candidate->GetMonitorInfo().lockDuration;
  // After 1.5 seconds of a `lockDuration` of 2, the progress is 0.75. A duration of 0 doesn't get
  // to the division, and locks in the first frame.
  if (lockTimer < duration) return MonitorMgr::LockProgress(lockTimer / duration);

  // Ends the wait, or the next frame would lock the same one again.
  Await(nullptr);
  // Thrown before `UpdateTarget`, through which the judge learns of the lock.
  EventsManager::Instance().ThrowEvent(MissionEventType::标记成功, nullptr, &candidate->CurTransform());
  candidate->HandleOutline(true);
  MonitorMgr::Instance().UpdateTarget(candidate);
}

void Monitor::Await(IMonitored* candidate) {
  monitoredWait2Lock = candidate;
  lockTimer = 0;
}
