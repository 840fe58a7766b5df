#pragma once

#include <vector>

#include "game/npc/actions/MoveAction.h"

// Copies of the entries of all actions that lead this actor along waypoints.
std::vector<MoveAction> RoutesOf(const SceneObject& actor);
