/*
 * Chooses whom or what the current entry attacks, and tells whether that target still stands.
 * `Prepare` chooses as the entry begins and `Seek` chooses afresh; both go through `ChooseTarget`,
 * which also hands the choice to the actor if it is a person. `AimedAt` and `FaceTarget` use the
 * target unchecked, so one must have been found before.
 */
#include "game/npc/actions/Attack.h"

#include "engine/base/Random.h"
#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameMode.h"
#include "game/npc/NpcController.h"
#include "game/npc/SlopedAim.h"
#include "game/npc/props/PropBase.h"

// The entry's type decides which component is asked; a target that lacks it counts as fallen.
bool Attack::IsStanding(const SceneObject* target) const {
  if (!target) return false;
  switch (Entry().type) {
    case TargetType::Player: {
      const IPlayer* const player = target->Find<IPlayer>();
      return player && player->IsAlive();
    }
    case TargetType::Npc: {
      const NpcController* const npc = target->Find<NpcController>();
      return npc && npc->IsAlive();
    }
    case TargetType::Prop: return IsWholeProp(*target);
    case TargetType::None: break;
  }
  return false;
}

bool Attack::IsWholeProp(const SceneObject& target) const {
  const PropBase* const prop = target.Find<PropBase>();
  return prop && !prop->IsTrigger();
}

void Attack::Init(ActionEntry& entry) {
  ActionBase::Init(entry);
  const float stagger = static_cast<AttackAction&>(entry).stagger;
  // Drawn once, at creation: a delay of 1 with a stagger of 2 becomes 1 to 3 seconds.
  if (stagger > 0) entry.delay += Random().Range(0.0f, stagger);
}

bool Attack::Prepare() {
  if (!ActionBase::Prepare()) return false;
  if (Entry().killTargets.empty()) {
    if (Entry().type == TargetType::Npc) return Refuse("Kill Npc null!");
    if (Entry().type == TargetType::Prop) DebugUtil::LogError("Kill Prop null!=>{0}", behaviorAble->Name());
  }
  ChooseTarget();
  return true;
}

SceneObject* Attack::FindTarget() const {
  if (Entry().type == TargetType::Player) {
    const Ref<IPlayer> player = IPlayer::Current;
    return player && player->IsAlive() ? &player->CurTransform() : nullptr;
  }
  // The order of the list is the order of preference: the first that still stands is taken.
  for (const Ref<SceneObject>& target : Entry().killTargets) {
    if (IsStanding(target.Get())) return target.Get();
  }
  return nullptr;
}

void Attack::ChooseTarget() {
  curTarget = FindTarget();
  if (!npcCtrl) return;
  // Handed over even when nothing was found, so that he doesn't keep an earlier target.
  npcCtrl->killTarget = curTarget;
  npcCtrl->Object().FindOrAdd<SlopedAim>();
}

bool Attack::Seek() {
  ChooseTarget();
  if (curTarget) return true;
  // Where attackers await targets, the entry isn't completed, and a later `Seek` can still find
  // one.
  if (!CurrentMode().rules.attackersAwaitTargets) DoComplete();
  return false;
}

bool Attack::TargetIsAlive() const { return IsStanding(curTarget.Get()); }

SceneObject& Attack::AimedAt() const {
  const IPlayer* const player = curTarget->Find<IPlayer>();
  return player ? player->UnderFire() : *curTarget;
}

void Attack::FaceTarget() { behaviorAble->LookAtTarget(Turning::Smooth, AimedAt().Position()); }

void Attack::Frighten(const AttackAction& entry, const SceneObject* spared) const {
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->CreatePanic(Object().Position(), entry.panicRadius, entry.panicLevel, spared);
  }
}
