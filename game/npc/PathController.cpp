/*
 * Builds the path grid when the mission's objects are there, because a blocked cell is found by
 * touching them, and passes requests for paths on to it.
 */
#include "game/npc/PathController.h"

#include "engine/base/Log.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"

void PathController::OnCreate() {
  Instance = this;
  EngineNotifications::MissionEntitiesLoaded.Add(this, &PathController::BuildGrid);
}

void PathController::BuildGrid() {
  // Without this check `PathGrid` would divide by a cell side of zero. The grid stays unset, so
  // every path is empty.
  if (nodeRadius <= 0) {
    Log::Error("The cells of the path grid {0} have no size", Object().name);
    return;
  }
  const auto isBlocked = [&](Vec3 center) { return Physics().SphereTouchesAny(center, nodeRadius, layerMask); };
  // A cell is as wide as the ball that tests it: a radius of 0.5 on 40 by 40 metres gives 40 by 40
  // cells of one metre.
  grid.emplace(Object().Position(), Vec2{gridLength, gridWidth}, 2 * nodeRadius, isBlocked);
}

std::vector<Vec3> PathController::GetPath(Vec3 start, Vec3 end) const {
  return grid ? grid->FindPath(start, end) : std::vector<Vec3>();
}
