/*
 * Gathers the entries kind by kind, in a fixed order: Move, Flee, Climb, SplineMove. Changing the
 * result doesn't touch the actions, and an actor who has none of these gives an empty list.
 */
#include "game/npc/actions/ActorRoutes.h"

#include "game/npc/actions/Climb.h"
#include "game/npc/actions/Flee.h"
#include "game/npc/actions/Move.h"
#include "game/npc/actions/SplineMove.h"

std::vector<MoveAction> RoutesOf(const SceneObject& actor) {
  std::vector<MoveAction> routes;
  const auto add = [&](const auto& entries) { routes.insert(routes.end(), entries.begin(), entries.end()); };
  for (const Move* action : actor.FindAll<Move>()) add(action->moveActions);
  for (const Flee* action : actor.FindAll<Flee>()) add(action->fleeActions);
  for (const Climb* action : actor.FindAll<Climb>()) add(action->climbActions);
  for (const SplineMove* action : actor.FindAll<SplineMove>()) add(action->splineActions);
  return routes;
}
