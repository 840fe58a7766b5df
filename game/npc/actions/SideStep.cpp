/*
 * Picks a place beside an attacker's home spot, or sends him back there. A roll decides whether he
 * moves and which side is tried first; a side counts only if it has level floor, a clear way, a
 * view of the target and distance from other things. Nothing is kept between calls, so the caller
 * must pass the same `home` each time.
 */
#include "game/npc/actions/SideStep.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr float kStep = 1.3f;
constexpr float kElbowRoom = 0.5f;
constexpr float kRoomOfThings = 2.2f;  // from their middle, as mere scenery stops no ray
constexpr float kUnevenness = 0.08f;

constexpr LayerMask kSolid = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle});

bool HasFloor(Vec3 place) {
  // The ray runs from 0.4 above the place to 0.4 below. A floor 0.3 lower is found but refused, as
  // it is more than 0.08 off.
  const auto floor = Physics().RayNearest({place + Vec3::Up * 0.4f, Vec3::Up * -1.f}, 0.8f, kSolid);
  return floor && std::abs(floor->point.y - place.y) < kUnevenness;
}

// On all of the way, crouched and upright: who waits for his head must not wait behind a mast.
bool IsInSight(Vec3 from, Vec3 to, Vec3 target) {
  constexpr int kSamples = 7;
  // Starts at 1, as the spot where he already stands needs no test; the seventh sample is the new
  // place itself.
  for (int sample = 1; sample <= kSamples; ++sample) {
    const Vec3 feet = Lerp(from, to, static_cast<float>(sample) / kSamples);
    for (const float height : {0.8f, 1.2f, 1.6f}) {
      if (Physics().Between(feet + Vec3::Up * height, target, kSolid)) return false;
    }
  }
  return true;
}

// People and things of the level lie in containers beside each other.
bool KeepsClearOfThings(const SceneObject& person, Vec3 place) {
  const SceneObject* const people = person.Parent();
  const SceneObject* const level = people ? people->Parent() : nullptr;
  // Without a level around him there is nothing to compare with, so the place passes.
  if (!level) return true;
  for (const SceneObject& container : level->Children()) {
    for (const SceneObject& thing : container.Children()) {
      if (&thing != &person && Distance(thing.Position(), place) < kRoomOfThings) return false;
    }
  }
  return true;
}

bool IsFree(const SceneObject& person, Vec3 place, Vec3 target) {
  const Vec3 here = person.Position();
  // The way is tested 0.5 past the place, so that he doesn't end up right against a wall.
  const Vec3 beyond = place + Normalize(place - here) * kElbowRoom;
  const auto isClear = [](Vec3 from, Vec3 to) { return !Physics().Between(from, to, kSolid); };
  return HasFloor(place) && isClear(here + Vec3::Up * 0.4f, beyond + Vec3::Up * 0.4f) &&
         isClear(here + Vec3::Up * 1.2f, beyond + Vec3::Up * 1.2f) && IsInSight(here, place, target) &&
         KeepsClearOfThings(person, place);
}

}  // namespace

std::optional<Vec3> PlaceForSideStep(const SceneObject& person, Vec3 home, Vec3 target) {
  // Gives 0 to 3: two of the four values stay put, 0 and 1 choose the side tried first.
  const int chance = Random().Range(0, 4);
  if (chance > 1) return std::nullopt;
  // More than 0.65 from home means he has stepped aside before. The way back isn't tested again.
  if (Distance(person.Position(), home) > kStep / 2) return home;
  const Vec3 aside = Normalize(Cross(Vec3::Up, Flat(target - home))) * (chance == 0 ? kStep : -kStep);
  for (const Vec3 place : {home + aside, home - aside}) {
    if (IsFree(person, place, target)) return place;
  }
  return std::nullopt;
}
