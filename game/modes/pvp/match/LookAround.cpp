#include "game/modes/pvp/match/LookAround.h"

#include "engine/base/Random.h"
#include "game/npc/NpcController.h"

namespace {

constexpr float kDegreesPerSecond = 50;
constexpr float kShortestTurn = 1;
constexpr float kLongestTurn = 1.5f;
constexpr float kShortestRest = 2;
constexpr float kLongestRest = 4;
constexpr std::array kTurnAnims{"602", "603"};

}  // namespace

void LookAround::Restart() {
  Rest();
  restSeconds = 0;
}

bool LookAround::Step(NpcController& npc, float dt) {
  timer += dt;
  if (isTurning) Turn(npc, dt);
  if (timer < (isTurning ? turnSeconds : restSeconds)) return false;

  timer = 0;
  isTurning = !isTurning;
  if (isTurning) {
    turnSeconds = Random().Range(kShortestTurn, kLongestTurn);
    npc.ChangeAnim(kTurnAnims[Random().Index(kTurnAnims.size())]);
    turnsRight = Random().Range(0, 2) == 0;
  } else {
    restSeconds = Random().Range(kShortestRest, kLongestRest);
    npc.ChangeAnim(restAnims[Random().Index(restAnims.size())]);
  }
  return !isTurning;
}

void LookAround::Turn(NpcController& npc, float dt) const {
  const float yaw = Repeat(npc.Object().LocalAngles().y, 360);
  if (turnsRight ? yaw >= maxYaw : yaw <= minYaw) return;
  npc.Object().Turn(Quat::AngleAxis(kDegreesPerSecond * dt, turnsRight ? Vec3::Up : -Vec3::Up));
}
