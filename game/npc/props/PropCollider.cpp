/*
 * Passes hits on this object on to the prop that Init has tied to it. Without a prop, hits do
 * nothing, and the name is that of the object itself.
 */
#include "game/npc/props/PropCollider.h"

#include "engine/physics/Collider.h"
#include "game/core/Layers.h"
#include "game/npc/props/PropBase.h"

void PropCollider::Init(PropBase& prop) {
  propBase = &prop;
  Object().tag = Tag_Prop;
}

PropBase* PropCollider::GetProp() const { return propBase.Get(); }

void PropCollider::OnHit(const Blow& blow) {
  // Hits of other types still set the prop off, but not as the player's doing.
  const bool isShot = blow.hitType == HitType::Bullet || blow.hitType == HitType::RPG;
  if (propBase) propBase->OnHit(isShot ? ByPlayer::Yes : ByPlayer::No);
}

bool PropCollider::GivesWay(const Blow& /*blow*/) const {
  return propBase && !propBase->IsTrigger() && !propBase->shieldPlayer;
}

std::string PropCollider::GetName() const { return (propBase ? propBase->Object() : Object()).name; }

Collider* PropCollider::CurCollider() const { return Object().Find<Collider>(); }
