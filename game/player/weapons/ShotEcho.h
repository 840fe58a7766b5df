#pragma once

#include "engine/base/Vector.h"

class Component;

// What a place gives back of a shot: each of its far walls answers from its own side, after the time that sound needs.
// The gun's own sound has the street in it that lies around every shooter.
void EchoShot(Component& gun, Vec3 muzzle);
