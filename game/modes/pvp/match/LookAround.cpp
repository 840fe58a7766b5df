/*
 * Alternates between a standing turn and a rest on one countdown. The caller begins with `Rest` or
 * `Rise` and then passes the time of each frame to `Step`, which switches between the two when the
 * countdown runs out.
 */
#include "game/modes/pvp/match/LookAround.h"

#include <array>

#include "engine/base/Random.h"
#include "game/npc/NpcController.h"

namespace {

constexpr float kDegreesPerSecond = 50;
constexpr float kShortestTurn = 1;
constexpr float kLongestTurn = 1.5f;
constexpr float kShortestRest = 2;
constexpr float kLongestRest = 4;
constexpr std::array kRestAnims{"115", "115", "104"};  // two of three out of sight

}  // namespace

void LookAround::Rest(NpcController& npc) {
  isTurning = false;
  secondsLeft = Random().Range(kShortestRest, kLongestRest);
  npc.ChangeAnim(alwaysHides ? kRestAnims[0] : kRestAnims[Random().Index(kRestAnims.size())]);
}

void LookAround::Rise(NpcController& npc) {
  isTurning = true;
  secondsLeft = Random().Range(kShortestTurn, kLongestTurn);
  npc.ChangeAnim(guardAnim);
  turnsRight = Random().Range(0, 2) == 0;
}

bool LookAround::Step(NpcController& npc, float dt, bool dares) {
  secondsLeft -= dt;
  if (isTurning) Turn(npc, dt);
  if (secondsLeft > 0) return false;
  // A finished turn and a rest after which he doesn't dare both lead to a new rest and return
  // true.
  if (isTurning || !dares) {
    Rest(npc);
    return true;
  }
  Rise(npc);
  return false;
}

void LookAround::Turn(NpcController& npc, float dt) const {
  const float yaw = Repeat(npc.Object().LocalAngles().y, 360);
  // A local yaw of -10 counts as 350 here. At a bound he stands still until his time is up.
  if (turnsRight ? yaw >= maxYaw : yaw <= minYaw) return;
  npc.Object().Turn(Quat::AngleAxis(kDegreesPerSecond * dt, turnsRight ? Vec3::Up : -Vec3::Up));
}
