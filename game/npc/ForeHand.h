#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"

class Animator;

// The left hand of who holds a long gun. Clips bring it near the fore-end, but each gun's lies elsewhere.
namespace ForeHand {

// The middle of the fore-end's underside, in the gun's axes. None if it has no such place, as a launcher.
std::optional<Vec3> PlaceAt(const std::string& gun);

// Where his wrist is when his palm, turned like this, lies on a place.
Vec3 WristFor(const Animator& figure, Vec3 place, Quat turned);

}  // namespace ForeHand
