#pragma once

#include <optional>

#include "engine/scene/LayerMask.h"
#include "game/core/Layers.h"
#include "game/player/cameras/Framing.h"

class NpcController;
class SceneObject;

// Whether a camera may stand somewhere, and what it sees from there. Shares go from 0 to 1. What is called dear is for
// a few places: see `PlaceSearch.h`.
namespace Vantage {

using Framing::Ball;
using Framing::Subject;

constexpr LayerMask kObstacles =
    LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Npc, Layer_Collider, Layer_Sight});

constexpr float kClearance = 0.18f;  // about a camera, beyond the corners of its near plane

// Whether a camera fits there.
bool HasRoom(Vec3 place, LayerMask obstacles = kObstacles);

// ---- What lies between

// Metres to the first thing that a camera can't see through.
std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length, LayerMask obstacles = kObstacles);
// Whether nothing but glass lies between the two.
bool IsFree(Vec3 from, Vec3 to);
// Whether the district's picture leaves that point in sight. It has awnings, crowns and hulls that bullets pass
// through. Dear.
bool IsDrawnFree(Vec3 place, Vec3 point);

// ---- How much one sees of somebody

float ShareSeen(Vec3 place, Subject subject);
// Likewise of the dead, whom his own limbs don't hide. None if his head, the first ball, is hidden.
float ShareOfDeadSeen(Vec3 place, Subject body, const NpcController& person);
// How much of the body, from its first ball to its last, is crossed by a post, a railing or a line: slender things that
// slip between the few rays of the others. Dear.
float ShareCrossed(Vec3 place, Subject body);
// Likewise of one who stands, across his face and his shoulders.
float ShareOfBustCrossed(Vec3 place, const SceneObject& person);
// How much is behind people who stand there. They hide him, or would have to be left out of the picture.
float ShareBehindPeople(Vec3 place, Subject body, const NpcController& star);
// How much of his wound his own arms hide.
float ShareBehindArms(Vec3 place, const NpcController& person, Vec3 wound);

// Where his face looks, whatever he does with his head; zero without a face.
Vec3 GazeOf(const NpcController& person);
// Whether one sees it from there, if only from aside. True of who has none.
bool IsFaceTurnedTo(Vec3 place, const NpcController& person);

// ---- What else is in the picture

// How much of what is right about that point is hidden, so far from it. What cuts off a head hides it, too.
float ShareHiddenAbout(Vec3 place, Vec3 point, float metres);
// How much of a picture is taken up by what stands nearer than its subject, which lies on the ground. `slope` goes from
// its middle to its upper edge, one metre before the lens. The nearer, the more it counts. Dear.
float ShareOfForeground(Vec3 place, Vec3 subject, float slope, float aspect);
// How much of the town one sees behind it, who looks that way: 1 for a far street or the sea, little for a wall.
float DepthBehind(Vec3 point, Vec3 way);
// Whether a lamp or a post behind a head seems to grow out of it.
bool HasPostAbove(Vec3 place, Vec3 head);

}  // namespace Vantage
