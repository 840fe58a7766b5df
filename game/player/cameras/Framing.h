#pragma once

#include <span>

#include "engine/base/Math.h"

class Camera;
class NpcController;
class SceneObject;

// How a camera that films by itself keeps its subject in the picture, and others out of it.
namespace Framing {

// A subject is a few of these.
struct Ball {
  Vec3 center;
  float radius = 0;
};
using Subject = std::span<const Ball>;

Vec3 MeanOf(Subject subject);
// What a level camera at `place` looks at, to have the subject in the middle of its picture.
Vec3 MiddleOf(Subject subject, Vec3 place);
// The vertical field of view in which the subject keeps within that share of the picture, about its middle.
float FieldOfViewFor(Subject subject, Vec3 place, Quat rotation, float aspect, float share);

// Whoever of the mission stands right beside the lens, where he would only show it a hand or a hat, or before the
// subject is no longer drawn. For a cut, or while all but the star is a blur: nobody misses them then.
void ClearSight(Vec3 place, Subject subject, const SceneObject& star);
// For the same moments: the dead who lie nearer than the star. The picture's edge would leave them a head or a boot.
void ClearForeground(Vec3 place, const NpcController& star);
// Only whoever stands between the two, and is no part of the scene himself.
void ClearWay(Vec3 place, Subject subject, const SceneObject& star);

// Whoever lies or cowers where the star, who still stands, will come down. For the same moments: he would sink into
// them.
void ClearGround(Subject lying, const NpcController& star);

// Likewise whoever stands so near to where the star will lie that the last picture couldn't hold his head: he would
// vanish as it begins. For the same moments: whom one sees right beside the star even then stays.
void ClearBeside(Subject lying, const NpcController& star);

// Whoever isn't in the picture yet, and would come into it before the star, is no longer drawn. At a cut, nor is
// anybody who stands nearer than the star, or whom its edge would leave no more than an arm. While the picture grows
// about one who falls, only the foreground stays empty.
enum class Since { Cut, Before, Hit };
void CloseSet(const Camera& camera, const SceneObject& star, Since since);

// The dead lie in each other in a heap, which no film could show: whoever is in another's body is laid beside him, or
// is no longer drawn if there is no room for him. Nor is who lies between the star and the camera at `place`.
void ThinOutHeap(const NpcController& star, Vec3 place);

}  // namespace Framing
