/*
 * Sets a vehicle up from its table row and keeps its look, speed and sound in step. The row comes
 * first, because the model and the engine's clip are both named by it. After that, animation ids
 * act as commands: the family of an id sets the current speed, moves the animator and starts or
 * stops the engine. On a vehicle that leans, each late frame compares its place with the last one
 * and tips the model to match. Replacing the model discards the outline and the driver's place
 * with it, so both are set up again afterwards.
 */
#include "game/npc/vehicles/VehicleController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/EventsManager.h"
#include "game/core/GameManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/VehicleEntity.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/AnimId.h"
#include "game/npc/Steering.h"
#include "game/npc/actions/ActionBase.h"
#include "game/npc/vehicles/VehicleModelController.h"

namespace {

constexpr float kHpOfParaglider = 0.1f;
constexpr std::string_view kLift = "150";  // stands across the way that it travels
constexpr float kYawOfLift = 90;
constexpr const char* kInsideACar = "Audios/world/car_inside";
// The idles of a helicopter.
constexpr int kHovering = 1;
constexpr int kParked = 2;

// As a person's, but a vehicle has one gait, and flinches.
void Animate(Animator& animator, const AnimId& id) {
  id.PlayOn(animator);
  if (id.family == StateID::Run) animator.SetInteger(ConstsHelper::WalkAction, id.variant);
  if (id.family != StateID::Hurt) return;
  animator.SetInteger(ConstsHelper::HurtAction, id.variant);
  // The variant is set before the trigger, so the right flinch is chosen when it fires.
  animator.SetTrigger("OnHurt");
}

}  // namespace

void VehicleController::OnStart() {
  entity = ConfigManager::Instance().GetVehicleEntity(entityId);
  if (!entity) return Log::Error("{0} has no model: the table Vehicle has no row \"{1}\"", Name(), entityId);
  category = static_cast<VehicleCategory>(entity->category);
  // This overrides the value set in the scene, so a blow of 0.1 is already enough.
  if (IsParaglider()) maxHp = kHpOfParaglider;
  curHp = maxHp;

  rigidbody = &Object().FindOrAdd<Rigidbody>();
  rigidbody->isKinematic = true;
  audioSource = &Object().Add<AudioSource>();
  audioSource->spatial = audioSource->loop = true;
  // The model has to be there before anyone boards, because the driver's place is a point on it.
  UpdateModel();
  placeBefore = Object().Position();
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RegisterVehicle(this);
  BoardThoseAboard();

  After(Wait::NextFrame(), [this] { ChangeAnim(defaultAnimId); });
  EventsManager::Instance().NotifEvent.Add(this, &VehicleController::HandleNotifEvent);
  EngineNotifications::MissionStateChanged.Add(this, &VehicleController::MissionStateChangedCallback);
}

// ---- The model

void VehicleController::UpdateModel() {
  if (vehicleModelCtrl) Destroy(vehicleModelCtrl->Object());
  // The shadow has been moved out of the model, so it doesn't go with the old one.
  Destroy(shadow);
  const SceneObject* const original = LoadTemplate("Prefabs/VehicleModel/" + entity->model);
  if (!original) return;

  const Vec3 angles{0, entity->id == kLift ? kYawOfLift : 0, 0};
  SceneObject& model = GameObjectUtil::Clone(*original, &Object(), Vec3::Zero, Vec3::One, angles);
  vehicleModelCtrl = &model.FindOrAdd<VehicleModelController>();
  vehicleModelCtrl->Init(*this);

  shadow = model.Child("VehicleShadow");
  if (category == VehicleCategory::直升机) {
    // Destroyed before the outline is set up below, like the shadow that is moved away.
    Destroy(shadow);  // it would hang in the air below it
  } else if (shadow) {
    shadow->SetParent(&Object());  // or it would be outlined too
  }
  hlCtrl = &HighlightingMgr::InitHighlightingCtrl(model);
}

void VehicleController::ChangeModelRandom() {
  if (!modelRandom || !entity) return;
  std::vector<const VehicleEntity*> variants = ConfigManager::Instance().GetVehicleEntities(category);
  // The current row may be among those left and be drawn again, in which case nothing is rebuilt.
  // With none left, the vehicle also stays as it is.
  std::erase_if(variants, [](const VehicleEntity* row) { return !row->random; });
  const VehicleEntity* const drawn = variants.empty() ? entity : variants[Random().Index(variants.size())];
  if (drawn == entity) return;

  entity = drawn;
  UpdateModel();
  // The driver sits at a point of the old model, and the new one may have it elsewhere. The
  // outline controller is new as well, and shows nothing of the old one's state.
  SeatDriver();
  HandleGpsEffect();
}

void VehicleController::LeanOnSlope() {
  constexpr float kSpeed = 14;  // how eagerly, per second
  constexpr float kLeastStep = 0.002f;
  const float dt = Time().Delta();
  // Leaving before the exchange keeps the old place, so movement during a frame of no length
  // counts in the next one.
  if (dt <= 0) return;
  const Vec3 way = Object().Position() - std::exchange(placeBefore, Object().Position());
  const float metres = Length(Flat(way));
  // Below two millimetres of level movement the angle would be mere noise, or a division by zero,
  // so the last slope is kept.
  if (metres >= kLeastStep) {
    // Downhill is positive: half a metre down over one metre forward gives about 26.6 degrees.
    const float wanted = Degrees(std::atan(-way.y / metres));
    slope = Lerp(slope, wanted, CatchUpShare(kSpeed, dt));
  }
  Jolt(metres, dt);
  // It tips over its front castors.
  constexpr float kToCastors = 0.7f;
  const Vec3 castors = Quat::Euler(slope, 0, 0) * Vec3::Forward * kToCastors;
  const Quat tipped = Quat::Euler(slope + tilt, 0, 0);
  // Moving the model's origin back from the castors keeps that point still while the tail leaps.
  // Without a tilt the two terms cancel out, and the model sits at zero.
  vehicleModelCtrl->Object().SetLocalPosition(castors - tipped * Vec3::Forward * kToCastors);
  vehicleModelCtrl->Object().SetLocalRotation(tipped);
}

// Its tail leaps at every few steps, and most when it is stopped.
void VehicleController::Jolt(float metres, float seconds) {
  constexpr float kSteep = 10;  // degrees
  constexpr float kWayToJolt = 1.2f;
  constexpr float kLeap = 75;  // degrees a second
  constexpr float kLeapAtStop = 170;
  constexpr float kFall = 330;  // likewise, each second
  constexpr float kRebound = 0.3f;
  // The exchange must run every frame; it is true only in the frame in which the speed drops to
  // zero.
  const bool isStopped = std::exchange(speedBefore, curMoveSpeed) > 0 && curMoveSpeed <= 0;
  // Only the way on steep ground counts. The count starts at zero, so the first steep movement
  // jolts at once, and later ones follow every 1.2 metres.
  wayToJolt -= slope > kSteep ? metres : 0;
  if (slope > kSteep && isStopped) {
    tiltSpeed = kLeapAtStop;
  } else if (wayToJolt < 0) {
    wayToJolt = kWayToJolt;
    tiltSpeed = kLeap;
  }
  // The tail is thrown up and pulled back like a ball. A leap of 75 degrees a second peaks near 75
  // * 75 / (2 * 330), or 8.5 degrees; the one at a stop, near 44.
  tiltSpeed -= kFall * seconds;
  tilt += tiltSpeed * seconds;
  if (tilt >= 0) return;
  tilt = 0;
  // It lands and bounces with 30 percent of its speed: -75 becomes 22.5.
  tiltSpeed *= -kRebound;
}

// ---- Driving

Animator* VehicleController::ModelAnimator() const {
  return vehicleModelCtrl ? vehicleModelCtrl->Object().Find<Animator>() : nullptr;
}

void VehicleController::ChangeAnim(const std::string& animId) {
  // An empty id is what DefaultAnim gives for families that a vehicle lacks. The dead keep their
  // speed and animation.
  if (animId.empty() || !IsAlive()) return;
  const AnimId id(animId);
  const bool drives = id.family == StateID::Walk || id.family == StateID::Run;
  // Any other family stops the vehicle, a flinch included. The speed is set even when there is no
  // animator to show it.
  curMoveSpeed = drives || id.family == StateID::Climb || id.family == StateID::Drop ? moveSpeed : 0;
  if (Animator* const animator = ModelAnimator()) Animate(*animator, id);
  if (!audioSource) return;

  const bool idles = id.family == StateID::Idle;
  const bool isHelicopter = category == VehicleCategory::直升机;
  // A hovering helicopter idles with its engine on, and a parked one with it off; any other
  // vehicle falls silent when it idles. Climbing, dropping and flinching leave the sound as it
  // was.
  if (drives || (idles && isHelicopter && id.variant == kHovering)) PlayAudio();
  if (idles && (!isHelicopter || id.variant == kParked)) audioSource->Stop();
}

std::string VehicleController::DefaultAnim(StateID state) const {
  switch (state) {
    case StateID::Idle: return "101";
    case StateID::Walk:
    case StateID::Run: return "201";
    case StateID::Hurt: return "401";
    default: return {};
  }
}

bool VehicleController::ReachTarget(Nearness nearness, Vec3 target) const {
  return Steering::IsWithin(Object(), target, nearness, keepDistance);
}

bool VehicleController::ReachTarget(Vec3 target) const {
  return GameObjectUtil::ReachTarget(Object().Position(), target, keepDistance);
}

void VehicleController::LookAtTarget(Turning turning, Vec3 target) {
  Steering::Face(Object(), target, turning, rotateSpeed);
}

void VehicleController::SetShadowVisable(bool visible) {
  // A helicopter has no shadow, nor does a model that came without one.
  if (shadow) shadow->SetActive(visible);
}

void VehicleController::SetCurAction(ActionBase* action) { curAction = action; }

void VehicleController::MissionStateChangedCallback(MissionState oldState, MissionState state) {
  const bool playBegins = state == MissionState::Sniping && oldState == MissionState::Briefing;
  // Outlines that were worked out during the briefing are brought up to date as play starts.
  if (playBegins) HandleGpsEffect();
  // Vehicles drive on past the verdict, and are heard as long.
  using enum MissionState;
  if (state == Sniping) {
    audioSource->Resume();
  } else if (state == Paused || state == Briefing || state == CG || state == None) {
    audioSource->Pause();
  }
}

// ---- The engine's sound

void VehicleController::PlayAudio() {
  if (!AudioManager::Instance().Sound() || entity->audio.empty()) return;
  // A car that carries the player sounds as it does from inside.
  const auto clip = Resources().Load<AudioClip>(IsCar() && CheckPlayer() ? kInsideACar : "Audios/" + entity->audio);
  // Without this test, each new moving animation would start the same clip over.
  if (!clip || (clip == audioSource->clip && audioSource->IsPlaying())) return;
  audioSource->clip = clip;
  const Vec3 place = Object().Position();
  // The start depends on the place: at x = -12 and z = 30 it is 42.
  audioSource->Play(std::abs(place.x) + std::abs(place.z));  // no two engines run in step
}

bool VehicleController::IsPlace() const {
  constexpr float kLongestThing = 7;  // metres
  // A single part has to be that long, since parts aren't added up, and height doesn't count.
  return std::ranges::any_of(Object().FindAllBelow<MeshRenderer>(), [](const MeshRenderer* part) {
    const Vec3 size = part->WorldBounds().Size();
    return std::max(size.x, size.z) > kLongestThing;
  });
}

void VehicleController::OnLateFrame() {
  if (leansOnSlopes && vehicleModelCtrl) LeanOnSlope();
  if (!audioSource || !audioSource->IsPlaying()) return;
  const AudioManager& audio = AudioManager::Instance();
  // With sound switched off, a clip that is already playing goes on at zero volume.
  const float setting = audio.Sound() ? GameManager::Instance().SoundValue() : 0;
  audioSource->volume = audio.GetVolumeRatio(Object().Position()) * setting;
}
