#pragma once

#include <span>

class Component;
struct Ray;
struct RayHit;

// Of the gun. The impacts of many shots a second are heard as one noise.
enum class RateOfFire { Single, Hail };

// What is seen where a shot has gone: dust on the first thing hit, or breaking glass, or, behind a person, blood on the
// wall. It waits for a kill camera that is due, as long as `gun` lives.
void PlayShootEffect(const Ray& shot, std::span<const RayHit> hits, Component& gun,
                     RateOfFire rate = RateOfFire::Single);
