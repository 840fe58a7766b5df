#include "game/mission/Witnesses.h"

#include "engine/animation/Animator.h"
#include "game/mission/MissionCtrl.h"
#include "game/mission/actions/Attack.h"
#include "game/npc/AnimId.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"

namespace {

constexpr char kDucks[] = "616";
constexpr float kNear = 16;  // metres

// Seconds until they see what has happened, one after the other.
constexpr float kFirst = 0.35f;
constexpr float kStep = 0.12f;
constexpr int kSteps = 5;

void TakeFright(NpcController& person, Vec3 body) {
  const bool hasPanicked = person.EffectedPanic() && person.curAnimId != person.DefaultAnim(StateID::Idle);
  if (!person.IsAlive() || hasPanicked) return;
  const StateID gait = AnimId(person.curAnimId).family;
  const bool isOnHisWay = gait == StateID::Walk || gait == StateID::Run;
  if (isOnHisWay || person.Object().Find<Attack>() || !person.animator || !IsUpright(*person.animator))
    return person.Object().FindOrAdd<Flinch>().Startle(body);
  if (ActionBase* const action = person.CurAction()) action->Exit();
  person.ChangeAnim(kDucks);
}

}  // namespace

void FrightenWitnesses(const MissionCtrl& mission) {
  if (mission.DieNpcList.empty() || !mission.DieNpcList.back()) return;
  const Vec3 body = mission.DieNpcList.back()->Object().Position();
  int order = 0;
  for (const Ref<NpcController>& person : mission.AllNpcList) {
    if (!person || !person->IsAlive() || person->invincible2All || person->CurVehicle()) continue;
    if (Distance(person->Object().Position(), body) > kNear) continue;
    const float seconds = kFirst + kStep * static_cast<float>(order++ % kSteps);
    person->After(Wait::Seconds(seconds), [person, body, doing = person->curAnimId] {
      // Who has begun something else answers it in his own way: the level has told him to.
      if (person->curAnimId == doing) TakeFright(*person, body);
    });
  }
}
