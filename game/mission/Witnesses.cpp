#include "game/mission/Witnesses.h"

#include <algorithm>
#include <array>

#include "engine/animation/Animator.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/AnimId.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/Attack.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/LastWord.h"

namespace {

constexpr float kNear = 16;  // metres

// Seconds until they see what has happened, one after the other.
constexpr float kFirst = 0.35f;
constexpr float kStep = 0.12f;
constexpr float kAtOnce = 0.1f;  // beside him

// One shrinks back, the next stares, ducks, points or crouches.
constexpr std::array kFrights = {"645", "643", "616", "644", "642"};
constexpr char kDucksOnSeat[] = "649";
constexpr char kShrinksFromPassenger[] = "656";

bool ShowsFright(const NpcController& person) { return AnimId(person.curAnimId).ShowsFright(); }

Routine Witness(NpcController& person, Vec3 body, int order) {
  const std::string doing = person.curAnimId;
  const bool wasAfraid = ShowsFright(person);
  const int place = order % static_cast<int>(kFrights.size());
  co_await Wait::Seconds(kFirst + kStep * static_cast<float>(place));
  if (!person.IsAlive() || !person.animator) co_return;
  // Who has begun something else answers it in his own way: the level has told him to.
  if (person.curAnimId != doing && !wasAfraid && !ShowsFright(person)) co_return;
  if (IsSeated(*person.animator) && !ShowsFright(person)) {
    if (ActionBase* const action = person.CurAction()) action->Exit();
    person.ChangeAnim(kDucksOnSeat);
    co_return;
  }
  if (person.Object().Find<Attack>() || !IsUpright(*person.animator)) {
    if (!ShowsFright(person)) person.Object().FindOrAdd<Flinch>().Startle(body);
    co_return;
  }
  // Once his own fright is over, his script would have him go on as if nothing lay there.
  while (person.IsAlive()) {
    if (!ShowsFright(person)) {
      if (ActionBase* const action = person.CurAction()) action->Exit();
      person.ChangeAnim(kFrights[place]);
    }
    if (person.CurMoveSpeed() == 0) person.LookAtTarget(Turning::Smooth, body);
    co_await Wait::NextFrame();
  }
}

// There is no room to duck behind a wheel.
Routine WitnessAtWheel(NpcController& driver) {
  co_await Wait::Seconds(kAtOnce);
  if (!driver.IsAlive()) co_return;
  if (ActionBase* const action = driver.CurAction()) action->Exit();
  driver.ChangeAnim(kShrinksFromPassenger);
}

}  // namespace

void FrightenWitnesses(const MissionCtrl& mission) {
  if (mission.DieNpcList.empty() || !mission.DieNpcList.back()) return;
  const SceneObject& dead = mission.DieNpcList.back()->Object();
  const Vec3 body = dead.Position();
  int order = 0;
  for (const Ref<NpcController>& person : mission.AllNpcList) {
    if (!person || !person->IsAlive() || person->invincible2All) continue;
    if (const VehicleController* const vehicle = person->CurVehicle()) {
      const bool isAtWheel = vehicle->IsCar() && vehicle->CheckDriver(person->Object());
      if (isAtWheel && dead.FindAbove<VehicleController>() == vehicle) person->StartRoutine(WitnessAtWheel(*person));
      continue;
    }
    if (Distance(person->Object().Position(), body) > kNear) continue;
    if (person->Object().Find<LastWord>()) continue;
    // Who has got where he was to get has a part of his own in the picture.
    const auto isHe = [&](const Ref<IBehaviorAble>& arrived) { return arrived.Get() == person.Get(); };
    if (std::ranges::any_of(mission.ArrivedBehaviorAbleList, isHe)) continue;
    person->StartRoutine(Witness(*person, body, order++));
  }
}
