#pragma once

#include "engine/base/Math.h"

class SceneObject;

// Parts a thing from the person who wore or held it, and who is turned so. It stays in the mission. It flies `force`
// times as fast as what merely slips.
void LetFall(SceneObject& thing, Quat wearer, float force = 1);
// A long gun slips from the hands of one who is hit, and drops beside him: to his right, or for -1 to his left.
void LetSlip(SceneObject& gun, Quat holder, float side);
// What has been let fall won't sink, as a hat doesn't.
void LetFloat(SceneObject& thing);
