#pragma once

#include <string_view>
#include <vector>

class SceneObject;

// The people and vehicles that live, and the props that have not been set off, whose names match the pattern.
std::vector<SceneObject*> LivingMatches(std::string_view pattern);

// Where to aim at the nearest of them that a shot would reach: that part of it, or without one a person's chest. Null
// when none is in sight.
SceneObject* NearestInSight(std::string_view pattern, std::string_view part);
