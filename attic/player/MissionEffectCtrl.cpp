/*
 * Clones an effect of the table at the start and keeps it looping. The layer and the new parent
 * are set afterwards; an unknown effect id skips all of it.
 */
#include "attic/player/MissionEffectCtrl.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/scene/Template.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EffectEntity.h"

void MissionEffectCtrl::OnStart() {
  const EffectEntity* const row = ConfigManager::Instance().GetEffectEntity(effectEntityId);
  if (!row) return;
  Spawn(*row);
  GameObjectUtil::SetLayer(Object(), row->layer);
  if (parentContainer) Object().SetParent(parentContainer.Get());
}

void MissionEffectCtrl::Spawn(const EffectEntity& row) {
  const SceneObject* const original = LoadTemplate("particles/Scene/" + row.prefab);
  // A missing template only leaves out the effect: OnStart still sets the layer and the parent.
  if (!original) return;

  SceneObject* const container = effectContainer ? effectContainer.Get() : &Object();
  SceneObject& effect = GameObjectUtil::Clone(*original, container, Vec3::Zero, original->LocalScale());
  // The search already returns the nested systems, so each is played without its children.
  for (ParticleSystem* const system : effect.FindAllBelow<ParticleSystem>()) {
    system->loop = true;
    system->Play(WithChildren::No);
  }
}
