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

}  // namespace FallClip
