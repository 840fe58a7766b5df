/*
 * Fires rockets at a steady interval while the target lives, and seeks another when it doesn't.
 * Each shot is spread over time: the pose changes at once, the waiting pose follows a frame later,
 * and the rocket leaves after the wind-up. The delayed steps check again what may have changed by
 * then.
 */
#include "game/npc/actions/RPG.h"

#include "engine/base/Clock.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/sceneprops/ScenePropController.h"

void RPG::LogicWork() {
  if (!TargetIsAlive()) {
    Seek();
    return;
  }
  RPGAction& entry = Entry();
  // Not counted down while seeking, so what was left of the interval still has to pass with the
  // next target.
  if (entry.untilShot <= 0) {
    entry.untilShot = entry.attackInterval;
    Fire();
  } else {
    entry.untilShot -= Time().Delta();
  }
  FaceTarget();
}

bool RPG::IsWholeProp(const SceneObject& target) const {
  const ScenePropController* const prop = target.Find<ScenePropController>();
  return prop && !prop->isActive;
}

void RPG::Fire() {
  const RPGAction& entry = Entry();
  behaviorAble->ChangeAnim(entry.attackAnimId);
  After(Wait::NextFrame(), [this, &entry] {
    if (IsActive()) behaviorAble->ChangeAnim(entry.waitAnimId);
  });
  // People are frightened even if Launch then finds that no rocket can be fired.
  After(Wait::Seconds(kWindUpSeconds), [this, &entry] {
    Frighten(entry, nullptr);
    Launch(entry);
  });
}

// One who was shot or called away as he raised the launcher doesn't fire.
void RPG::Launch(const RPGAction& entry) const {
  if (!IsActive() || entry.type != TargetType::Player || !curTarget || !npcCtrl || !npcCtrl->IsAlive()) return;
  const NpcModelController* const body = npcCtrl->npcModelCtrl.Get();
  if (!body || !body->curPropCtrl) return;
  body->curPropCtrl->RPGShoot(npcCtrl->AttackOf(entry.attackToPlayer), AimedAt(), entry.missileParam);
}

void RPG::DoComplete() {
  if (Entry().waitAnimId.empty()) {
    PlayIdleAnim();
  } else {
    behaviorAble->ChangeAnim(Entry().waitAnimId);
  }
  Attack::DoComplete();
}
