#include "game/player/cameras/Foresight.h"

#include <algorithm>

#include "game/combat/HitInfo.h"
#include "game/combat/IHitAble.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcGroup.h"
#include "game/npc/actions/Bomb.h"
#include "game/npc/actions/Drop.h"
#include "game/npc/actions/Kill.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropCollider.h"
#include "game/npc/vehicles/VehicleController.h"

namespace Foresight {
namespace {

// Whoever sits before the other in a car holds its wheel.
bool Drives(const NpcController& person, const SceneObject& passenger) {
  constexpr float kAhead = 0.5f;  // metres
  const auto* const car = person.Object().FindAbove<VehicleController>();
  return car && passenger.IsBelow(car->Object()) &&
         Dot(person.Object().Position() - passenger.Position(), car->Object().Forward()) > kAhead;
}

// Somebody dies: the car that he drives crashes with the last of them, what he wears goes off among them, or what he
// has held or hidden does the rest.
bool ReachesAll(const NpcController& person, const std::vector<Ref<SceneObject>>& left) {
  const auto* const vest = person.Object().Find<Bomb>();
  const auto isTaken = [&](const Ref<SceneObject>& target) { return vest && vest->TakesAlong(*target); };
  if (left.size() == 1) return Drives(person, *left.front()) || isTaken(left.front());
  return std::ranges::all_of(left, [&](const Ref<SceneObject>& target) {
    const auto* const other = target->Find<NpcController>();
    return !other || other == &person || other->invincible2All || isTaken(target);
  });
}

MissionEvent DeathOf(const NpcController& person) {
  MissionEvent death;
  death.eventType = MissionEventType::目标死亡;
  death.sender = &person.Object();
  return death;
}

// They follow his lamp along a quay, or hold up a load with him. Or they roll barrels up a ramp: that of the highest
// runs over all who have come up behind him.
bool BringsDownAll(const NpcController& person, const std::vector<Ref<SceneObject>>& left) {
  constexpr float kSteep = 0.3f;  // metres over the next
  const MissionEvent death = DeathOf(person);
  const float height = person.Object().Position().y;
  return left.size() > 1 && std::ranges::all_of(left, [&](const Ref<SceneObject>& target) {
           const auto* const other = target->Find<NpcController>();
           if (!other || other == &person) return other != nullptr;
           const auto* const drop = target->Find<Drop>();
           const auto* const helpers = drop ? target->FindAbove<NpcGroup>() : nullptr;
           return (drop && AnyMatches(drop->triggerEvents, death)) || (helpers && helpers->WaitsOnlyFor(person)) ||
                  (other->hitByVehicle && height - target->Position().y > kSteep);
         });
}

// Not killed, but awaited. A vehicle that nothing can wreck can only arrive.
bool Arrives(const SceneObject& target) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (const auto* const vehicle = target.Find<VehicleController>()) return vehicle->invincible2All;
  const auto* const person = target.Find<NpcController>();
  return mission && person && !person->invincible2All && !mission->CheckTarget(person);
}

// Nor shot: what he has brought about himself strikes him, once all else is done.
bool FallsToItself(const SceneObject& target) {
  const auto* const person = target.Find<NpcController>();
  return person && person->invincible2Player;
}

// Of ropes, locks, lamps, or guards whom the level counts together: now somebody may come through.
bool IsLastOfItsKind(const HitInfo& hit) {
  const MissionCtrl& mission = *MissionCtrl::Current();
  if (const auto* const part = dynamic_cast<const NpcCollider*>(hit.hitAble.Get())) {
    const NpcController& guard = *part->GetNpcCtrl();
    return !mission.CheckProtectTarget(&guard) &&
           std::ranges::any_of(mission.Object().FindAllBelow<NpcGroup>(),
                               [&](const NpcGroup* group) { return group->WaitsOnlyFor(guard); });
  }
  const auto* const collider = dynamic_cast<const PropCollider*>(hit.hitAble.Get());
  const PropBase* const thing = collider ? collider->GetProp() : nullptr;
  return thing && std::ranges::none_of(mission.AllPropList, [&](const Ref<PropBase>& other) {
           return other && other.Get() != thing && other->id == thing->id && !other->IsTrigger();
         });
}

// With all the drums that it sets off, one after the other.
std::vector<const PropBase*> ChainFrom(const PropBase& danger) {
  std::vector<const PropBase*> chain{&danger};
  for (std::size_t i = 0; i < chain.size(); ++i) {
    const auto* const bomb = dynamic_cast<const PropBomb*>(chain[i]);
    if (!bomb) continue;
    for (const PropBomb* const next : bomb->Neighbours()) {
      if (std::ranges::find(chain, next) == chain.end()) chain.push_back(next);
    }
  }
  return chain;
}

// A boss survives it.
bool BringsDown(const PropBase& danger, const SceneObject& target) {
  constexpr float kReach = 5;  // metres on the ground
  const auto* const person = target.Find<NpcController>();
  return person && person->npcType != NpcType::Boss && std::ranges::any_of(ChainFrom(danger), [&](const PropBase* one) {
           return Length(Flat(target.Position() - one->Object().Position())) < kReach;
         });
}

// He has held a load by its brake, and the others stand under it.
bool LetsFallOnAll(const NpcController& person, const std::vector<Ref<SceneObject>>& left) {
  const MissionEvent death = DeathOf(person);
  const auto fallsOnAll = [&](const Ref<SceneObject>& load) {
    const auto* const prop = load ? load->Find<PropBase>() : nullptr;
    const PropBase* const danger = prop ? prop->Danger() : nullptr;
    return danger && std::ranges::all_of(left, [&](const Ref<SceneObject>& one) {
             return one.Get() == &person.Object() || BringsDown(*danger, *one);
           });
  };
  return left.size() > 1 &&
         std::ranges::any_of(MissionCtrl::Current()->Object().FindAllBelow<Kill>(), [&](const Kill* brake) {
           return std::ranges::any_of(brake->killActions, [&](const Kill::KillAction& action) {
             return AnyMatches(action.triggerEvents, death) && std::ranges::any_of(action.killTargets, fallsOnAll);
           });
         });
}

}  // namespace

bool IsUnseen(const Ref<SceneObject>& target) {
  const auto* const person = target ? target->Find<NpcController>() : nullptr;
  return person && person->invincible2All;
}

std::vector<Ref<SceneObject>> LastArrivals() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  std::vector<Ref<SceneObject>> left = mission ? mission->LastTargets() : std::vector<Ref<SceneObject>>();
  std::erase_if(left, IsUnseen);
  const bool isOnly = std::ranges::all_of(left, [](const Ref<SceneObject>& one) { return Arrives(*one); });
  return isOnly ? left : std::vector<Ref<SceneObject>>();
}

const PropBase* DangerOf(const HitInfo& hit) {
  const auto* const collider = dynamic_cast<const PropCollider*>(hit.hitAble.Get());
  return collider ? collider->GetProp()->Danger() : nullptr;
}

std::vector<Ref<SceneObject>> ReachedBy(const HitInfo& hit) {
  // Metres on the ground. Several people must be right there: on one ladder, but not on two.
  constexpr float kReach = 12;
  constexpr float kReachOfSeveral = 3;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !hit.hitAble || !hit.hitAble->GivesWay(hit)) return {};
  SceneObject& thing = hit.hitAble->CurTransform();
  if (!LastArrivals().empty() && IsLastOfItsKind(hit)) return {&thing};
  std::vector<Ref<SceneObject>> left = mission->LastTargets();
  const auto* const part = thing.Find<NpcCollider>();
  // Once the last of them is dead, somebody else is free to arrive.
  const auto follows = [](const Ref<SceneObject>& target) { return Arrives(*target) || FallsToItself(*target); };
  if (std::erase_if(left, follows) > 0) {
    if (!part) std::erase_if(left, IsUnseen);
    const PropBase* const drum = DangerOf(hit);
    const std::vector<const PropBase*> chain = drum ? ChainFrom(*drum) : std::vector<const PropBase*>();
    const bool isLast = !left.empty() && std::ranges::all_of(left, [&](const Ref<SceneObject>& target) {
      return thing.IsBelow(*target) || std::ranges::count(chain, target->Find<PropBase>()) > 0;
    });
    return isLast ? left : std::vector<Ref<SceneObject>>();
  }
  if (part && (BringsDownAll(*part->GetNpcCtrl(), left) || LetsFallOnAll(*part->GetNpcCtrl(), left))) return left;
  if (part && !ReachesAll(*part->GetNpcCtrl(), left)) return {};
  // A lure, a door or a latch brings nobody down, and while it works the player needs his scope.
  const auto* const collider = dynamic_cast<const PropCollider*>(hit.hitAble.Get());
  const PropBase* const danger = DangerOf(hit);
  const auto isIt = [&](const Ref<SceneObject>& target) { return thing.IsBelow(*target); };
  if (collider && std::ranges::any_of(left, isIt)) std::erase_if(left, IsUnseen);
  const auto isReached = [&](const Ref<SceneObject>& target) {
    if (isIt(target)) return true;
    if (collider) return danger && BringsDown(*danger, *target);
    const bool isOtherThing = !part && target->Find<PropBase>();
    const float reach = part || left.size() == 1 ? kReach : kReachOfSeveral;
    return !isOtherThing && Length(Flat(target->Position() - hit.point)) < reach;
  };
  return std::ranges::all_of(left, isReached) ? left : std::vector<Ref<SceneObject>>();
}

}  // namespace Foresight
