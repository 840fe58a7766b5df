#pragma once

#include <optional>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/effects/ColorRamp.h"

class RandomGenerator;

// Where particles are born. Disc and Ring lie flat; a Box reaches to the sides and upwards.
NAMED_ENUM(ParticleShape, Point, Ball, Disc, Ring, Box);
// Ground lies flat and Wall has its back to +z; Flight stands along its way and Jet lies along it, from its left edge.
// Tumble turns over and over, by as much as `turn`. Standing has its foot at the particle and leans along its way; each
// second one is mirrored.
NAMED_ENUM(ParticleFacing, Camera, Ground, Wall, Flight, Jet, Tumble, Standing);

// What smoke lies on, through its object: level ground, or whatever its object's back (+z) lies against. It thins
// towards that, which would else cut it along a hard line.
NAMED_ENUM(ParticleFloor, None, Ground, Wall);

// All that chance gave a particle at its birth. The rest follows from its age, so it looks the same at any frame rate.
struct Particle {
  double birth = 0;  // on its system's clock
  float life = 0;
  Vec3 origin;
  Vec3 velocity;
  float angle = 0;  // radians
  float spin = 0;   // radians a second
  bool isMirrored = false;
  int number = 0;  // of those born in one play
};

// How the particles of one system are born, move and look. Metres and seconds, at scale 1.
struct ParticleStream {
  float start = 0;  // until it begins
  int burst = 0;    // particles at once
  float rate = 0;   // particles a second after that
  float emit = 0;   // how long the rate lasts; 0: until it is stopped
  Vec2 life{1, 1};  // least and most; 0: it stays, and keeps the looks of its end
  float grow = 0;   // in which a staying particle runs through its sizes and colours

  ParticleShape shape = ParticleShape::Point;
  float reach = 0;
  Vec3 aim = Vec3::Up;  // zero: away from the middle
  float spread = 0;     // degrees by which it may stray
  Vec2 speed;           // least and most
  float drag = 0;       // speed shrinks by e^(-drag t)
  float fall = 0;       // pull towards the ground; below 0 it rises
  // False: once born, a particle stays behind when its object moves, as smoke does.
  bool follows = true;
  bool upright = false;  // however its object turns: fire and smoke rise in the world
  // So many puffs stand along its way instead of it. It flies for half its life, and each puff lasts the other half.
  int trail = 0;

  Vec3 size = Vec3::One;      // at birth, in the middle, at the end
  std::optional<float> turn;  // degrees a second, either way, from any angle; none keeps the picture upright
  float lean = 0;             // degrees by which an upright picture leans either way; half of those are mirrored
  ParticleFacing facing = ParticleFacing::Camera;
  // Flight: its length for each metre a second, at least its size. Jet: length to width. Else: height to width.
  float stretch = 1;
  ColorRamp color;
  ParticleFloor floor = ParticleFloor::None;

  // In the space of the system's object.
  Particle Bear(double birth, RandomGenerator& chance) const;

  // For how many seconds the first speed would have to last to get as far as drag lets it.
  float FlightSeconds(float age) const;
  // How far below its straight way it is, and how fast it gets there.
  float Drop(float age) const;
  float DropSpeed(float age) const;
  // From 0 to 1.
  float Progress(const Particle& particle, float age) const;
  float SizeAt(float progress) const;

  DESCRIBE(ParticleStream, (), start, burst, rate, emit, life, grow, shape, reach, aim, spread, speed, drag, fall,
           follows, upright, trail, size, turn, lean, facing, stretch, color, floor)
};
