/*
 * Turns a thief's fall into a walk of two legs, to the parcel and then to the tree, and watches
 * each frame for the end of the first stop to have the parcel cleared away.
 */
#include "game/modes/tower/GiftErrand.h"

#include "game/core/notifications/ClearUnloadedProp.h"
#include "game/npc/NpcController.h"

void GiftErrand::Begin(NpcController& thief, Vec3 tree) {
  constexpr float kBesideTree = 2.2f;
  constexpr float kHaste = 1.7f;
  constexpr char kWalk[] = "201";
  constexpr char kCarry[] = "211";
  AnimElement pickUp;
  AnimElement putDown;
  FromText("635:2", pickUp);
  FromText("635:2 621:1.6", putDown);
  const Vec3 parcel = thief.Object().Position();
  // Stops short of the trunk, on the parcel's side: with the tree at x 0 and the parcel at x 10,
  // he ends at x 2.2.
  const Vec3 end = tree + Normalize(Flat(parcel - tree)) * kBesideTree;
  way.keepHorizontal = false;
  way.speedMul = kHaste;
  way.waypoints = {{.position = parcel, .moveAnimId = kWalk, .animElement = pickUp},
                   {.position = end, .moveAnimId = kCarry, .animElement = putDown}};
  way.completeEvents.assign(1, {});
  FromText("signal:calm", way.completeEvents.front());
  PrepareEvents(way.completeEvents, Object());
  loser = &thief;
  Enter(way);
}

void GiftErrand::OnFrame() {
  Movement::OnFrame();
  const bool hasIt = way.nextNodeIndex > 0 && !way.waitingPoint;
  if (loser && hasIt) EngineNotifications::RaiseClearUnloadedProp(std::exchange(loser, nullptr).Get());
}
