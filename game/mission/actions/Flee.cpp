/*
 * Sends an actor running, either along his waypoints from the nearest one or over the grid to a
 * waypoint drawn at random. `Prepare` makes the choice and sets the indices that `LogicMove` then
 * follows frame by frame.
 */
#include "game/mission/actions/Flee.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/core/DebugUtil.h"
#include "game/mission/PathController.h"
#include "game/npc/NpcController.h"

bool Flee::Prepare() {
  FleeAction& entry = Entry();
  entry.mode = RouteMode::Once;
  if (!Movement::Prepare()) return false;
  if (entry.waypoints.empty()) {
    DebugUtil::LogWarning("Flee Waypoints null!=>{0}", behaviorAble->Name());
    return true;
  }
  if (FindsPath()) return FindPath();
  entry.nextNodeIndex = entry.NearestIndex(Object().Position());
  return true;
}

bool Flee::FindPath() {
  const Ref<PathController> grid = PathController::Instance;
  if (!grid) return Refuse("Flee PathController null!");
  // Drawn before the checks, which test this goal; `LogicMove` waits at the same waypoint in the
  // end.
  Entry().nextNodeIndex = Random().Range(0, Entry().LastIndex() + 1);
  const Vec3 start = Object().Position();
  if (!grid->CheckAbleThrough(start)) return Refuse("起始点为不可通过区域！");
  if (!grid->CheckAbleThrough(Goal().Position())) return Refuse("目标点为不可通过区域！");

  path = grid->GetPath(start, Goal().Position());
  pathIndex = 0;
  // Ends in false, because `LogicMove` reads `path[pathIndex]` without a check.
  if (path.empty()) {
    DebugUtil::Log("Flee A* Path null!=>{0}", behaviorAble->Name());
    PlayIdleAnim();
  }
  return !path.empty();
}

void Flee::LogicOrigin() {
  Movement::LogicOrigin();
  // A zero vector counts as no source to look at.
  if (Entry().lookAtPanicSource && npcCtrl && npcCtrl->curEffectPanicSource != Vec3::Zero) {
    npcCtrl->LookAtTarget(Turning::Smooth, npcCtrl->curEffectPanicSource);
  }
}

// On the grid a frame does one thing: step, move on to the next point, or wait. With three points
// the index goes 0, 1, 2, and the entry completes once the wait at the goal is over.
void Flee::LogicMove() {
  if (!FindsPath()) {
    Movement::LogicMove();
  } else if (!behaviorAble->ReachTarget(Nearness::OnGround, path[pathIndex])) {
    // One fixed step a frame, which only the slow motion shortens.
    StepToward(path[pathIndex], Clock::kStepLength * Time().Scale());
    PlayMoveAnim();
  } else if (pathIndex + 1 < path.size()) {
    ++pathIndex;
  } else if (!CheckNodeWait(Entry().waypoints[Entry().nextNodeIndex])) {
    DoComplete();
  }
}
