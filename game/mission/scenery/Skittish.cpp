/*
 * Lets a sitting bird react to bullets that pass near it. The bird's own renderers are switched
 * off, a clone of a flying template circles for some seconds, then the clone is destroyed and the
 * bird shows again. `flying` holds the clone and also marks the bird as busy, so that bullets
 * heard in the meantime change nothing. The flight is a routine that takes one step a frame and
 * leads back to where it began.
 */
#include "game/mission/scenery/Skittish.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/tween/TweenAnimation.h"
#include "game/combat/BulletFlight.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"

namespace {

constexpr float kAlarmingMetres = 12;
constexpr float kSizeInFlight = 0.4f;  // of the city's pigeons, who are seen from afar
constexpr float kSecondsOfBeat = 0.13f;
constexpr float kRounds = 1.5f;
constexpr float kRadius = 4;
constexpr float kHeight = 4.5f;
// Rise and descent take 0.3 each, which leaves 0.4 of the flight at full height and radius.
constexpr float kShareOfRise = 0.3f;  // of the flight; so is the way down

// Right before a lens, a pigeon is as large as a man.
bool IsBeforeLens(Vec3 place) {
  constexpr float kNear = 4;
  return std::ranges::any_of(Rendering().Cameras(), [&](const Camera* camera) {
    return Distance(camera->Object().Position(), place) < kNear;
  });
}

void Show(const SceneObject& bird, bool isShown) {
  for (Renderer* const part : bird.FindAllBelow<Renderer>()) part->SetEnabled(isShown);
}

}  // namespace

void Skittish::OnStart() { Alarmed.Add(this, &Skittish::HearBullet); }

// Takes the clone along when the bird goes in mid flight, as the end of `Circle`, which otherwise
// destroys it, may not be reached then.
void Skittish::OnDestroy() { Destroy(flying); }

void Skittish::HearBullet(const BulletFlight& bullet) {
  const Vec3 here = Object().Position();
  // One flight at a time: a second clone would replace the reference to the first, and `Circle`
  // works on whatever `flying` refers to.
  if (flying || bullet.DistanceTo(here) > kAlarmingMetres) return;
  flying = CloneTemplate("Scenery/FlyingPigeon");
  // Without a clone the bird just stays where it sits, still visible, since it is hidden only
  // further down.
  if (!flying) return;
  GameObjectUtil::SetLayer(*flying, Layer_Scene);
  flying->SetLocalScale(Object().Scale() * kSizeInFlight);
  for (TweenAnimation* const wing : flying->FindAllBelow<TweenAnimation>()) wing->duration = kSecondsOfBeat;
  Show(Object(), false);
  StartRoutine(Circle(Normalize(Flat(here - bullet.to))));
}

Routine Skittish::Circle(Vec3 away) {
  // The seed comes from the bird's place, so the same seat gives the same length and height at
  // each flight.
  RandomGenerator chance(std::hash<float>()(Object().Position().x));
  const Vec3 home = Object().Position();
  const float length = chance.Range(5.5f, 8.0f);  // seconds
  const float height = kHeight * chance.Range(0.8f, 1.3f);
  // The circle and the first pose both need a direction; without one to flee in, the bird's own
  // forward serves.
  const Vec3 ahead = away == Vec3::Zero ? Object().Forward() : away;
  for (float passed = 0; passed < length; passed += Time().Delta()) {
    const float share = passed / length;
    // It leaves away from the shot, round a point beside its way.
    const Vec3 fromMiddle = Quat::Euler(0, 360 * kRounds * share, 0) * Cross(ahead, Vec3::Up);
    // Goes from 0 up to 1 and back, so that the way starts and ends at `home`. At a share of 0.15
    // it is 0.15 / 0.3, half of the rise, and so half of the height and radius.
    const float reach = SmoothStep(Clamp01(std::min(share, 1 - share) / kShareOfRise));
    const Vec3 place = home + (ahead + fromMiddle) * (kRadius * reach) + Vec3::Up * (height * reach);
    const Vec3 way = place - flying->Position();
    // In the first frame the clone still stands where it was made, so the way from there says
    // nothing about its flight; and a way of zero has no direction to look in.
    flying->SetPose(place, passed == 0 || way == Vec3::Zero ? Quat::LookRotation(ahead) : Quat::LookRotation(way));
    Show(*flying, !IsBeforeLens(place));
    co_await Wait::NextFrame();
  }
  Destroy(flying);
  flying = nullptr;
  Show(Object(), true);
}
