// The part of RacingCarCtrl that meets what is on the road: zombies, ramps, obstacles and the finish.

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/tween/Tweener.h"
#include "game/core/AudioManager.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/RacingObstaclePass.h"
#include "game/modes/racing/road/RacingObstacleSpringboard.h"
#include "game/modes/racing/zombies/ZombieContact.h"

namespace {

using enum CameraRacing::ShakeLevel;

// The lower factor in a burst evens out its higher speed: 6 * 60 and 4 * 90 both give 360.
constexpr float kHitForceNormal = 6;  // for each metre a second
constexpr float kHitForceBurst = 4;
constexpr float kMostHitForce = 1000;
constexpr float kRunOverVolume = 0.45f;

constexpr float kKnockBack = 5;  // newton seconds for each point of `HitPower`
constexpr Vec3 kThrownOff{4, 0.5f, 15};
constexpr float kThrownOffSeconds = 1;

// Returns the counter itself, so that the caller can raise it. A type without a counter of its own
// goes to the normal zombies.
int& KillsOf(RacingZombiesType type, RacingCtrl& race) {
  switch (type) {
    case RacingZombiesType::Chase: return race.killZombiesChase;
    case RacingZombiesType::Bomb: return race.killZombiesBomb;
    case RacingZombiesType::Strong: return race.killZombiesStrong;
    case RacingZombiesType::Normal: break;
  }
  return race.killZombiesNormal;
}

template <class Obstacle>
Obstacle* ObstacleOf(const Collider& collider) {
  // The tag is tested first, so an object without it yields null even if it has the component.
  return collider.Object().tag == Tag_Obstacle ? collider.Object().Find<Obstacle>() : nullptr;
}

}  // namespace

void RacingCarCtrl::OnTriggerContact(Collider& other) {
  // A waiting or wrecked car sets nothing off, but one in the air still does.
  if (!IsDriving()) return;
  RacingCtrl& race = *RacingCtrl::Instance;
  if (RacingZombieCtrl* const zombie = ZombieContact::OwnerOf(other)) {
    // An immune zombie is not shown to IsFirst at all, so the pool takes no note of it.
    if (!zombie->immuneCarHit && ZombieContact::IsFirst(hitedZombiesPool, *zombie)) RunOver(*zombie);
  } else if (const auto* const springboard = ObstacleOf<RacingObstacleSpringboard>(other)) {
    TakeOff(*springboard);
  } else if (ObstacleOf<RacingObstaclePass>(other) && !race.infinite && !race.isTriggerEnd) {
    race.SetComplete();
  }
}

void RacingCarCtrl::RunOver(RacingZombieCtrl& zombie) {
  const float force = std::min((IsBursting() ? kHitForceBurst : kHitForceNormal) * Speed.z, kMostHitForce);
  ZombieContact::Kill(zombie, HumanBone::Head, Object().Position(), force, HitType::Vehicle);

  ++KillsOf(zombie.type, *RacingCtrl::Instance);
  // At the default 5 points, 20 kills fill an empty store of 100.
  AddEnergy(energyKillZombie);
  Shake(LEVEL_1);
  AudioManager::Instance().PlaySound(zombie.GetHitedSoundIndex(), /*loop=*/false, kRunOverVolume);
}

void RacingCarCtrl::TakeOff(const RacingObstacleSpringboard& springboard) {
  AudioManager::Instance().PlaySound(GameSound::TiaoTai);
  ChangeState(CarState::Jumping);
  const std::vector<Curve::Key>& keys = springboard.JumpCuver.Keys();
  const auto landing = static_cast<size_t>(springboard.LandingIndex);
  // A fresh Jump also sets `time` and `hasLanded` back, so a ramp met in mid-air starts its own
  // curve from the beginning. A LandingIndex beyond the keys gives infinity: Land is then not
  // called, and the jump simply ends with its curve.
  jump = {.height = springboard.JumpCuver,
          .rise = springboard.RiseCuver,
          .angle = springboard.JumpAngle,
          .landingTime = landing < keys.size() ? keys[landing].time : kInfinity};
  // At least the burst's speed, though the running mode stays as it was. Without a burst,
  // StepOnRoad cuts it back to MaxSpeed after landing.
  Speed.z = std::max(Speed.z, MaxSpeedBurst);
  constexpr float kHigh = 0.5f;  // a speed strip leaves the car on the road
  // The keys are in jump units, so 0.5 means 2.5 units above the ground.
  if (std::ranges::any_of(keys, [](const Curve::Key& key) { return key.value > kHigh; })) StartRoutine(HangInAir());
}

// Time holds its breath where a jump is highest.
Routine RacingCarCtrl::HangInAir() {
  constexpr float kRise = 0.26f;
  constexpr float kSeconds = 0.29f;  // as the race counts them
  constexpr float kSlowness = 0.38f;
  co_await Wait::Seconds(kRise);
  Time().Slow(*this, kSlowness);
  co_await Wait::Seconds(kSeconds);
  Time().Release(*this);
}

void RacingCarCtrl::Land() {
  AudioManager::Instance().PlaySound(GameSound::CarLand);
  if (CameraRacing::Instance) CameraRacing::Instance->Land();
  ShakeDownZombies();
}

void RacingCarCtrl::OnSolidContact(Collider& other) {
  // Only on the road: a leaping car passes obstacles without a crash, and a wreck does not crash
  // again.
  RacingObstacleCtrl* const obstacle = State == CarState::Running ? ObstacleOf<RacingObstacleCtrl>(other) : nullptr;
  if (!obstacle) return;
  if (!IsBursting()) Crash(*obstacle);
  // Told in a burst too, when the car itself takes no harm.
  obstacle->CollideWithCar();
}

void RacingCarCtrl::Crash(const RacingObstacleCtrl& obstacle) {
  // Before OnHurt, because Die takes the wreck's velocity from Speed. At 60, a SlowDownValue of 20
  // leaves 40, and a fatal hit then throws the wreck on at 16.
  Speed.z = std::max(Speed.z - obstacle.SlowDownValue, 0.0f);
  OnHurt(obstacle.HurtValue, HurtType::Obstacle);
  // OnHurt may just have called Die, so the state is read only now. A wreck gets the explosion in
  // place of the push back.
  if (State == CarState::Dead) {
    BlowUp(obstacle);
  } else if (obstacle.HitPower > 0) {
    m_Rigidbody->AddForce(-Vec3::Forward * (obstacle.HitPower * kKnockBack), ForceMode::Impulse);
  }
  // Only the first shake counts while it lasts.
  Shake(std::max(obstacle.GetShakeLevel2Car(), obstacle.HitPower > 0 ? LEVEL_2 : NONE));
}

// Up, back, and away from the obstacle.
void RacingCarCtrl::BlowUp(const RacingObstacleCtrl& obstacle) {
  constexpr float kRadius = 10;
  const Vec3 position = Object().Position();
  const float toObstacle = position.x < obstacle.Object().Position().x ? 1 : -1;
  // Scaled by the mass, so cars of different weight fly alike.
  const float strength = m_Rigidbody->mass * static_cast<float>(Random().Range(1000, 1500));
  // The centre lies 2 below the car, 4 ahead and up to 2 towards the obstacle, which gives the
  // push its direction.
  m_Rigidbody->AddExplosionForce(strength, position + Vec3{toObstacle * Random().Range(0.0f, 2.0f), -2, 4}, kRadius);
  // Takes effect because Die has freed the axes; the signs make the car roll according to the
  // obstacle's side.
  m_Rigidbody->angularVelocity = {-1.5f, -2 * toObstacle, 4 * toObstacle};
}

int RacingCarCtrl::GetAttachPoint(const RacingZombieCtrl& zombie) const {
  const int count = static_cast<int>(attachZombiesPool.size());
  const bool isLeft = zombie.Object().Position().x < Object().Position().x;
  // With 6 places the left side searches 0 to 2 and the right 3 to 5. An odd count gives the right
  // the extra one, and a zombie level with the car counts as right.
  for (int slot = isLeft ? 0 : count / 2; slot < (isLeft ? count / 2 : count); ++slot) {
    if (!attachZombiesPool[slot]) return slot;
  }
  return -1;
}

void RacingCarCtrl::ShakeDownZombie(RacingZombieCtrl& zombie) {
  const auto slot = std::ranges::find(attachZombiesPool, Ref(&zombie));
  if (slot == attachZombiesPool.end()) return;
  // Empties the slot, which makes it free for GetAttachPoint again. A zombie that is not in the
  // pool was turned away above.
  const Ref<RacingZombieCtrl> clinging = std::exchange(*slot, nullptr);
  if (!clinging) return;
  Tweens().KillAll(clinging->Object());  // it may be in the middle of its leap
  // Off the car, so that it no longer moves along with it.
  clinging->Object().SetParent(Object().Parent());
}

void RacingCarCtrl::ShakeDownZombies() {
  for (size_t slot = 0; slot < attachZombiesPool.size(); ++slot) {
    // A copy, since ShakeDownZombie clears the slot while the throw and its callback still need
    // the zombie.
    const Ref<RacingZombieCtrl> zombie = attachZombiesPool[slot];
    if (!zombie) continue;
    // Must come before the throw, because it kills the zombie's tweens and would end this one as
    // well.
    ShakeDownZombie(*zombie);
    // The same split as in GetAttachPoint, so each flies off to its own side: on the right, from
    // (2, 1, 100) to (6, 1.5, 115).
    const float side = slot < attachZombiesPool.size() / 2 ? -1 : 1;
    Tweens()
        .Move(zombie->Object(), zombie->Object().Position() + kThrownOff * Vec3{side, 1, 1}, kThrownOffSeconds)
        .SetEase(Ease::OutQuart)
        .OnComplete([zombie] { zombie->Recycle(); });
  }
}
