/*
 * Counts down to the next shot while the target lives; each shot plays the attack animation at
 * once and frightens after the wind-up.
 */
#include "game/mission/actions/RPG.h"

#include "engine/base/Clock.h"
#include "game/npc/IBehaviorAble.h"

void RPG::LogicWork() {
  if (!TargetIsAlive()) {
    Seek();
    return;
  }
  RPGAction& entry = Entry();
  if (entry.untilShot <= 0) {
    // `untilShot` starts at 0, so an entry's first shot comes without a wait.
    entry.untilShot = entry.attackInterval;
    Fire();
  } else {
    entry.untilShot -= Time().Delta();
  }
  FaceTarget();
}

void RPG::Fire() {
  const RPGAction& entry = Entry();
  behaviorAble->ChangeAnim(entry.attackAnimId);
  After(Wait::NextFrame(), [this, &entry] {
    if (IsActive()) behaviorAble->ChangeAnim(entry.waitAnimId);
  });
  After(Wait::Seconds(kWindUpSeconds), [this, &entry] { Frighten(entry, nullptr); });
}

void RPG::DoComplete() {
  if (Entry().waitAnimId.empty()) {
    PlayIdleAnim();
  } else {
    behaviorAble->ChangeAnim(Entry().waitAnimId);
  }
  Attack::DoComplete();
}
