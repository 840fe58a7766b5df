// How a person animates, turns and arrives.

#include "engine/animation/Animator.h"
#include "game/combat/IPlayer.h"
#include "game/core/notifications/NpcAnimChanged.h"
#include "game/npc/AnimId.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/PasserBy.h"
#include "game/npc/Steering.h"

namespace {

// One ducks, others crouch, stare, point or shrink back; one runs with his arms up, others bent or straight on. For the
// level's script all of them do the first. An alarmed guard looks for the player. Whoever has a part to play does as he
// was told: it may be what gives him away.
const std::string& InHisOwnWay(const NpcController& person, const std::string& animId) {
  static const std::vector<std::string> kFrights = {"616", "642", "643", "644", "645"};
  static const std::vector<std::string> kFlights = {"803", "801", "805"};
  static const std::string kOnGuard = "103";
  static const std::string kSearchesRoofs = "650";
  if (animId == kOnGuard && person.EffectedPanic()) return kSearchesRoofs;
  for (const std::vector<std::string>* ways : {&kFrights, &kFlights}) {
    if (animId != ways->front() || !person.Object().Find<PasserBy>()) continue;
    return (*ways)[std::hash<std::string>()(person.Name() + person.npcEntityId) % ways->size()];
  }
  return animId;
}

}  // namespace

void NpcController::ChangeAnim(const std::string& animId) {
  if (animId.empty() || animId == curAnimId) return;
  curAnimId = animId;

  const std::string& shown = InHisOwnWay(*this, animId);
  ShowAnim(shown);
  SetCurMoveSpeed(SpeedOf(AnimId(shown).family));
  EngineNotifications::RaiseNpcAnimChanged(this, animId);
}

void NpcController::ShowAnim(const std::string& animId) {
  if (animator) AnimId(animId).PlayOn(*animator);
  if (humanSkeleton) humanSkeleton->ChangeAnim(animId);
}

std::string NpcController::DefaultAnim(StateID state) const { return AnimId::OfPerson(state); }

float NpcController::SpeedOf(StateID family) const {
  switch (family) {
    case StateID::Walk: return walkSpeed;
    case StateID::Climb: return climbSpeed;
    case StateID::Run:
    case StateID::Drop: return runSpeed;
    case StateID::Jump: return jumpSpeed;
    default: return 0;
  }
}

// The feet follow, so that they never slip.
void NpcController::SetCurMoveSpeed(float speed) {
  curMoveSpeed = speed;
  if (!animator) return;
  animator->groundSpeed = speed / animator->Object().Scale().z;
  if (humanSkeleton && humanSkeleton->animator) humanSkeleton->animator->groundSpeed = animator->groundSpeed;
}

bool NpcController::ReachTarget(Nearness nearness, Vec3 target) const {
  return Steering::IsWithin(Object(), target, nearness, keepDistance);
}

void NpcController::LookAtTarget(Turning turning, Vec3 target) {
  Steering::Face(Object(), target, turning, rotateSpeed);
}

void NpcController::RotateToTarget(Vec3 target, float speed) {
  Steering::Face(Object(), target, Turning::Smooth, speed);
}

void NpcController::FacePlayer() {
  if (IPlayer::Current) LookAtTarget(Turning::AtOnce, IPlayer::Current->CurTransform().Position());
}
