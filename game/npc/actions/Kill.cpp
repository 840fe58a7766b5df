/*
 * Runs an attack as a state machine that LogicWork advances by one step per call. Seek waits for a
 * target and turns to it, then leads to Near, Aim or straight to Kill; a burst in Kill ends in
 * Wait or back in Seek. Near, Aim and Kill return to Seek once the target is dead. ChangeState
 * does the work of entering a state, so a bare write to `state` skips the animation and events.
 * The timers are shared by all states and outlive a change of target.
 */
#include "game/npc/actions/Kill.h"

#include "engine/base/Clock.h"
#include "game/combat/IPlayer.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/TorsoBlow.h"
#include "game/npc/actions/SideStep.h"
#include "game/npc/props/PropBase.h"

namespace {

constexpr float kEndlessActTime = 999;
constexpr float kTurnToTargetSeconds = 0.5f;

}  // namespace

void Kill::Init(ActionEntry& entry) {
  Attack::Init(entry);
  auto& attack = static_cast<KillAction&>(entry);
  if (attack.actTime == 0) attack.actTime = kEndlessActTime;
  if (attack.attackForce <= 0) attack.attackForce = ConstsHelper::NpcBulletForce;
  PrepareEvents(attack.aimEvents, Object());
}

// Only the aim starts over, as ChangeState clears `timers.aim` on the next entry into Aim. The
// other timers keep what they have counted.
void Kill::OnEnable() {
  if (state == State::Aim) ChangeState(State::Seek);
}

bool Kill::Prepare() {
  state = State::Seek;
  timers = {};
  Entry().originTimer = 0;
  return Attack::Prepare();
}

void Kill::LogicWork() {
  switch (state) {
    case State::Seek: LogicSeek(); break;
    case State::Near: LogicNear(); break;
    case State::Aim: LogicAim(); break;
    case State::Kill: LogicKill(); break;
    case State::Wait: LogicWait(); break;
  }
}

void Kill::ChangeState(State newState) {
  state = newState;
  if (state == State::Near) behaviorAble->ChangeAnim(Entry().nearAnimId);
  if (state == State::Aim) {
    timers.aim = 0;
    behaviorAble->ChangeAnim(Entry().originAnimId);
    ThrowEvents(Entry().aimEvents);
  }
  if (state == State::Wait) {
    // A wait can run out before the step is finished, so a place left over from the last one must
    // go.
    newPlace.reset();
    if (!Entry().stepAnimId.empty() && TargetIsAlive()) {
      // Taken once, so that repeated steps are measured from the same spot and the actor doesn't
      // drift away.
      if (!home) home = Object().Position();
      newPlace = PlaceForSideStep(Object(), *home, AimedAt().Position());
    }
    behaviorAble->ChangeAnim(newPlace ? Entry().stepAnimId : Entry().waitAnimId);
  }
  if (state == State::Kill) {
    behaviorAble->ChangeAnim(Entry().killAnimId);
    Frighten(Entry(), &Object());
  }
}

void Kill::LogicSeek() {
  if (!Seek()) return;
  // Nobody waits for a hand that isn't seen.
  const bool isUnseen = npcCtrl && npcCtrl->invincible2All && Entry().type == TargetType::Prop;
  // For an unseen actor the test stops here, and the time for turning isn't counted at all.
  if (isUnseen || RunsOut(timers.rotate, kTurnToTargetSeconds)) {
    // Reach is judged before the aim. With a radius of 10, a prop 12 away leads to Near, and from
    // there to Kill without the pose of Aim; at 8 away `aimTime` decides.
    ChangeState(!TargetInReach() ? State::Near : Entry().aimTime > 0 ? State::Aim : State::Kill);
  } else {
    FaceTarget();
  }
}

void Kill::LogicAim() {
  if (!TargetIsAlive()) {
    ChangeState(State::Seek);
  } else if (RunsOut(timers.aim, Entry().aimTime)) {
    ChangeState(State::Kill);
  } else {
    FaceTarget();
  }
}

void Kill::LogicNear() {
  if (!TargetIsAlive()) {
    ChangeState(State::Seek);
  } else if (TargetInReach()) {
    ChangeState(State::Kill);
  } else {
    FaceTarget();
    // The step goes along the actor's own forward, so it has to face the target first.
    behaviorAble->CurTransform().Move(Vec3::Forward * (behaviorAble->CurMoveSpeed() * Time().Delta()));
  }
}

void Kill::LogicKill() {
  const KillAction& entry = Entry();
  // Tested before the timers, so that time without a living target counts neither as attacking nor
  // as part of the burst.
  if (!TargetIsAlive()) {
    ChangeState(State::Seek);
  } else if (RunsOut(timers.act, entry.actTime)) {
    DoComplete();
  } else if (RunsOut(timers.burst, entry.attackTime)) {
    // Wait needs both a time and a `waitAnimId`; a `stepAnimId` alone doesn't bring one about.
    ChangeState(entry.attackWaitTime > 0 && !entry.waitAnimId.empty() ? State::Wait : State::Seek);
  } else {
    // Starts at 0, so the first hit falls at once. What remains at the end of a burst is carried
    // into the next.
    if (timers.untilHit <= 0) {
      timers.untilHit = entry.attackDamageDuration;
      Strike();
    } else {
      timers.untilHit -= Time().Delta();
    }
    FaceTarget();
  }
}

void Kill::LogicWait() {
  if (RunsOut(timers.wait, Entry().attackWaitTime)) return ChangeState(State::Seek);
  if (Entry().stepAnimId.empty() || !TargetIsAlive()) return;
  if (!newPlace) return FaceTarget();
  const Vec3 way = *newPlace - Object().Position();
  const float step = behaviorAble->CurMoveSpeed() * Time().Delta();
  // Within one step of the place he is set right on it, as a full step would carry him past and
  // make him turn back.
  if (Length(way) > step) {
    behaviorAble->LookAtTarget(Turning::Smooth, *newPlace);
    Object().SetPosition(Object().Position() + Normalize(way) * step);
  } else {
    Object().SetPosition(*newPlace);
    newPlace.reset();
    behaviorAble->ChangeAnim(Entry().waitAnimId);
  }
}

bool Kill::TargetInReach() const {
  // Measured on the ground, so a target high above still counts as near.
  return Entry().type == TargetType::Player ||
         Length(Flat(curTarget->Position() - Object().Position())) <= Entry().attackRadius;
}

void Kill::Strike() {
  const KillAction& entry = Entry();
  if (entry.type == TargetType::Prop) {
    After(Wait::Seconds(kWindUpSeconds), [prop = Ref(curTarget->Find<PropBase>())] {
      if (prop) prop->OnHit(ByPlayer::No);
    });
  } else if (npcCtrl && entry.type == TargetType::Npc) {
    // The victim is held by its own reference, since `curTarget` may be another by the time the
    // hit lands. The entry is held by address, so `killActions` must not be resized meanwhile.
    Deliver([this, victim = Ref(curTarget->Find<NpcController>()), &entry] { HitPerson(victim, entry); });
  } else if (npcCtrl) {
    Deliver([this, &entry] { HitPlayer(entry); });
  }
}

// A sniper's hit waits for his next bullet to arrive.
void Kill::Deliver(std::function<void()> hit) {
  // Needs `npcCtrl`, which Strike has checked.
  if (!npcCtrl->CheckEquipSniperGun()) {
    After(Wait::Seconds(kWindUpSeconds), std::move(hit));
    return;
  }
  // There is one such callback: a new shot replaces a hit that is still waiting. It is kept
  // outside this action, hence the test of `self`.
  npcCtrl->npcModelCtrl->hitCallback = [self = Ref(this), hit = std::move(hit)] {
    if (self) hit();
  };
}

void Kill::HitPerson(const Ref<NpcController>& victim, const KillAction& entry) const {
  if (!victim) return;
  Blow blow = TorsoBlow(*victim, entry.attackToNpc, entry.attackForce, HitType::Npc);
  blow.direction = Normalize(Flat(blow.point - Object().Position()));
  victim->OnHit(blow);
}

void Kill::HitPlayer(const KillAction& entry) const {
  const Ref<IPlayer> player = IPlayer::Current;
  if (!player) return;
  const Vec3 point = player->CurTransform().Position();
  player->OnHit({.damage = npcCtrl->AttackOf(entry.attackToPlayer),
                 .point = point,
                 .direction = Normalize(Object().Position() - point),
                 .hitType = HitType::Npc,
                 .attacker = npcCtrl});
  npcCtrl->ShowAsAttacker();
}
