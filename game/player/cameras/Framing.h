#pragma once

#include <optional>
#include <span>

#include "engine/base/Math.h"
#include "engine/scene/LayerMask.h"
#include "game/core/Layers.h"

class NpcController;
class SceneObject;

// How a camera that films by itself finds room, and keeps its subject in the picture.
namespace Framing {

// A subject is a few of these.
struct Ball {
  Vec3 center;
  float radius = 0;
};
using Subject = std::span<const Ball>;

constexpr LayerMask kObstacles =
    LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Npc, Layer_Collider, Layer_Sight});

// Metres to the first thing that a camera can't see through.
std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length, LayerMask obstacles = kObstacles);
// Whether nothing but glass lies between the two.
bool IsFree(Vec3 from, Vec3 to);
// Whether a camera fits there.
bool HasRoom(Vec3 place, LayerMask obstacles = kObstacles);
// Whether the district's picture leaves that point in sight. It has awnings, crowns and hulls that bullets pass
// through. Dear: for a few points.
bool IsDrawnFree(Vec3 place, Vec3 point);
// How much of the subject can be seen from there, 0 to 1.
float ShareSeen(Vec3 place, Subject subject);

// How much of the body, from its first ball to its last, is crossed by a post, a railing or a line: slender things that
// slip between the few rays of `ShareSeen`. Dear.
float ShareCrossed(Vec3 place, Subject body);

// Where his face looks, whatever he does with his head; zero without a face.
Vec3 GazeOf(const NpcController& person);
// Whether one sees it from there, if only from aside. True of who has none.
bool IsFaceTurnedTo(Vec3 place, const NpcController& person);

// How much of his wound his own arms hide from there, 0 to 1.
float ShareBehindArms(Vec3 place, const NpcController& person, Vec3 wound);

// The point itself, or if that is under water the one above it on the surface: where somebody has gone under.
Vec3 AboveWater(Vec3 point);
bool IsUnderWater(Vec3 point);
// Marks the place with rings if his head is under water, and tells it.
std::optional<Vec3> SplashIfSunk(const NpcController& person);

// How much of a picture of that point is taken up by things right before the lens, 0 to 1. Dear.
float Clutter(Vec3 place, Vec3 subject);

// Whoever of the mission stands right beside the lens, where he would only show it a hand or a hat, or before the
// subject is no longer drawn. For a cut, or while all but the star is a blur: nobody misses them then.
void ClearSight(Vec3 place, Subject subject, const SceneObject& star);
// Only whoever stands between the two, and is no part of the scene himself.
void ClearWay(Vec3 place, Subject subject, const SceneObject& star);

// What a level camera at `place` looks at, to have the subject in the middle of its picture.
Vec3 MiddleOf(Subject subject, Vec3 place);
// The vertical field of view in which the subject keeps within that share of the picture, about its middle.
float FieldOfViewFor(Subject subject, Vec3 place, Quat rotation, float aspect, float share);

enum class Move { Glide, Cut };
// The best place from which to look down on one who lies on the ground, from his head (the first ball) to his feet (the
// last): side-on, `metres` away if there is room, and for a glide on the side of `from`. Where it is known which way
// his face is turned, rather from there. None in a tight spot.
std::optional<Vec3> PlaceAbove(Subject body, float metres, Vec3 from, Move move, Vec3 gaze = {});

// The best place, so many metres away, from which to look at one who stands and aims: before his face, but past or over
// the cover that he stands behind.
Vec3 PlaceBefore(const SceneObject& person, float metres);

}  // namespace Framing
