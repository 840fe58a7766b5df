/*
 * Finds the objects that scripts name, and tells by their components which of them count as
 * living.
 */
#include "app/script/Targets.h"

#include "app/script/Words.h"
#include "engine/scene/World.h"
#include "game/combat/MissionCtrl.h"
#include "game/modes/target/TargetBase.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/ScenePropController.h"

bool CanLive(const SceneObject& object) {
  return object.Find<IBehaviorAble>() || object.Find<PropBase>() || object.Find<ScenePropController>() ||
         object.Find<NpcMissileCtrl>() || object.Find<TargetBase>();
}

// The first component found decides, so the order matters for an object that carries several. One
// with none of them isn't living.
bool IsLiving(const SceneObject& object) {
  if (const IBehaviorAble* const actor = object.Find<IBehaviorAble>()) return actor->IsAlive();
  // A piece of scenery counts as living until it becomes active, the reverse of what the flag's
  // name suggests.
  if (const ScenePropController* const piece = object.Find<ScenePropController>()) return !piece->isActive;
  if (object.Find<NpcMissileCtrl>()) return true;
  // A target board can be hit for a script's purposes only while it is revealed.
  if (const TargetBase* const board = object.Find<TargetBase>()) return board->CurState() == TargetBase::State::Reveal;
  const PropBase* const prop = object.Find<PropBase>();
  return prop && !prop->IsTrigger();
}

bool IsPartOf(const SceneObject* part, const SceneObject& whole) {
  while (part && part != &whole) part = part->Parent();
  // The climb ends at `whole` or above the topmost parent. A null `part` belongs to nothing.
  return part != nullptr;
}

// The level's comes first: the district's traffic has a "Car" too.
SceneObject* FindNamed(std::string_view name) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  SceneObject* const object = mission ? mission->Object().Descendant(name) : nullptr;
  return object ? object : Objects().FindObject(name);
}

std::vector<SceneObject*> LivingMatches(std::string_view pattern) {
  std::vector<SceneObject*> matches;
  Objects().Walk(Inactive::Skip, [&](SceneObject& object) {
    // These pointers own nothing, so callers should ask again after frames have passed rather than
    // keep them.
    if (Matches(object.name, pattern) && IsLiving(object)) matches.push_back(&object);
    return false;
  });
  return matches;
}
