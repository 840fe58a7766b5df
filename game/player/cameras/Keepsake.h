#pragma once

#include "engine/base/Math.h"

class NpcController;

// What tells who the dead was, or what he was about: a thing that the mission names. He lets go of it as he is hit, and
// it lies where his last picture shows both.
namespace Keepsake {

struct View {
  Vec3 place;
  Quat rotation;
  float slope = 0;  // from the middle of the picture to its upper edge, one metre before the lens
  float aspect = 1;
};

// Out of his hand, unless he holds one like it anyhow, which he drops, or it is too large for that, or he has raised
// that hand.
void Drop(const NpcController& person);
// Whether only a cut can bring it.
bool IsAwaited(const NpcController& person);
// For a picture that begins with a cut. Nothing where the mission names none, or no place by him is free and in sight.
void Lay(const NpcController& person, const View& view);
// Hats that have fallen lie where one has seen them fall, on their brims, unless one hides his head or that thing.
void ClearHats(const NpcController& person, const View& view);

}  // namespace Keepsake
