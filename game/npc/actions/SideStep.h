#pragma once

#include <optional>

#include "engine/base/Vector.h"

class SceneObject;

// Where one who attacks `target` stands next: a step beside his `home`, or back there. None half of the time, where
// there is no room, or from where he couldn't see his target.
std::optional<Vec3> PlaceForSideStep(const SceneObject& person, Vec3 home, Vec3 target);
