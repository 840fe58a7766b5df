/*
 * Drives the player's car through fixed steps and per-frame work. OnStep hands the car to
 * StepOnRoad or StepInAir according to State; both let steering and the running mode shape Speed,
 * then place the body from it. OnFrame does what need not keep step with physics: the driver's
 * pose, engine pitch, hurt flash and energy. Damage enters through OnHurt, which may end in Die,
 * and OnRevival undoes that. Init must run before the car starts, since it gives the steps their
 * speeds, road height and attach slots.
 */
#include "game/modes/racing/car/RacingCarCtrl.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/core/AudioManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/RacingCarEnergyed.h"
#include "game/core/notifications/RacingCarHpChanged.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/Fittings.h"
#include "game/modes/racing/crew/RacingPlayerCtrl.h"
#include "game/modes/racing/crew/RacingTeammateCtrl.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"

namespace {

constexpr float kStep = Clock::kStepLength;
// Wider than the road's 10, so a leap may carry the car past the rails; the clamp in StepOnRoad
// brings it back after landing.
constexpr float kAirHalfWidth = 12;
constexpr float kJumpUnit = 5;
constexpr float kRoadPlay = 0.05f;  // by which the car may leave the road's height
constexpr float kShadowHeight = 0.05f;
constexpr float kBurstMass = 100'000;
constexpr float kBurstFadeIn = 1.5f;
constexpr float kBurstFadeOut = 0.8f;
constexpr float kRollOutFade = 0.4f;  // until the result opens
constexpr float kIdlePitch = 0.52f;
constexpr float kPitchPerSpeed = 0.008f;
constexpr float kRevsOfStart = 75;
constexpr float kWreckSpeedShare = 0.4f;
constexpr float kSecondsOfAScratch = 0.4f;
constexpr float kScratch = 3;  // hit points
constexpr Color kHurtColor{0.5f, 0.06f, 0.03f};

// The time of the last key, or 0 for an empty curve. A jump with an empty height curve is
// therefore over in its first step in the air.
float EndOf(const Curve& curve) { return curve.Keys().empty() ? 0 : curve.Keys().back().time; }

}  // namespace

void RacingCarCtrl::OnCreate() {
  m_Rigidbody = &Object().FindOrAdd<Rigidbody>();
  // Two sources, so that the burst can sound and fade over the running engine without cutting it
  // off.
  audioSourceNormal = &Object().Add<AudioSource>();
  audioSourceBurst = &Object().Add<AudioSource>();
  EngineNotifications::MissionStateChanged.Add(this, &RacingCarCtrl::MissionStateChangedCallback);
}

void RacingCarCtrl::Init(const RacingCarEntity& row) {
  carEntity = &row;
  // The y of this is the road's height, to which StepOnRoad returns the car.
  originPos = {0, 0, Object().Position().z};
  Object().SetPosition(originPos);
  attachZombiesPool.assign(AttachPoints.size(), nullptr);
  State = CarState::Waiting;
  m_Rigidbody->useGravity = true;
  // No axis is free, so contacts cannot turn the car while it drives; its angles come from the
  // steps. Die frees all three.
  m_Rigidbody->turnsAbout = Vec3::Zero;
  // Read before any burst, because ChangeRunningMode swaps the mass and needs this one to put
  // back.
  massDefault = m_Rigidbody->mass;

  const RacingCarMgr::Stats stats = RacingCarMgr::Instance().GetStats(row.id);
  maxHp = curHp = stats.hp;
  BurstDuration = stats.nitrogen;
  MaxSpeed = stats.froce;
  HorizontalSpeed = stats.oil;

  // Neither set of effects: the second belongs to the end of a burst, and there has been none yet.
  ShowBurstFire(false, false);
  SeatCrew();
  if (SceneObject* const body = Object().Child("body")) Fittings::Mount(*body, row.id);
  GameObjectUtil::SetLayer(Object(), Layer_Player);
}

// Each figure needs its container; without one that seat stays empty. The driver's renderer joins
// `meshs`, so he flashes with the car, and an endless race has no teammate.
void RacingCarCtrl::SeatCrew() {
  const auto seat = [](const char* figure, const Ref<SceneObject>& container) {
    return container ? CloneTemplate(figure, container.Get()) : nullptr;
  };
  if (SceneObject* const driver = seat("Prefabs/Player/Skin/Player_Racing", playerContainer)) {
    playerCtrl = &driver->FindOrAdd<RacingPlayerCtrl>();
    playerCtrl->Init();
    meshs.emplace_back(driver->Find<Renderer>());
  }
  if (RacingCtrl::Instance->infinite) return;
  if (SceneObject* const teammate = seat("Prefabs/Player/Skin/Teammate_Racing", teammateContainer)) {
    teammate->FindOrAdd<RacingTeammateCtrl>().carCtrl = this;
  }
}

void RacingCarCtrl::PoseDriver() const {
  using enum RacingPlayerCtrl::State;
  if (!playerCtrl) return;
  if (steering.input == Dir::Forward) return playerCtrl->ChangeState(IsBursting() ? DriveBurst : DriveNormal);
  playerCtrl->ChangeState(steering.input == Dir::Left ? TrunLeft : TurnRight);
}

void RacingCarCtrl::ChangeState(CarState state) {
  // Asking for the present state does nothing, so a second ramp in mid-air leaves the layer as it
  // is. Die sets State directly and does not pass through here.
  if (std::exchange(State, state) == state) return;
  if (state == CarState::Jumping) GameObjectUtil::SetLayer(Object(), Layer_PlayerJump);
  if (state != CarState::Running) return;
  GameObjectUtil::SetLayer(Object(), Layer_Player);
  // A jump may end behind the finish, where the engine dies away.
  if (!RacingCtrl::Instance->isTriggerEnd && !audioSourceNormal->IsPlaying()) {
    AudioManager::Instance().PlaySound(*audioSourceNormal, GameSound::CarNormal, /*loop=*/true);
  }
}

// Runs for each change of the mission. A pause holds both sounds and the return from it resumes
// them, a win fades them out, and other states apart from Sniping stop them at once. Entering
// Sniping from anything but a pause leaves them alone, as ChangeState starts the engine.
void RacingCarCtrl::MissionStateChangedCallback(MissionState oldState, MissionState state) {
  using enum MissionState;
  if (state != Sniping) StopTurning();
  for (const Ref<AudioSource>& source : {audioSourceNormal, audioSourceBurst}) {
    if (state == Paused) {
      source->Pause();
    } else if (state == Sniping && oldState == Paused) {
      source->Resume();
    } else if (state == Pass) {
      AudioManager::Instance().StopSound(*source, /*fadeOut=*/true, kRollOutFade);
      ShakeDownZombies();
    } else if (state != Sniping) {
      source->Stop();
    }
  }
}

void RacingCarCtrl::OnStep() {
  const MissionState mission = RacingCtrl::CurrentState();
  // Pass counts too, so that the winner's car can roll out and spin after the finish.
  if (mission != MissionState::Sniping && mission != MissionState::Pass) return;
  if (State == CarState::Running) {
    StepOnRoad();
  } else if (State == CarState::Jumping) {
    StepInAir();
  }

  if (!CarShadow) return;
  // In the air it tells how high the car is.
  CarShadow->SetActive(IsDriving());
  CarShadow->SetPosition(Flat(Object().Position()) + Vec3::Up * kShadowHeight);
  CarShadow->SetRotation(Quat::Euler({0, Object().LocalAngles().y, 0}));
}

// Order matters here. StepSteering sets Speed.x afresh, so the slide of the bends is added after
// it, and StepSpin comes later still because it replaces both Speed.x and the angles.
void RacingCarCtrl::StepOnRoad() {
  m_Rigidbody->useGravity = true;
  StepSteering();
  if (RacingCtrl::IsSniping()) Speed.x += RacingCtrl::Instance->journey.SlideAt(Object().Position().z) * Speed.z;
  if (RacingCtrl::Instance->isTriggerEnd) {
    StepSpin();
  } else if (IsBursting()) {
    keepBurst ? StepBurst() : StepAfterBurst();
  } else if (Speed.z >= MaxSpeed || steering.input == Dir::Forward || Speed.z < MinSpeed) {
    Speed.z = std::min(Speed.z + Acceleration * kStep, MaxSpeed);
  }

  Vec3 position = Object().Position() + Speed * kStep;
  position.x = Clamp(position.x, -kRoadHalfWidth, kRoadHalfWidth);
  // Downwards too: it coasts on long after the road has ended.
  if (std::abs(position.y - originPos.y) > kRoadPlay) {
    position.y = originPos.y;
    m_Rigidbody->velocity.y = 0;
  }
  m_Rigidbody->MovePosition(position);
  StepAlongRail();
}

// With its handbrake on, away from the nearer rail, until it faces those who cheer. It slides to the middle of the
// road, where no post hides it.
void RacingCarCtrl::StepSpin() {
  constexpr float kBraking = 95;
  constexpr float kSeconds = 0.9f;
  constexpr float kDegrees = 205;
  constexpr float kStaysAside = 0.1f;  // share of its way from the middle, which tells the nearer rail
  // Eases the turn in and out: 0 at the start, 0.5 halfway, 1 at the end.
  const auto done = [this] { return spin * spin * (3 - 2 * spin); };
  // Taken before `spin` advances, as the next lines need the share on both sides of the step.
  const float asideBefore = Lerp(1, kStaysAside, done());
  spin = std::min(spin + kStep / kSeconds, 1.0f);
  // The speed that makes this step multiply x by the ratio of the two shares. A car that begins at
  // x = 8 thus ends near 0.8. It never reaches the middle, so the sign of x, and with it the
  // direction of the spin, holds to the end.
  Speed.x = Object().Position().x * (Lerp(1, kStaysAside, done()) / asideBefore - 1) / kStep;
  Speed.z = std::max(Speed.z - kBraking * kStep, 0.0f);
  const float turned = Lerp(0, kDegrees, done());
  Object().SetLocalAngles({0, Object().Position().x > 0 ? -turned : turned, 0});
}

// Who lets the bends carry him pays for it.
void RacingCarCtrl::StepAlongRail() {
  // Any step without contact sets the timer back, so only 0.4 seconds of unbroken scraping cost
  // the 3 hit points. Held there, the car pays again after each such span.
  railTimer = ScrapesRail() && RacingCtrl::IsSniping() ? railTimer + kStep : 0;
  if (railTimer < kSecondsOfAScratch) return;
  railTimer = 0;
  Shake(CameraRacing::ShakeLevel::LEVEL_1);
  OnHurt(kScratch, HurtType::Rail);
}

// Being at the edge is not enough: the car must also press outwards. At x = -10 a sideways speed
// of -4 gives 4 and scrapes, while +4 gives -4 and does not.
bool RacingCarCtrl::ScrapesRail() const {
  constexpr float kTouch = 0.05f;
  constexpr float kLeastPush = 1;  // metres a second
  const float x = Object().Position().x;
  return State == CarState::Running && std::abs(x) > kRoadHalfWidth - kTouch &&
         std::copysign(1.0f, x) * Speed.x > kLeastPush;
}

void RacingCarCtrl::StepInAir() {
  // In the air a spent burst ends at once, without the slowing down that StepAfterBurst does on
  // the road.
  if (IsBursting()) keepBurst ? StepBurst() : ChangeRunningMode(RunningMode::Normal);
  // The curve alone decides the height, so gravity and any leftover velocity must not add to it.
  m_Rigidbody->useGravity = false;
  m_Rigidbody->velocity = Vec3::Zero;

  if (jump.time < EndOf(jump.height)) {
    jump.time += kStep;
  } else {
    ChangeState(CarState::Running);
  }
  // The landing key may come before the curve's end, as when the car bounces. The flag lets Land
  // run once for each jump.
  if (jump.time > jump.landingTime && !std::exchange(jump.hasLanded, true)) Land();

  StopTurning();
  StepSteering();
  // After StepSteering, which sets the angles to a plain yaw. The pitch is thus laid on anew each
  // step and does not pile up; the other way round it would be wiped out.
  if (jump.time < EndOf(jump.rise)) Object().Turn(Quat::Euler({jump.rise.Evaluate(jump.time) * jump.angle, 0, 0}));
  if (Speed.z < MaxSpeed) Speed.z += Acceleration * kStep;

  const Vec3 position = Object().Position() + Speed * kStep;
  // A curve value of 1 is 5 units of height.
  const float height = jump.height.Evaluate(jump.time) * kJumpUnit;
  m_Rigidbody->MovePosition({Clamp(position.x, -kAirHalfWidth, kAirHalfWidth), height, position.z});
}

void RacingCarCtrl::TurningLeft() {
  if (State == CarState::Running) steering.input = Dir::Left;
}

void RacingCarCtrl::TurningRight() {
  if (State == CarState::Running) steering.input = Dir::Right;
}

void RacingCarCtrl::StepSteering() {
  steering.Step();
  // Kept for AdviceAfterLoss, which tells by it whether the player steered at all.
  if (steering.input != Dir::Forward) secondsSteered += kStep;
  if (steering.input != Dir::Forward && !IsBursting() && Speed.z > MinSpeed) {
    Speed.z = std::max(Speed.z - DecelerationRotate * kStep, MinSpeed);
  }
  // The curve turns the offset into a share that drives both the sideways speed and the yaw. With
  // the default curve, an offset of 1 gives the full HorizontalSpeed and 15 degrees.
  const float turn = RotateCuver.Evaluate(steering.offset);
  Speed.x = turn * HorizontalSpeed;
  Object().SetLocalAngles({0, turn * MaxRotateAngle, 0});
}

bool RacingCarCtrl::CheckBurstReady() const {
  // Comparing for equality is enough, because AddEnergy clamps the energy to maxEnergy.
  return RacingCtrl::IsSniping() && curHp > 0 && !IsBursting() && curEnergy == maxEnergy;
}

void RacingCarCtrl::ChangeRunningMode(RunningMode mode) {
  if (std::exchange(runningMode, mode) == mode) return;
  // So heavy a car is hardly pushed aside by what it hits in a burst.
  m_Rigidbody->mass = IsBursting() ? kBurstMass : massDefault;
  ShowBurstFire(IsBursting(), !IsBursting());
  // When a burst runs out, StepBurst has already turned the camera back, so only the sound is left
  // to fade.
  if (!IsBursting()) return AudioManager::Instance().StopSound(*audioSourceBurst, /*fadeOut=*/true, kBurstFadeOut);

  ShakeDownZombies();
  burstTimer = 0;
  keepBurst = true;
  if (CameraRacing::Instance) CameraRacing::Instance->ShowRunningMode(RunningMode::Burst);
  AudioManager::Instance().PlaySound(*audioSourceBurst, GameSound::CarBurst, /*loop=*/false, 1, /*fadeIn=*/true,
                                     kBurstFadeIn);
}

// Ties the energy to the time left: with 100 points and 3 seconds, 1.5 seconds leave 50. Energy
// gained from kills meanwhile is overwritten by the next step. A duration of 0 counts as spent
// before the division is reached.
void RacingCarCtrl::StepBurst() {
  Speed.z = std::min(Speed.z + AccelerationBurst * kStep, MaxSpeedBurst);
  burstTimer += kStep;
  const bool isSpent = burstTimer >= BurstDuration;
  const int left = isSpent ? 0 : ToInt(static_cast<float>(maxEnergy) * (1 - burstTimer / BurstDuration));
  if (left != curEnergy) AddEnergy(left - curEnergy);
  if (!isSpent) return;
  keepBurst = false;
  if (CameraRacing::Instance) CameraRacing::Instance->ShowRunningMode(RunningMode::Normal);
}

// The mode stays Burst until the car is back at MaxSpeed, so it takes no damage while slowing:
// from 90 to 60 that is 0.3 seconds. The max returns MaxSpeed itself, which makes the equality
// test reliable.
void RacingCarCtrl::StepAfterBurst() {
  Speed.z = std::max(Speed.z - DecelerationBurst * kStep, MaxSpeed);
  if (Speed.z == MaxSpeed) ChangeRunningMode(RunningMode::Normal);
}

void RacingCarCtrl::ShowBurstFire(bool show, bool hide) const {
  for (const Ref<SceneObject>& effect : BurstFireShowParticals) effect->SetActive(show);
  for (const Ref<SceneObject>& effect : BurstFireHideParticals) effect->SetActive(hide);
}

void RacingCarCtrl::AddEnergy(int amount) {
  curEnergy = Clamp(curEnergy + amount, 0, maxEnergy);
  EngineNotifications::RaiseRacingCarEnergyShow(curEnergy);
}

void RacingCarCtrl::IncreaseMaxSpeed(float value, float speedLimit) {
  // MaxSpeedBurst is the last bound, whatever limit the caller gives: 58 raised by 5 with a limit
  // of 60 makes 60.
  MaxSpeed = std::min({MaxSpeed + value, speedLimit, MaxSpeedBurst});
}

void RacingCarCtrl::OnFrame() {
  PoseDriver();
  // Its wheels spin at first, and the engine with them.
  const float revs = std::max(0.0f, kRevsOfStart - Speed.z / 2);
  audioSourceNormal->pitch = kIdlePitch + (Speed.z + (IsDriving() ? revs : 0)) * kPitchPerSpeed;
  if (inHurtState) Flash();
  if (!RacingCtrl::IsSniping()) return;
  RecoverEnergy();
  RacingCtrl::Instance->maxDis = std::max(RacingCtrl::Instance->maxDis, ToInt(Object().Position().z));
}

void RacingCarCtrl::RecoverEnergy() {
  if (IsBursting() || curEnergy >= maxEnergy) return;
  energyTimer += Time().Delta();
  if (energyTimer < energyRecoveryInterval) return;
  energyTimer = 0;
  AddEnergy(1);
}

// Once: what lasts are the dents.
void RacingCarCtrl::Flash() {
  hurtTimer += Time().Delta();
  // This guard lasts for hurtDuration, while the glow below shows only for the much shorter
  // hurtEffectInterval.
  inHurtState = hurtTimer < hurtDuration;
  ShowHurt(hurtTimer < hurtEffectInterval && RacingCtrl::IsSniping() && Time().Scale() > 0);
}

void RacingCarCtrl::ShowHurt(bool hurt) {
  for (const Ref<Renderer>& mesh : meshs) {
    if (!mesh) continue;
    for (const std::shared_ptr<Material>& material : mesh->Materials()) {
      material->SetColor("_AddColor", kHurtColor);
      material->SetFloat("_AddValue", hurt ? 1 : 0);
    }
  }
}

void RacingCarCtrl::OnHurt(float hurt, HurtType type) {
  if (State == CarState::Dead) return;
  if (type == HurtType::Obstacle && hurt > 0) {
    // A second harmful obstacle within hurtDuration ends here and costs nothing. Rail and zombie
    // damage do not pass this test and still count.
    if (std::exchange(inHurtState, true)) return;
    hurtTimer = 0;
  }
  if (IsBursting()) return;
  curHp -= hurt;
  // Before Die, whose advice is chosen from these sums and must include the last blow.
  damage[type] += hurt;
  if (curHp <= 0) Die();
  EngineNotifications::RaiseRacingCarHpShow(ToInt(curHp), false);
}

std::string RacingCarCtrl::AdviceAfterLoss() const {
  constexpr float kHardlySteered = 2;
  if (secondsSteered < kHardlySteered) return "racing_advice_steer";
  // The greatest sum wins, and on a tie the type that HurtType lists first. With no damage
  // recorded the obstacle's text is used.
  const auto worst = std::ranges::max_element(damage, {}, [](const auto& each) { return each.second; });
  switch (worst == damage.end() ? HurtType::Obstacle : worst->first) {
    case HurtType::Rail: return "racing_advice_rail";
    case HurtType::Zombie: return "Racing_02_01_tip";
    case HurtType::Obstacle: break;
  }
  return "Racing_01_03_tip";
}

void RacingCarCtrl::Die() {
  State = CarState::Dead;
  // Set before the mission fails, so that whoever answers to Fail finds it ready.
  RacingMgr::Instance().advice = AdviceAfterLoss();
  if (CarShadow) CarShadow->SetActive(false);
  // From here the simulation moves the car, since OnStep no longer does: gravity on, all axes
  // free, and a share of the last speed, such as 24 of 60.
  m_Rigidbody->useGravity = true;
  m_Rigidbody->turnsAbout = Vec3::One;
  m_Rigidbody->velocity = Speed * kWreckSpeedShare;
  ShakeDownZombies();
  if (CameraRacing::Instance) CameraRacing::Instance->ShowWreck();
  RacingCtrl::Instance->SetCurMissionState(MissionState::Fail);
}

void RacingCarCtrl::OnRevival() {
  curHp = RacingCarMgr::Instance().GetMaxHp(carEntity->id);
  // Takes back what Die gave the simulation; with the axes still free, the first contact could tip
  // the car over.
  Speed = m_Rigidbody->velocity = m_Rigidbody->angularVelocity = m_Rigidbody->turnsAbout = Vec3::Zero;
  Object().SetLocalPose({5, 0.5f, Object().Position().z}, {});
  if (CameraRacing::Instance) CameraRacing::Instance->ShowRunningMode(runningMode);
  // Leaves Dead through ChangeState, which also restores the layer and starts the engine sound
  // that Fail had stopped.
  EngineStart();
}

void RacingCarCtrl::Shake(CameraRacing::ShakeLevel level) {
  if (CameraRacing::Instance) CameraRacing::Instance->ShakeRotation(level);
}
