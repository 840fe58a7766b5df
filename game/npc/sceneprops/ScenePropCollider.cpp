/*
 * Ties a collider of the model to its prop: Init prepares tag and collider, and later contacts and
 * blows go on to propCtrl while it exists.
 */
#include "game/npc/sceneprops/ScenePropCollider.h"

#include "engine/physics/Collider.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"

void ScenePropCollider::Init(ScenePropController& prop) {
  propCtrl = &prop;
  Object().tag = Tag_Prop;
  CurCollider()->SetEnabled(true);
  CurCollider()->seeksContacts = false;  // until it falls
}

void ScenePropCollider::OnTriggerContact(Collider& other) {
  if (propCtrl) propCtrl->OnContact(other);
}

void ScenePropCollider::OnHit(const Blow& blow) {
  AudioManager::Instance().PlaySound3D(GameSound::GasBroke, blow.point);
  if (propCtrl) propCtrl->OnHit(blow);
}

// Foretells whether this blow would set the prop off: with curHp 1, damage 1 does and 0.5 does
// not.
bool ScenePropCollider::GivesWay(const Blow& blow) const {
  return propCtrl && !propCtrl->isActive && !propCtrl->invincible2Player && propCtrl->curHp <= blow.damage;
}

Collider* ScenePropCollider::CurCollider() const { return Object().Find<Collider>(); }
