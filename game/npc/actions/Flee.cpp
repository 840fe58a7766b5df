/*
 * Chooses where a frightened actor runs and takes him there. `Prepare` settles the route by one of
 * three modes: the level's waypoints, a path over the grid, or places that `FindWayOut` writes
 * into the entry as waypoints. The first and the last are then walked by `Movement`, while the
 * grid path is followed here, point by point. `danger` is kept from the choice of the way, so that
 * `LogicWait` can turn him towards it.
 */
#include "game/npc/actions/Flee.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/core/Layers.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcController.h"
#include "game/npc/PathController.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/WayOut.h"

namespace {

const NpcController* FallenNear(const NpcController& person, const MissionCtrl& mission) {
  constexpr float kNear = 25;
  // Looks only at the last in the list of the dead; if that one is 25 or more away, earlier ones
  // aren't tried.
  const Ref<NpcController> body = mission.DieNpcList.empty() ? nullptr : mission.DieNpcList.back();
  return body && Distance(body->Object().Position(), person.Object().Position()) < kNear ? body.Get() : nullptr;
}

// Who has only heard a shot believes that it came from elsewhere, each from another side.
Vec3 SourceOfShot(const NpcController& person, RandomGenerator& chance) {
  constexpr float kAstray = 45;
  const Vec3 here = person.Object().Position();
  // Turns the line to the shot about the vertical and keeps its length: a shot 20 metres ahead,
  // turned by 45 degrees, seems to come from 14 ahead and 14 to the side.
  return here + Quat::Euler(0, chance.Range(-kAstray, kAstray), 0) * (person.curEffectPanicSource - here);
}

// Nobody stops near those who may be shot next, or blown up with what stands beside them.
bool IsSafe(const std::vector<Vec3>& way, const MissionCtrl& mission) {
  constexpr float kMetres = 9;
  // Only the last place counts, as he may run past a target but not stay by one. An empty way
  // fails, which sends `WayOf` on to its next choice.
  return !way.empty() && std::ranges::none_of(mission.AllNpcList, [&](const Ref<NpcController>& other) {
    return other && other->IsAlive() && mission.CheckTarget(other.Get()) &&
           Distance(other->Object().Position(), way.back()) < kMetres;
  });
}

struct Way {
  std::vector<Vec3> places;
  AnimElement atItsEnd;
  Vec3 danger;  // to which he then turns
};

AnimElement Hold(const char* animId) {
  constexpr float kForGood = 600;
  return {AnimElement::Mode::InOrder, kForGood, {{animId, kForGood}}};
}

// Some go and kneel by the fallen, some hide behind what stands near and peep over it, and the others run until the
// player can't see them. Nobody comes back.
Way WayOf(const NpcController& person, const MissionCtrl& mission, Vec3 from) {
  constexpr char kKneels[] = "629";
  constexpr char kPeeps[] = "647";
  constexpr char kCowers[] = "617";
  constexpr float kFarthestHelp = 9;
  constexpr float kHelpful = 0.3f;  // of all
  constexpr float kHiding = 0.6f;   // likewise, and the helpful where there is nobody to help
  // Seeded by the name, so a person keeps the same nature each time he is asked within a run of
  // the game. `SourceOfShot` draws first, so changing its draws would change everybody's nature.
  RandomGenerator chance(std::hash<std::string>()(person.Name()));
  const Vec3 source = SourceOfShot(person, chance);
  const float nature = chance.Value();
  const NpcController* const fallen = FallenNear(person, mission);
  const Vec3 danger = fallen ? fallen->Object().Position() : source;
  // With a nature of 0.2 he goes to a body 5 metres away, but hides if it is 15 away; 0.5 hides,
  // and 0.8 runs out of sight. Whoever finds no safe way falls through to the next choice.
  if (fallen && nature < kHelpful && Distance(danger, from) < kFarthestHelp) {
    if (std::vector<Vec3> way = WayToFallen(from, danger); IsSafe(way, mission)) {
      return {std::move(way), Hold(kKneels), danger};
    }
  }
  if (nature < kHiding) {
    if (std::vector<Vec3> way = WayToCover(from, source); IsSafe(way, mission)) {
      return {std::move(way), Hold(kPeeps), source};
    }
  }
  const Vec3 eye = IPlayer::Current ? IPlayer::Current->CurTransform().Position() : source;
  if (std::vector<Vec3> way = WayOutOfSight(from, danger, eye); IsSafe(way, mission)) {
    return {std::move(way), Hold(kCowers), danger};
  }
  // The last resort is not checked by `IsSafe`, has no pose for its end, and may be empty.
  return {WayOut(from, danger), {}, danger};
}

// The chair that he has brought.
void KnockOver(const SceneObject& seat) {
  constexpr float kForce = 0.6f;
  // Collected first, because letting a thing fall may take it from the children that are being
  // walked through.
  std::vector<SceneObject*> things;
  for (SceneObject& thing : seat.Children()) {
    if (thing.layer == Layer_Scene) things.push_back(&thing);
  }
  for (SceneObject* const thing : things) LetFall(*thing, seat.Rotation(), kForce);
}

}  // namespace

bool Flee::Prepare() {
  FleeAction& entry = Entry();
  entry.mode = RouteMode::Once;
  // Has to come before `Movement::Prepare` and the check for waypoints, since it is what fills
  // them.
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
  // Cleared before the early return, so that a target or a protected person is left without a way
  // and stays.
  Entry().waypoints.clear();
  Entry().keepHorizontal = false;
  if (!npcCtrl || !mission || mission->CheckTarget(npcCtrl.Get()) || mission->CheckProtectTarget(npcCtrl.Get())) return;
  const SceneObject& body = npcCtrl->Object();
  std::vector<Vec3> places;
  const bool isSeated = npcCtrl->animator && IsSeated(*npcCtrl->animator);
  if (isSeated) places = WayBesideSeat(body, npcCtrl->curEffectPanicSource);
  // One who sits first has to get clear of the seat, so his way is sought from the last place
  // beside it.
  Way way = WayOf(*npcCtrl, *mission, places.empty() ? body.Position() : places.back());
  danger = way.danger;
  // Decided before the chair is knocked over: he keeps it if he can't get out of it, or has
  // nowhere to go from there.
  if (isSeated && (places.empty() || way.places.empty())) {
    Entry().waypoints.push_back({.position = body.Position(), .animElement = Hold("649")});  // he keeps his seat
    return;
  }
  if (isSeated) KnockOver(body);
  places.insert(places.end(), way.places.begin(), way.places.end());
  for (const Vec3 place : places) Entry().waypoints.push_back({.position = place});
  if (!places.empty()) Entry().waypoints.back().animElement = std::move(way.atItsEnd);
}

void Flee::LogicWait() {
  if (Entry().findPathMode == FindPathMode::远离) behaviorAble->LookAtTarget(Turning::Smooth, danger);
}

bool Flee::FindPath() {
  const Ref<PathController> grid = PathController::Instance;
  if (!grid) return Refuse("Flee PathController null!");
  // The upper bound is left out of the draw, hence the 1: a last index of 3 gives 0 to 3. The draw
  // precedes `Goal()`, which depends on it.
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
  // An empty path refuses the entry, since `LogicMove` reads `path[pathIndex]` unchecked.
  return !path.empty();
}

void Flee::LogicOrigin() {
  Movement::LogicOrigin();
  // A source of zero means that none is known.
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
    // Reaching a point only moves the index on; the step towards the next one follows in the next
    // frame. After the last point he waits as its waypoint asks, and then completes.
    ++pathIndex;
  } else if (!CheckNodeWait(Entry().waypoints[Entry().nextNodeIndex])) {
    DoComplete();
  }
}
