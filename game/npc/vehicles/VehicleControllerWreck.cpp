// How a vehicle is hurt, and what becomes of it.
#include <algorithm>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/animation/HumanBone.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Renderer.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/effects/CarParts.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/effects/Soot.h"
#include "game/npc/BlastBlow.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/actions/ActionBase.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VehicleModelController.h"

namespace {

struct Effect {
  const char* id;
  Vec3 offset;
  float scale;
  float seconds;
};

constexpr Effect kFireworks{"144", {}, 8, 3};
constexpr Effect kSkid{"185", {0, 0.5f, 0}, 1.5f, 5};  // until its smoke has thinned out
constexpr float kForTheMission = 0;
constexpr Effect kFire{"193", {0, 0.9f, 0}, 0.9f, kForTheMission};
constexpr Effect kFireAloft{"193", {0, 1.4f, -1.2f}, 1.7f, kForTheMission};
constexpr Effect kFireInWindow{"205", {}, 1, kForTheMission};
constexpr Effect kCrash{"109", {0.5f, -1.5f, -1}, 2.5f, 10};
constexpr Effect kSplash{"187", {}, 5, 6};

constexpr Vec3 kFireAboveMiddle{0, 0.2f, 0};
constexpr float kMass = 1200;  // kilograms, whatever its size: all wrecks fly alike
// A wreck is thrown aside, and for so long it is turned: a car or a train rolls over, a helicopter spins.
constexpr float kUnCtrlDuration = 0.6f;
constexpr float kUnCtrlMoveSpeed = 1;
constexpr float kUnCtrlTorque = 18500;  // newton metres
constexpr float kSecondsUntilBurnt = 0.1f;
constexpr float kSootOfWreck = 4.2f;
constexpr float kSpinTorque = 70000;  // of a helicopter that has lost its tail rotor

// Plates of its hull. It is whole all the same: nobody counts them.
constexpr Bursting kTornOff{.pieces = 24, .speed = 9, .share = 0.25f};

const Effect& FireOf(VehicleCategory category) { return category == VehicleCategory::直升机 ? kFireAloft : kFire; }

EffectController* Play(const Effect& effect, SceneObject* parent, Vec3 position) {
  return EffectManager::Instance().PlayEffect(effect.id, parent, position + effect.offset, Vec3::Zero, effect.scale,
                                              effect.seconds);
}

// On both sides of the cabin.
std::vector<Ref<EffectController>> BurnInWindows(const SceneObject& model) {
  std::vector<Ref<EffectController>> flames;
  for (const BoxCollider* const cabin : model.FindAllBelow<BoxCollider>()) {
    if (cabin->Object().tag != Tag_Glass) continue;
    for (const float side : {-1.0f, 1.0f}) {
      const Vec3 sill = Vec3{side, -1, side * 0.6f} * cabin->size / 2;
      flames.push_back(Play(kFireInWindow, &cabin->Object(), cabin->center + sill));
    }
  }
  return flames;
}

// He flies out of the fire. Before it has grown, he would lie in the air beside a door that is still whole.
void HideUntilFireGrows(NpcController& rider) {
  constexpr float kSeconds = 0.07f;
  for (Renderer* const part : rider.Object().FindAllBelow<Renderer>()) {
    if (!part->IsEnabled()) continue;
    part->SetEnabled(false);
    rider.After(Wait::Seconds(kSeconds), [shown = Ref(part)] {
      if (shown) shown->SetEnabled(true);
    });
  }
}

// Whom the mission was about isn't left to burn unseen: he lands on the player's side.
void ThrowOut(VehicleController& vehicle, NpcController& rider) {
  constexpr float kBeside = 2.2f;  // metres from its middle
  constexpr float kForce = 25;
  constexpr float kAside = 2.5f;  // metres a second
  constexpr float kUp = 3;
  constexpr float kSpin = 2.5f;  // radians a second
  constexpr char kFlies[] = "902";
  constexpr float kSecondsUntilHeFlies = 0.5f;
  const Vec3 middle = vehicle.Object().Position();
  const Vec3 right = Flat(vehicle.Object().Right());
  const Ref<IPlayer> player = IPlayer::Current;
  const bool isRight = player && Dot(player->CurTransform().Position() - middle, right) > 0;
  vehicle.RemoveBehaviorAble(rider.Object());
  const Vec3 away = right * (isRight ? 1.0f : -1.0f);
  rider.Object().SetPose(middle + away * kBeside, Quat::LookRotation(-away));
  // Or he would go on sitting, on nothing.
  rider.ChangeAnim(kFlies);
  if (rider.animator) rider.animator->Update(kSecondsUntilHeFlies);
  rider.OnHit(BlastBlow(rider, middle, rider.curHp, kForce, HitType::Vehicle));
  HideUntilFireGrows(rider);
  if (rider.IsLimp()) rider.npcModelCtrl->Limbs().Throw(away * kAside + Vec3::Up * kUp, Cross(Vec3::Up, away) * kSpin);
}

// A hull fills with water: it doesn't drop like a stone.
void SinkSlowly(Rigidbody& hull) {
  constexpr float kDraught = 0.5f;  // metres
  constexpr float kSpeed = 0.7f;    // metres a second
  const bool isAfloat = Water::Covers(hull.Object().Position() - Vec3::Up * kDraught);
  if (isAfloat) hull.velocity.y = std::max(hull.velocity.y, -kSpeed);
}

// As it went under: on the sea's bed a helicopter would roll over, and its tail come up again.
void SinkForGood(Rigidbody& wreck) {
  constexpr float kSpeed = 3;    // metres a second
  constexpr float kDeepest = 9;  // metres
  const Vec3 place = wreck.Object().Position();
  if (!wreck.isKinematic && !Water::Covers(place)) return;
  wreck.isKinematic = true;
  if (Water::SurfaceOver(place).y - place.y < kDeepest) wreck.MovePosition(place - Vec3::Up * kSpeed * Time().Delta());
}

// On the corners that have lost theirs, where it would hover at the height of its axles.
void GoDownWithoutWheels(const SceneObject& car) {
  for (Collider* const shape : car.FindAllBelow<Collider>()) {
    const auto* const wheel = shape->Object().Find<MeshRenderer>();
    if (wheel && !wheel->IsEnabled()) shape->SetEnabled(false);
  }
}

}  // namespace

void VehicleController::OnHit(const Blow& blow) {
  const bool isShielded = invincible2All || (invincible2Player && blow.hitType == HitType::RPG);
  if (isShielded || blow.hitType == HitType::None || !IsAlive() || !entity) return;

  curHp = std::max(0.0f, curHp - blow.damage);
  curHitType = blow.hitType;
  if (IsAlive()) {
    ChangeAnim(DefaultAnim(StateID::Hurt));
  } else {
    OnDead();
  }
}

void VehicleController::OnDead() {
  MissionCtrl* const mission = MissionCtrl::Current();
  if (mission) mission->RegisterBehaviorAbleDie(this);
  EngineNotifications::RaiseBehaviorAbleDie(this, curHitType);
  EventsManager::Instance().ThrowEvent(MissionEventType::目标死亡, nullptr, &Object());

  for (NpcController* const rider : Riders()) {
    if (IsParaglider()) {
      RemoveBehaviorAble(rider->Object());
      rider->OnDrop();
      continue;
    }
    NpcWounds::Blacken(*rider);
    if (IsCar() && rider->IsAlive() && mission && mission->CheckKillTarget(rider)) {
      ThrowOut(*this, *rider);
    } else {
      rider->Succumb(HitType::Vehicle, HumanBone::Spine);
    }
  }

  if (const Ref<ActionBase> action = std::exchange(curAction, nullptr)) action->Exit();
  audioSource->Stop();
  if (vehicleModelCtrl && IsParaglider()) {
    // The bullet that went through its pilot is yet to be seen coming.
    EngineNotifications::AfterKillShow(*this, [this] { Burst(); });
  } else if (vehicleModelCtrl) {
    OnUnControl();
  }
  curMoveSpeed = 0;
}

void VehicleController::Burst() {
  const SceneObject* const tank = vehicleModelCtrl->GetVitalPart();
  if (!tank) return;
  Play(kFireworks, nullptr, tank->Position());
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, tank->Position());
  vehicleModelCtrl->Object().SetActive(false);
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->CreatePanic(Object().Position(), panicRadius, panicLevel);
    // Those were the rockets in the parcel below its pilot.
    constexpr float kReach = 8;  // metres
    for (NpcEquip* const load : mission->Object().FindAllBelow<NpcEquip>()) {
      const bool isNear = Distance(load->Object().Position(), Object().Position()) < kReach;
      if (isNear && load->Object().Descendant("cords")) Destroy(load->Object());
    }
  }
}

void VehicleController::OnUnControl() {
  const Vec3 position = Object().Position();
  const SceneObject* const exit = vehicleModelCtrl->GetOffPoint(0);
  const Vec3 aside = exit ? Normalize(exit->Position() - position) : Vec3::Zero;
  unCtrlTimeLeft = kUnCtrlDuration;

  if (Animator* const animator = ModelAnimator()) animator->SetEnabled(false);
  vehicleModelCtrl->BecomeWreck();
  StartRoutine(BurnOut());
  rigidbody->mass = kMass;
  rigidbody->useGravity = true;
  rigidbody->isKinematic = false;
  rigidbody->velocity = Object().Forward() * curMoveSpeed + aside * kUnCtrlMoveSpeed;

  SetShadowVisable(false);
  DuckFrom(position);
  Play(kSkid, nullptr, position);
  fire = Play(FireOf(category), &Object(), Vec3::Zero);
  firesInWindows = BurnInWindows(vehicleModelCtrl->Object());
  StartRoutine(LeaveSootWhereItLies());
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, position);
}

// In slow motion one sees its paint blacken while the fireball grows. What is torn off is burnt from the first, and
// would stick out of a hull that is still whole.
Routine VehicleController::BurnOut() {
  for (float waited = 0; waited < kSecondsUntilBurnt; waited += Time().Delta()) {
    if (vehicleModelCtrl) vehicleModelCtrl->Blacken(waited / kSecondsUntilBurnt);
    co_await Wait::NextFrame();
  }
  if (!vehicleModelCtrl) co_return;
  const SceneObject& model = vehicleModelCtrl->Object();
  ThrowPieces(model, Object().Position(), kTornOff);
  if (IsCar()) ThrowCarParts(model, rigidbody->velocity);
  vehicleModelCtrl->BurnOut();
  if (!IsCar()) co_return;
  constexpr float kSecondsOfRoll = 0.9f;
  constexpr float kUpright = 0.8f;
  co_await Wait::Seconds(kSecondsOfRoll);
  if (vehicleModelCtrl && Object().Up().y > kUpright) GoDownWithoutWheels(vehicleModelCtrl->Object());
}

// A car may roll on for a while. Beside it, its soot would be taken for the shadow of a wreck in the air.
Routine VehicleController::LeaveSootWhereItLies() {
  constexpr float kSecondsAtLeast = 1.6f;
  constexpr float kLongest = 5;
  constexpr float kStill = 0.4f;  // metres a second
  float waited = 0;
  while (waited < kSecondsAtLeast || (waited < kLongest && Length(rigidbody->velocity) > kStill)) {
    co_await Wait::NextFrame();
    waited += Time().Delta();
  }
  LeaveSoot(Object().Position(), kSootOfWreck);
}

void VehicleController::OnStep() {
  // Flames rise from whichever side is up, and from the fuel that floats where it went under.
  if (fire) {
    const Vec3 place = Object().ToWorld(FireOf(category).offset) + kFireAboveMiddle;
    fire->Object().SetPose(Water::SurfaceOver(place), Quat());
  }
  // Those in its windows would hang under its roof, and end along the waterline.
  std::erase_if(firesInWindows, [](const Ref<EffectController>& flames) {
    const bool isOut = flames && Water::Covers(flames->Object().Position() - Vec3::Up * Water::kWaves);
    if (isOut) flames->Hide();
    return isOut;
  });
  if (!IsAlive() && category == VehicleCategory::直升机) {
    FallIntoWater();
    SinkForGood(*rigidbody);
  }
  if (!IsAlive() && category == VehicleCategory::船) SinkSlowly(*rigidbody);
  if (unCtrlTimeLeft <= 0) return;
  unCtrlTimeLeft -= Time().Delta();

  if (IsCar() || category == VehicleCategory::火车) {
    rigidbody->AddRelativeTorque(Vec3::Forward * kUnCtrlTorque);
  } else if (category == VehicleCategory::直升机) {
    rigidbody->AddRelativeTorque(-Vec3::Up * kSpinTorque);
  }
}

// Its skids, its nose or its tail are in it first, and may strike what lies just below.
void VehicleController::FallIntoWater() {
  constexpr Vec3 kReach{1.2f, 2.5f, 3.2f};  // metres to its sides, and from its middle to skids and nose
  const SceneObject& hull = Object();
  const Vec3 down = Vec3{hull.Right().y * kReach.x, hull.Up().y * kReach.y, hull.Forward().y * kReach.z} * -1;
  const Vec3 way = Normalize(down);
  const Vec3 keel = hull.Position() + hull.Right() * (way.x * kReach.x) + hull.Up() * (way.y * kReach.y) +
                    hull.Forward() * (way.z * kReach.z);
  if (!Water::Covers(keel)) return;
  constexpr float kSecondsToStop = 0.3f;
  if (!std::exchange(isCrash, true)) {
    Play(kSplash, nullptr, Water::SurfaceOver(keel + Flat(rigidbody->velocity) * kSecondsToStop));
  }
  // Water holds it, or it would sink a few metres beside its splash.
  constexpr float kDrag = 10;  // a second
  if (rigidbody->isKinematic) return;
  rigidbody->velocity -= Flat(rigidbody->velocity) * std::min(kDrag * Time().Delta(), 1.0f);
}

void VehicleController::OnSolidContact(Collider& other) {
  const std::string& tag = other.Object().tag;
  if (category != VehicleCategory::直升机 || IsAlive() || (tag != Tag_Ground && tag != Tag_Building)) return;
  FallIntoWater();
  if (!std::exchange(isCrash, true)) Play(kCrash, &Object(), Vec3::Zero);
}
