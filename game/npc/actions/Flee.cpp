#include "game/npc/actions/Flee.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/npc/NpcController.h"
#include "game/npc/PathController.h"
#include "game/npc/actions/WayOut.h"

namespace {

// The body, if somebody has fallen near him. Else he has only heard a shot, and each believes that it came from
// elsewhere.
Vec3 DangerTo(const NpcController& person, const MissionCtrl& mission) {
  constexpr float kNear = 25;
  constexpr float kAstray = 45;
  const Vec3 here = person.Object().Position();
  const Ref<NpcController> body = mission.DieNpcList.empty() ? nullptr : mission.DieNpcList.back();
  if (body && Distance(body->Object().Position(), here) < kNear) return body->Object().Position();
  RandomGenerator chance(std::hash<std::string>()(person.Name()));
  return here + Quat::Euler(0, chance.Range(-kAstray, kAstray), 0) * (person.curEffectPanicSource - here);
}

}  // namespace

bool Flee::Prepare() {
  FleeAction& entry = Entry();
  entry.mode = RouteMode::Once;
  if (entry.findPathMode == FindPathMode::远离) FindWayOut();
  if (!Movement::Prepare()) return false;
  if (entry.waypoints.empty()) {
    if (entry.findPathMode == FindPathMode::远离) return true;  // he is hemmed in, and done at once
    DebugUtil::LogWarning("Flee Waypoints null!=>{0}", behaviorAble->Name());
    return true;
  }
  if (FindsPath()) return FindPath();
  entry.nextNodeIndex = entry.NearestIndex(Object().Position());
  return true;
}

void Flee::FindWayOut() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  Entry().waypoints.clear();
  Entry().keepHorizontal = false;
  if (!npcCtrl || !mission || mission->CheckTarget(npcCtrl.Get()) || mission->CheckProtectTarget(npcCtrl.Get())) return;
  for (const Vec3 place : WayOut(Object(), DangerTo(*npcCtrl, *mission))) {
    Entry().waypoints.push_back({.position = place});
  }
}

bool Flee::FindPath() {
  const Ref<PathController> grid = PathController::Instance;
  if (!grid) return Refuse("Flee PathController null!");
  Entry().nextNodeIndex = Random().Range(0, Entry().LastIndex() + 1);
  const Vec3 start = Object().Position();
  if (!grid->CheckAbleThrough(start)) return Refuse("起始点为不可通过区域！");
  if (!grid->CheckAbleThrough(Goal().Position())) return Refuse("目标点为不可通过区域！");

  path = grid->GetPath(start, Goal().Position());
  pathIndex = 0;
  if (path.empty()) {
    DebugUtil::Log("Flee A* Path null!=>{0}", behaviorAble->Name());
    PlayIdleAnim();
  }
  return !path.empty();
}

void Flee::LogicOrigin() {
  Movement::LogicOrigin();
  if (Entry().lookAtPanicSource && npcCtrl && npcCtrl->curEffectPanicSource != Vec3::Zero) {
    npcCtrl->LookAtTarget(Turning::Smooth, npcCtrl->curEffectPanicSource);
  }
}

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
