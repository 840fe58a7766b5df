/*
 * Keeps the current target and the list of all that have been one. `UpdateTarget` changes both and
 * then tells the listeners, but does nothing when the target stays the same.
 */
#include "game/mission/surveillance/MonitorMgr.h"

#include <algorithm>

#include "game/core/AudioManager.h"

void MonitorMgr::Reset() {
  curTarget = nullptr;
  lockedList.clear();
}

bool MonitorMgr::WasLocked(const IMonitored& monitored) const {
  return std::find(lockedList.begin(), lockedList.end(), &monitored) != lockedList.end();
}

void MonitorMgr::UpdateTarget(IMonitored* newTarget) {
  // By identity: losing a target that has been destroyed is a change too.
  if (curTarget == Ref(newTarget)) return;
  // One with `outlineLasting` keeps its outline after the camera has left it.
  if (curTarget && !curTarget->GetMonitorInfo().outlineLasting) curTarget->HandleOutline(false);

  curTarget = newTarget;
  // Listed before the event goes out, because the judge reads this list while he handles
  // `LockedUpdate`.
  if (newTarget && !WasLocked(*newTarget)) lockedList.emplace_back(newTarget);
  LockedUpdate(newTarget);
  if (newTarget) AudioManager::Instance().PlaySound(GameSound::MonitorLock);
}
