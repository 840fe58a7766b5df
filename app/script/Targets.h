#pragma once

#include <string_view>
#include <vector>

class SceneObject;

// Whether it is a person, a vehicle, a prop or an enemy's rocket.
bool CanLive(const SceneObject& object);
// A prop lives until it is set off.
bool IsLiving(const SceneObject& object);
// Also of itself.
bool IsPartOf(const SceneObject* part, const SceneObject& whole);
// Null when there is none.
SceneObject* FindNamed(std::string_view name);

// The living whose names match the pattern, in the order of their level.
std::vector<SceneObject*> LivingMatches(std::string_view pattern);

// Where to aim at the nearest of them that a shot would reach: that part of it, or without one a person's chest. Null
// when none is in sight.
SceneObject* NearestInSight(std::string_view pattern, std::string_view part);
