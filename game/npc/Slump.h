#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Vector.h"

class Animator;

// Whether the figure's hips are so low that it must be sitting.
bool IsSeated(const Animator& figure);

// The death of one who is held by his seat: he stops moving, and sags forward and with the push.
void Slump(Animator& figure, Vec3 push, TimeBase clock);
