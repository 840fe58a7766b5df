/*
 * Takes a walker from Seek through Run and Jump to Attack, where he hurts the car at intervals. He
 * and the car share `attachZombiesPool`: he enters himself there before the leap, and his claws
 * count while that entry is still his.
 */
#include "game/modes/racing/zombies/RacingZombieChase.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/tween/Tweener.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/data/rows/RacingZombieEntity.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/progression/modes/RacingMgr.h"

namespace {

constexpr float kHeadStart = 5;      // metres that he lets the car get past him
constexpr float kFastestStride = 8;  // his legs keep to this speed, however fast he goes
constexpr float kLeapSeconds = 0.65f;
constexpr float kLeapTurnSeconds = 0.2f;

}  // namespace

void RacingZombieChase::Init() {
  RacingZombieCtrl::Init();
  randomDis = Random().Range(2.0f, 4.0f);
  if (const RacingZombieEntity* const row = RacingMgr::GetZombieEntity(type)) {
    damage = row->damage;
    attackInterval = row->atkInterval;
  }
}

float RacingZombieChase::DistanceToCar() const { return Distance(Object().Position(), carCtrl->Object().Position()); }

void RacingZombieChase::DoSeek(float dt) {
  // With a `jumpDistance` of 10 he has to be more than 5 metres behind along the road and at most
  // 20 away in all.
  const bool isJustPassed =
      Object().Position().z < carCtrl->Object().Position().z - kHeadStart && DistanceToCar() <= 2 * jumpDistance;
  if (isJustPassed && !carCtrl->IsBursting() && carCtrl->GetAttachPoint(*this) >= 0) {
    return npcFSMMgr->ChangeState(StateID::Run);
  }
  RacingZombieCtrl::DoSeek(dt);
}

void RacingZombieChase::OnRun() {
  immuneCarHit = true;
  // A little above the car's `MaxSpeed`, so that he can close in on it at that speed.
  runSpeed = carCtrl->MaxSpeed + 1;
  Enter(StateID::Run);
  animator->groundSpeed = kFastestStride;
}

void RacingZombieChase::DoRun(float dt) {
  const Vec3 here = Object().Position();
  const Vec3 car = carCtrl->Object().Position();
  // He aims beside the car, on the side where he already is. From x = 1, with the car at 3 and
  // `randomDis` 2.5, he heads for 0.5. The zero height keeps him upright.
  const Vec3 way{car.x + (here.x < car.x ? -randomDis : randomDis) - here.x, 0, car.z - here.z};
  Object().SetRotation(Slerp(Object().Rotation(), Quat::LookRotation(way), rotateSpeed * dt));
  if (DistanceToCar() > jumpDistance) return;

  // Asked again, since the place that was free when he set off may be gone by now.
  point = carCtrl->GetAttachPoint(*this);
  if (point < 0) return npcFSMMgr->ChangeState(StateID::Idle);
  carCtrl->attachZombiesPool[point] = this;
  npcFSMMgr->ChangeState(StateID::Jump);
}

// Whatever ends the leap early, the car that lets go of him or his death, kills these tweens.
void RacingZombieChase::OnJump() {
  Enter(StateID::Jump);
  SetShadowVisable(false);
  // Under the attach point, local zero is his place on the car, so the tweens reach it however far
  // the car drives meanwhile.
  Object().SetParent(carCtrl->AttachPoints[point].Get());
  Tweens().LocalRotate(Object(), Vec3::Zero, kLeapTurnSeconds);
  Tweens().LocalMove(Object(), Vec3::Zero, kLeapSeconds).OnComplete([this] {
    npcFSMMgr->ChangeState(StateID::Attack);
  });
}

void RacingZombieChase::OnAttack() {
  Enter(StateID::Attack);
  AudioManager::Instance().PlaySound(GameSound::ChaseZombieAtk);
}

void RacingZombieChase::DoAttack(float dt) {
  const bool clings = carCtrl->attachZombiesPool[point].Get() == this;
  // The order matters: `timer` grows just while he clings and the mission is in Sniping, so a
  // pause doesn't bring the next blow nearer.
  if (!clings || !MissionCtrl::IsSniping() || (timer += dt) < attackInterval) return;
  timer = 0;
  AudioManager::Instance().PlaySound(GameSound::ChaseZombieAtk);
  carCtrl->OnHurt(damage, RacingCarCtrl::HurtType::Zombie);
}
