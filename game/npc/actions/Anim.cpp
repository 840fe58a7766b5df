/*
 * Plays an entry's sequence frame by frame until its playback reports the end, then completes the
 * entry. What differs from actor to actor is settled once, in `Init`. An entry that a fright can
 * trigger is also adapted to the person each time its work begins.
 */
#include "game/npc/actions/Anim.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/AnimId.h"
#include "game/npc/NpcController.h"

void Anim::Init(ActionEntry& entry) {
  ActionBase::Init(entry);
  auto& own = static_cast<AnimAction&>(entry);
  // Both draws come from this one generator, so their order affects the result. Actors of the same
  // name get the same delay and sequence.
  RandomGenerator chance(std::hash<std::string>()(Object().name));
  own.delay += chance.Range(0.0f, own.stagger);
  if (!own.oneOf.empty()) own.animElement = own.oneOf[chance.Index(own.oneOf.size())];
}

void Anim::LogicDelay() {
  if (static_cast<AnimAction&>(*current).stagger > 0) PlayIdleAnim();
  ActionBase::LogicDelay();
  LookAtTargetLooked();
}

void Anim::BeginWork() {
  const auto isFright = [](const EventCue& cue) { return cue.event.eventType == MissionEventType::受恐慌; };
  if (!std::ranges::any_of(current->triggerEvents, isFright)) return;
  auto& entry = static_cast<AnimAction&>(*current);
  entry.playback = AnimPlayback();
  TakeFrightInOwnWay(entry);
}

// Levels have all of them duck. Whom a rule names does as his level says: a player may wait for it.
void Anim::TakeFrightInOwnWay(AnimAction& entry) const {
  constexpr std::string_view kDucks = "616";
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!npcCtrl || !mission || mission->CheckTarget(npcCtrl.Get()) || mission->CheckProtectTarget(npcCtrl.Get())) return;
  for (AnimElement::AnimParam& animation : entry.animElement.animParams) {
    if (animation.id == kDucks) animation.id = AnimId::OfFright(npcCtrl->Name());
  }
}

void Anim::LogicWork() {
  auto& entry = static_cast<AnimAction&>(*current);
  // Death ends the work without `Complete`, so the completion events aren't thrown.
  if (!behaviorAble->IsAlive()) {
    entry.stage = Stage::None;
  } else if (!entry.playback.Advance(entry.animElement, *behaviorAble, Time().Delta())) {
    Complete(entry);
  }
}
