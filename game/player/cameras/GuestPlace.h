#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "game/player/cameras/Framing.h"

class NpcController;
class SceneObject;

namespace Keepsake {
struct View;
}

// Where others may stand in the last picture of one who lies dead.
namespace GuestPlace {

struct Guest {
  const SceneObject& object;
  float height = 1.9f;  // with a hat
  float radius = 0.35f;
  // Metres behind the dead.
  float nearest = 1.2f;
  float farthest = 7;
};

// In halves of the picture's height, from its middle.
Vec3 Seen(Vec3 point, const Keepsake::View& view);

// Behind the legs of the dead, as large as can be, and not behind one who has come before.
std::optional<Vec3> For(const Guest& guest, const NpcController& dead, const Keepsake::View& view,
                        const std::vector<Framing::Ball>& taken);

}  // namespace GuestPlace
