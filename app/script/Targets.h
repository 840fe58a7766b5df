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
