#pragma once

#include <string_view>

class SceneObject;

// What upgrades add to a car for all to see: lamps, a ram, plates, bottles, flags.
namespace Fittings {

// Those that this car has by now, on its body.
void Mount(SceneObject& body, std::string_view carId);
// A car to look at, with all of them. Null for an unknown one.
SceneObject* ShowCar(std::string_view carId, SceneObject& parent);

}  // namespace Fittings
