/*
 * Draws the random properties of a new particle and computes its later state from its age. Bear
 * needs the generator; the other methods are pure functions of the stream's settings and their
 * arguments, so a particle can be evaluated at any moment without stepping through those before.
 */
#include "engine/effects/ParticleStream.h"

#include "engine/base/Random.h"

namespace {

// The air that brakes a particle brakes its fall too.
constexpr float kBrakedFall = 0.6f;

// Within `degrees` of z, all directions alike.
Vec3 InCone(float degrees, RandomGenerator& chance) {
  // Equal ranges of the cosine cover equal areas of a sphere; drawing the angle itself would crowd
  // directions around z.
  const float along = chance.Range(std::cos(Radians(degrees)), 1.0f);
  const float aside = std::sqrt(std::max(1 - along * along, 0.0f));
  const float around = chance.Range(-kPi, kPi);
  return {aside * std::cos(around), aside * std::sin(around), along};
}

Vec3 AnyDirection(RandomGenerator& chance) { return InCone(180, chance); }

Vec3 InShape(ParticleShape shape, RandomGenerator& chance) {
  const float around = chance.Range(-kPi, kPi);
  const Vec3 onRing{std::cos(around), 0, std::sin(around)};
  switch (shape) {
    case ParticleShape::Point: break;
    case ParticleShape::Ball: {
      const Vec3 direction = AnyDirection(chance);
      // Volume grows with the cube of the radius, so the root spreads births evenly: 0.125 gives
      // half the radius.
      return direction * std::cbrt(chance.Value());
    }
    case ParticleShape::Disc: return onRing * std::sqrt(chance.Value());
    case ParticleShape::Ring: return onRing;
    case ParticleShape::Box: return {chance.Range(-1.0f, 1.0f), chance.Value(), chance.Range(-1.0f, 1.0f)};
  }
  return Vec3::Zero;
}

}  // namespace

Particle ParticleStream::Bear(double birth, RandomGenerator& chance) const {
  Particle particle;
  particle.birth = birth;
  particle.life = chance.Range(life.x, life.y);
  particle.origin = InShape(shape, chance) * reach;

  // A particle born exactly in the middle has no way outwards, so it gets a random one.
  Vec3 heading = aim == Vec3::Zero ? particle.origin : aim;
  if (heading == Vec3::Zero) heading = AnyDirection(chance);
  const Vec3 direction = Quat::FromTo(Vec3::Forward, heading) * InCone(spread, chance);
  particle.velocity = direction * chance.Range(speed.x, speed.y);

  if (turn) {
    particle.angle = chance.Range(-kPi, kPi);
    particle.spin = Radians(*turn) * Sign(chance.Range(-1.0f, 1.0f));
  } else if (lean > 0) {
    particle.angle = Radians(chance.Range(-lean, lean));
  }
  if (lean > 0 || facing == ParticleFacing::Standing) particle.isMirrored = chance.Value() < 0.5f;
  return particle;
}

float ParticleStream::FlightSeconds(float age) const { return drag > 0 ? (1 - std::exp(-drag * age)) / drag : age; }

float ParticleStream::Drop(float age) const { return DropSpeed(age) * age / 2; }

float ParticleStream::DropSpeed(float age) const { return fall * age * (drag > 0 ? kBrakedFall : 1); }

float ParticleStream::Progress(const Particle& particle, float age) const {
  // A staying particle has no life to measure by; without `grow` either, it is at its end at once.
  const float span = particle.life > 0 ? particle.life : grow;
  return span > 0 ? Clamp01(age / span) : 1;
}

float ParticleStream::SizeAt(float progress) const {
  const float halves = progress * 2;
  return halves < 1 ? Lerp(size.x, size.y, halves) : Lerp(size.y, size.z, halves - 1);
}
