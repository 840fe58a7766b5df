#pragma once

#include <string>

#include "engine/base/Math.h"

class Animator;

// What a clip shows of a fall, asked before it plays.
namespace FallClip {

// Where in it, from 0 to 1, the hips have come down so far. Some give way later than others.
float MomentOfHeight(const Animator& figure, const std::string& clipId, float metres);

// How much of his front he shows that way while he goes down: from 1 to -1, for one who turns his back.
float FrontShown(const Animator& figure, const std::string& clipId, Vec3 way);

// How far he drops on his knees on his way down, from 0 to 1, or comes to squat.
float KneesBent(const Animator& figure, const std::string& clipId);

// Where his head lies then, seen from his feet, in the world; zero if he doesn't lie.
Vec3 WayOfLying(const Animator& figure, const std::string& clipId);

// How far he ends with his head away from who looks from there, and his soles before it: from 1 to -1.
float SolesShown(const Animator& figure, const std::string& clipId, Vec3 eye);

}  // namespace FallClip
