#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/npc/IBehaviorAble.h"

// What the judges ask about the targets of a rule.
namespace TargetTests {

// Targets that have been destroyed, or that are not of the kind, count neither way.
template <class Kind, class Test>
bool AnyOf(const std::vector<Ref<SceneObject>>& targets, Test test) {
  return std::ranges::any_of(targets, [&](const Ref<SceneObject>& target) {
    const Kind* const one = target ? target->Find<Kind>() : nullptr;
    return one && test(*one);
  });
}

// Never true without targets.
template <class Kind, class Test>
bool AllOf(const std::vector<Ref<SceneObject>>& targets, Test test) {
  return !targets.empty() && !AnyOf<Kind>(targets, std::not_fn(test));
}

inline auto IsIn(const std::vector<Ref<IBehaviorAble>>& list) {
  return [&list](const IBehaviorAble& actor) { return std::find(list.begin(), list.end(), &actor) != list.end(); };
}

inline bool IsDead(const IBehaviorAble& actor) { return !actor.IsAlive(); }

inline bool WasShot(const IBehaviorAble& actor) {
  return IsDead(actor) && (actor.CurHitType() == HitType::Bullet || actor.CurHitType() == HitType::RPG);
}

}  // namespace TargetTests
