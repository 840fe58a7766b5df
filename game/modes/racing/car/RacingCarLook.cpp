#include "game/modes/racing/car/RacingCarLook.h"

#include <cmath>
#include <utility>

#include "engine/base/CatchUp.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/core/Layers.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"

namespace {

constexpr float kAnswerRate = 14;
constexpr float kBatteredShare = 0.6f;
// Far slower than the truth, at which wheels would seem to stand or to run backwards.
constexpr float kWheelDegreesPerMetre = 22;

constexpr float kOffTheRoad = 0.15f;  // higher than a speed strip takes it

// After a crash or a leap the nose dives, and the body rocks on its springs.
constexpr float kSquatDegrees = 5;  // as it sets off
constexpr float kWheelSpinSeconds = 0.8f;
constexpr float kDiveDegrees = 11;
constexpr float kRocking = 15;
constexpr float kCalming = 4.5f;

constexpr float kLampSeconds = 0.15f;  // the speed changes in steps, between which they would flicker

}  // namespace

void RacingCarLook::OnCreate() { car = Object().Find<RacingCarCtrl>(); }

void RacingCarLook::OnFrame() {
  const bool rolls = car->IsDriving() && car->Object().Position().y < kOffTheRoad;
  if (rolls && !whileRolling->IsActive() && car->Speed.z > car->MinSpeed) {
    sinceJolt = sinceLanding = 0;
    landing->Restart();
  }
  whileRolling->SetActive(rolls);
  const bool hasWon = RacingCtrl::Instance->isTriggerEnd;  // he is to be seen, without smoke before him
  whileBattered->SetActive(car->IsDriving() && !hasWon && car->curHp < car->maxHp * kBatteredShare);
  sinceStart = car->IsDriving() ? sinceStart + Time().Delta() : 0;
  const bool spinsWheels = car->IsDriving() && sinceStart < kWheelSpinSeconds;
  whileSkidding->SetActive(car->IsSkidding() || spinsWheels);
  whileWrecked->SetActive(car->State == RacingCarCtrl::CarState::Dead);
  LightLamps();
  if (!car->IsDriving()) return;

  const float dt = Time().Delta();
  turn = Lerp(turn, car->CurSteering().Wanted(), CatchUpShare(kAnswerRate, dt));
  roll = Repeat(roll + car->Speed.z * kWheelDegreesPerMetre * dt, 360);
  sinceJolt += dt;
  const float dive = kDiveDegrees * std::exp(-kCalming * sinceJolt) * std::cos(kRocking * sinceJolt);
  const float yaw = DeltaAngle(0, car->Object().LocalAngles().y);
  const float squat = kSquatDegrees * std::exp(-kCalming / 2 * sinceStart);
  body->SetLocalPosition({0, OnSprings(rolls), 0});
  body->SetLocalAngles({dive - squat, -yaw * AlongRail(), turn * leanAngle + dive / 3});
  for (const Ref<SceneObject>& wheel : frontWheels) wheel->SetLocalAngles({roll, turn * steerAngle, 0});
  for (const Ref<SceneObject>& wheel : backWheels) wheel->SetLocalAngles({roll, 0, 0});
}

float RacingCarLook::OnSprings(bool rolls) {
  constexpr float kTravel = 0.16f;  // metres
  constexpr float kHangRate = 12;
  sinceLanding += Time().Delta();
  hang = Lerp(hang, rolls ? 0.0f : 1.0f, CatchUpShare(kHangRate, Time().Delta()));
  return kTravel * (hang - std::exp(-kCalming * sinceLanding) * std::cos(kRocking * sinceLanding));
}

void RacingCarLook::LightLamps() {
  const float speed = car->Speed.z;
  sinceBraking = speed < std::exchange(lastSpeed, speed) ? 0 : sinceBraking + Time().Delta();
  whileBraking->SetActive(car->IsDriving() && sinceBraking < kLampSeconds);
}

float RacingCarLook::AlongRail() {
  const bool isPressed = car->ScrapesRail();
  if (isPressed) {
    const Vec3 place = whileScraping->LocalPosition();
    whileScraping->SetLocalPosition({std::copysign(place.x, car->Object().Position().x), place.y, place.z});
  }
  whileScraping->SetActive(isPressed);
  rail = Lerp(rail, isPressed ? 1.0f : 0.0f, CatchUpShare(kAnswerRate, Time().Delta()));
  return rail;
}

void RacingCarLook::OnSolidContact(Collider& other) {
  if (other.Object().tag != Tag_Obstacle) return;
  crash->Restart();
  if (car->IsBursting()) return;
  sinceJolt = 0;
  Dent(other.Object().Position().x < car->Object().Position().x ? -1 : 1);
}

// Towards the back, which is all that the driver's camera sees of it. The dents follow the car's health: the first are
// small ones above its lamps, and only a battered car has a crushed tail.
void RacingCarLook::Dent(float side) {
  constexpr float kHealthPerDent = 0.2f;
  constexpr float kWithinMirrors = 0.88f;  // of half the width lies the metal
  constexpr float kHangsDegrees = 6;
  constexpr float kLoose = 0.12f;  // metres, off the tail
  MeshRenderer* const metal = body->Find<MeshRenderer>();
  const float lost = 1 - std::max(car->curHp, 0.0f) / car->maxHp;
  if (!metal || static_cast<float>(dents.size()) * kHealthPerDent >= lost) return;
  if (dents.empty()) metal->mesh = std::make_shared<Mesh>(*metal->mesh);
  const Bounds whole = metal->mesh->LocalBounds();
  const bool isBattered = lost > 1 - kBatteredShare;
  const float height =
      Lerp(whole.min.y, whole.max.y, Random().Range(isBattered ? 0.35f : 0.5f, isBattered ? 0.75f : 0.6f));
  const float fromTail = isBattered ? Random().Range(0.0f, 1.2f) : Random().Range(0.2f, 0.6f);
  dents.push_back(
      {.point = {side * whole.max.x * kWithinMirrors, height, whole.min.z + fromTail}, .force = isBattered ? 1 : lost});
  Dents::Beat(*metal->mesh, dents.back());
  if (isBattered && !std::exchange(bumperHangs, true)) {
    const Vec3 lastBolt{-side * whole.max.x * kWithinMirrors, whole.min.y, whole.min.z};
    const Quat hanging = Quat::Euler({0, 0, -side * kHangsDegrees});
    bumper->SetLocalRotation(hanging);
    bumper->SetLocalPosition(lastBolt - hanging * lastBolt - Vec3{0, 0, kLoose});
  }
}

void RacingCarLook::Batter(SceneObject& otherBody) const {
  MeshRenderer* const metal = otherBody.Find<MeshRenderer>();
  if (!metal || dents.empty()) return;
  metal->mesh = std::make_shared<Mesh>(*metal->mesh);
  for (const auto& [point, force] : dents) {
    for (const float end : {point.z, -point.z}) Dents::Beat(*metal->mesh, {{point.x, point.y, end}, force});
  }
}
