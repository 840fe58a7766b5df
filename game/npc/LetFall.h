#pragma once

#include "engine/base/Math.h"

class NpcController;
class SceneObject;

// Parts a thing from the person who wore or held it, and who is turned so. It stays in the mission. It flies `force`
// times as fast as what merely slips.
void LetFall(SceneObject& thing, Quat wearer, float force = 1);
// A long gun slips from the hands of one who is hit, and drops beside him: to his right, or for -1 to his left.
void LetSlip(SceneObject& gun, Quat holder, float side);
// Lays it on the ground at once, behind where he who held it will lie as his film's lens sees him: for what nobody sees
// fall. False, and nothing happens, if there is no room.
bool LetLieBehind(SceneObject& thing, Vec3 wayOfFall);
// At a cut to another lens, what lies there does so for that one. It is gone if there is no room.
void KeepBehind(const NpcController& owner, Vec3 lens);
// What has been let fall won't sink, as a hat doesn't.
void LetFloat(SceneObject& thing);
