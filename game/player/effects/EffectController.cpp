/*
 * Runs one effect made of particle systems. Init() takes its row, collects the systems and leaves
 * the object switched off. SetTransform() places it, Play() switches it on and restarts it, and
 * OnFrame() hides it when its time is up, unless it loops.
 */
#include "game/player/effects/EffectController.h"

#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/rows/EffectEntity.h"
#include "game/player/effects/Soot.h"

void EffectController::Init(const EffectEntity& row) {
  // Only the address is kept, so the row must outlive the effect.
  entity = &row;
  SetLayer(row.layer);
  const std::vector<ParticleSystem*> found = Object().FindAllBelow<ParticleSystem>();
  particleSystems.assign(found.begin(), found.end());
  Object().SetActive(false);
}

void EffectController::Play() {
  timer = 0;
  Object().SetActive(true);
  // The list already holds the nested systems, so each is restarted without its children.
  for (const Ref<ParticleSystem>& system : particleSystems) {
    if (system) system->Restart(WithChildren::No);
  }
  // Reads place and scale now, so SetTransform() has to come before Play(). Soot of 2 at scale 1.5
  // reaches 3 metres.
  if (entity && entity->soot > 0) LeaveSoot(Object().Position(), entity->soot * Object().Scale().x);
}

void EffectController::Hide(bool destroy) {
  if (destroy) return Destroy(Object());
  Object().SetActive(false);  // which stops and empties its particle systems
}

void EffectController::SetTransform(SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale) {
  if (parent) return GameObjectUtil::SetParent(Object(), parent, pos, Vec3::One * scale, eulerAngle);
  Object().SetPose(pos, Quat::Euler(eulerAngle));
  Object().SetLocalScale(Vec3::One * scale);
}

void EffectController::SetChildTrans(Vec3 pos, Vec3 euler, float scale) {
  SceneObject* const child = Object().Child(0);
  if (!child) return;
  child->SetLocalPose(pos, Quat::Euler(euler));
  child->SetLocalScale(Vec3::One * scale);
}

void EffectController::SetLayer(int layer) { GameObjectUtil::SetLayer(Object(), layer); }

void EffectController::OnFrame() {
  if (Loop()) return;
  timer += Time().Delta();
  if (timer >= liveTime) Hide();
}
