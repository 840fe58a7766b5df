#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

class MeshRenderer;
class SceneObject;

// How a thing flies apart. Its pieces are cut from its own shape, so they have its colours.
struct Bursting {
  int pieces = 9;
  float speed = 7;          // metres a second, of the smallest; the largest hardly leave their place
  float headStart = 0;      // seconds that they have flown already: in slow motion one would see a cracked shell
  float thickness = 0.04f;  // metres
  float bend = 1.2f;        // as sheet metal does; 0 for what is brittle
  bool burns = true;        // some trail smoke and lie there smouldering
  bool isCharred = true;    // those that burn have lost their paint
  float share = 1;          // of the pieces, for a thing that is left in its place
};

// What splinters under a blow, without fire: a crate, a flowerpot, a hydrant.
constexpr Bursting kBroken{.pieces = 80, .speed = 4.5f, .thickness = 0.03f, .bend = 0, .burns = false, .share = 0.25f};

// The colour of what is in a thing of glass, a goblet or a bottle. None for things that are mostly of something else.
std::optional<Color> ContentOfGlass(const SceneObject& thing);

// Whether that is a piece of something that has burst.
bool IsDebris(const SceneObject& thing);

// Throws what is seen of `thing` away from `burst`, with all their weight: the pieces bounce, come to rest, and stay
// for the mission. The thing itself remains as it is.
void ThrowPieces(const SceneObject& thing, Vec3 burst, const Bursting& how);

// Throws a copy of a part that stays whole, as a wheel does, with the speed that it had. `paint` colours it.
void ThrowPart(const MeshRenderer& part, Vec3 burst, Vec3 hadSpeed, Color paint, bool burns);

// Throws the shards of a thing of glass, which flash as they turn.
void ThrowShards(const SceneObject& thing, Vec3 burst);

// Leaves on the ground what has come down of a window there: shards and crumbs, from when they have fallen on.
void LeaveShards(Vec3 window, Vec3 normal, float size);
