#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class PropBase;
struct HitInfo;

// What the last bullet will bring about, told before it strikes.
namespace Foresight {

// Whom and what that blow may still reach, if nothing else is left to do for a win. Else empty, also when it would win
// by itself.
std::vector<Ref<SceneObject>> ReachedBy(const HitInfo& hit);
// Of a winch or a pin, what hangs from it. Null for what brings nobody down.
const PropBase* DangerOf(const HitInfo& hit);
// Who only has to come through for a win. Empty as long as there is anything else to do.
std::vector<Ref<SceneObject>> LastArrivals();
// A stage hand, who only keeps the time until what was shot has happened.
bool IsUnseen(const Ref<SceneObject>& target);

}  // namespace Foresight
