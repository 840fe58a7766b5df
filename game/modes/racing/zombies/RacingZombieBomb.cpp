/*
 * Adds a distance fuse to the common walk: Seek leads to Attack near the drawn distance, and after
 * the swelling he dies, leaves the gas and is removed.
 */
#include "game/modes/racing/zombies/RacingZombieBomb.h"

#include <cmath>

#include "engine/base/Random.h"
#include "game/effects/EffectManager.h"
#include "game/modes/racing/car/RacingCarCtrl.h"

namespace {

constexpr float kFuseTolerance = 2;  // more than the car covers in a step
constexpr float kSwellingSeconds = 0.5f;
constexpr const char* kGasCloud = "142";

}  // namespace

void RacingZombieBomb::OnSeek() {
  RacingZombieCtrl::OnSeek();
  bombDisRandom = Random().Range(bombDisMin, bombDisMax);
}

void RacingZombieBomb::DoSeek(float dt) {
  const float ahead = Object().Position().z - carCtrl->Object().Position().z;
  // A draw of 120 goes off from 118 to 122 metres ahead. It comes before the base step, which may
  // end the walk.
  if (std::abs(ahead - bombDisRandom) <= kFuseTolerance) return npcFSMMgr->ChangeState(StateID::Attack);
  RacingZombieCtrl::DoSeek(dt);
}

void RacingZombieBomb::DoAttack(float dt) {
  if ((timer += dt) < kSwellingSeconds) return;
  npcFSMMgr->ChangeState(StateID::Die);
  EffectManager::Instance().PlayEffect(kGasCloud, nullptr, Object().Position(), {}, /*scale=*/1, bombDuration);
  Recycle();
}
