/*
 * Advances the current entry's animations by the frame's time and completes it when they run out;
 * a dead actor's entry stops without completing.
 */
#include "game/mission/actions/Anim.h"

#include "engine/base/Clock.h"
#include "game/npc/IBehaviorAble.h"

void Anim::LogicDelay() {
  ActionBase::LogicDelay();
  LookAtTargetLooked();
}

void Anim::LogicWork() {
  auto& entry = static_cast<AnimAction&>(*current);
  if (!behaviorAble->IsAlive()) {
    entry.stage = Stage::None;
  } else if (!entry.playback.Advance(entry.animElement, *behaviorAble, Time().Delta())) {
    Complete(entry);
  }
}
