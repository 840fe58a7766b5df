#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/LayerMask.h"
#include "game/core/Layers.h"

// What the dead can't lie in: also what they had about them, as cameras see it.
constexpr LayerMask kSolidToTheDead =
    LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider, Layer_Sight});

// What they lie on.
constexpr LayerMask kGroundOfTheDead = LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle});

// What carries one who has fallen, the rarest first. Water carries whoever is over it.
enum class Held { ByRail, ByWall, ByGround, ByWater };

struct Support {
  Held held = Held::ByGround;
  Vec3 foot;    // of its front, on his floor
  Vec3 away;    // from it
  float top{};  // of a rail, over that floor
};

// How high the ground below a point is drawn, if there is any within reach.
std::optional<float> DrawnGroundBelow(Vec3 point, float reach);

// Walls and rails about a place on the ground, wide enough for his shoulders.
std::vector<Support> SupportsNear(Vec3 place);
