/*
 * Sets off an actor's bomb in two steps: `BeginWork` frightens those around, and the first
 * `LogicWork` brings flash, sound and damage. `hasGoneOff` belongs to the component and not to an
 * entry, so one blast uses it up for all entries. People nearby are hit before the actor himself,
 * both through `HitPerson`, which adds a push to the damage.
 */
#include "game/npc/actions/Bomb.h"

#include <algorithm>

#include "game/combat/IPlayer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Flinch.h"
#include "game/npc/IVehicle.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/TorsoBlow.h"
#include "game/npc/props/PropBase.h"

namespace {

constexpr std::string_view kBlastEffect = "101";
constexpr float kBlastSeconds = 9;
constexpr float kSmallestBlast = 0.6f;
constexpr float kReachOfLargest = 5;  // metres: a letter's blast hides nobody for long
constexpr float kBlastForce = 60;
// The push comes from this far below the bomb, so that it lifts.
constexpr float kBlastDepth = 1.5f;

}  // namespace

// Tries the triggers on a made-up death of this actor without sending it, so asking sets nothing
// off. One and the same entry must both react to the death and reach the other.
bool Bomb::TakesAlong(const SceneObject& other) const {
  MissionEvent death;
  death.eventType = MissionEventType::目标死亡;
  death.sender = &Object();
  return &other != &Object() && std::ranges::any_of(bombActions, [&](const BombAction& entry) {
    return AnyMatches(entry.triggerEvents, death) && Distance(other.Position(), Object().Position()) <= entry.ATKRadius;
  });
}

void Bomb::BeginWork() {
  BombAction& entry = Entry();
  entry.originWaitTime = 0;
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->CreatePanic(Object().Position(), entry.panicRadius, entry.panicLevel);
  }
}

void Bomb::LogicWork() {
  if (std::exchange(hasGoneOff, true)) return;
  const Vec3 center = Object().Position();
  // Only the picture is clamped, not the damage: a radius of 2 gives 0.4 and is drawn at 0.6, 4
  // gives 0.8, and 5 or more gives 1.
  const float size = std::clamp(Entry().ATKRadius / kReachOfLargest, kSmallestBlast, 1.0f);
  EffectManager::Instance().PlayEffect(kBlastEffect, nullptr, center, Vec3::Zero, size, kBlastSeconds);
  AudioManager::Instance().PlaySound3D(GameSound::YoutongBomb, center);
  DuckFrom(center);
  HitAllInReach(Entry());
  // `HitAllInReach` has left him out, so he is hit here, for all the health that he has left.
  if (npcCtrl) {
    HitPerson(*npcCtrl, npcCtrl->curHp);
    // A bullet may have set it off. In the flash one still sees him as he was.
    After(Wait::Seconds(NpcWounds::kSecondsInFlash), [this] {
      if (npcCtrl) NpcWounds::Blacken(*npcCtrl);
    });
  }
  Complete(Entry());
}

void Bomb::HitAllInReach(const BombAction& entry) const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const Vec3 center = Object().Position();
  const auto reaches = [&](const SceneObject& object) {
    return Distance(object.Position(), center) <= entry.ATKRadius;
  };
  const Blow blow{.damage = npcCtrl ? npcCtrl->AttackOf(entry.ATKValue) : entry.ATKValue,
                  .hitType = HitType::NpcBomb,
                  .attacker = npcCtrl};

  // The loops run over copies, so that a hit which changes the mission's lists can't upset them.
  for (const Ref<NpcController>& npc : std::vector(mission->AllNpcList)) {
    if (npc && npc != npcCtrl && reaches(npc->Object())) HitPerson(*npc, blow.damage);
  }
  for (const Ref<IVehicle>& vehicle : std::vector(mission->AllVehicleList)) {
    if (vehicle && reaches(vehicle->CurTransform())) vehicle->OnHit(blow);
  }
  for (const Ref<PropBase>& prop : std::vector(mission->AllPropList)) {
    if (prop && reaches(prop->Object())) prop->OnHit(ByPlayer::No);
  }
  if (const Ref<IPlayer> player = IPlayer::Current; player && reaches(player->CurTransform())) {
    player->OnHit(blow);
    if (npcCtrl) npcCtrl->ShowAsAttacker();
  }
}

void Bomb::HitPerson(NpcController& victim, float damage) const {
  Blow blow = TorsoBlow(victim, damage, kBlastForce, HitType::NpcBomb);
  // The direction needs the point that `TorsoBlow` has set, so it is worked out before that point
  // is overwritten.
  blow.direction = Normalize(blow.point - (Object().Position() - Vec3::Up * kBlastDepth));
  blow.point = victim.Object().Position();
  victim.OnHit(blow);
}
