/*
 * Hands out effects by their id and keeps them for reuse in a pool for each table row. A request
 * takes an inactive effect from the pool or clones the row's prefab; the effect is then posed,
 * given its time and played. Nothing is ever handed back: an effect that hides itself is inactive
 * and so free again. Speech bubbles go the same way, but get a picture and a layer first. The pool
 * also serves to reach the effects in play, to sweep dust, switch the bubbles' layer or list
 * particle streams.
 */
#include "game/effects/EffectManager.h"

#include "engine/effects/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EffectEntity.h"
#include "game/effects/EmojiMgr.h"

namespace {

constexpr std::string_view kLockMarker = "134";
constexpr std::string_view kPooledBubble = "133";
constexpr std::string_view kRedBubble = "148";
constexpr std::string_view kPictureInBubble = "guadian/duihuakuang";

const EffectEntity* RowOf(std::string_view id) { return ConfigManager::Instance().GetEffectEntity(id); }

EffectController* ShowBubble(EffectController* bubble, int emojiID, SceneObject* parent, Vec3 pos, Vec3 eulerAngle,
                             float scale, bool perspective) {
  // Without the picture nothing is played, so a pooled bubble remains inactive and free.
  const SceneObject* const picture = bubble ? bubble->Object().Child(kPictureInBubble) : nullptr;
  if (!picture) return nullptr;
  if (auto* const renderer = picture->Find<Renderer>()) {
    renderer->SetMaterial(EmojiMgr::Instance().GetMaterial(emojiID));
  }
  bubble->SetTransform(parent, pos, eulerAngle, scale);
  // A pooled one may have been seen through walls the last time.
  bubble->SetLayer(perspective ? Layer_Special : bubble->entity->layer);
  bubble->Play();
  return bubble;
}

}  // namespace

EffectController* EffectManager::PlayEffect(std::string_view id, SceneObject* parent, Vec3 pos, Vec3 eulerAngle,
                                            float scale, float liveTime) {
  EffectController* const effect = GetEffectCtrl(id, parent != nullptr);
  if (!effect) return nullptr;
  effect->SetTransform(parent, pos, eulerAngle, scale);
  // Set for each play, as a reused effect still has the time of its last one.
  effect->SetLiveTime(liveTime);
  effect->Play();
  return effect;
}

EffectController* EffectManager::InitEffect(std::string_view id, SceneObject* parent, Vec3 pos, Vec3 eulerAngle,
                                            float scale, float liveTime) {
  // Makes a new one even if the pool has a free one. Without a parent it enters the pool unplayed,
  // so the next request for this id may take it.
  EffectController* const effect = CreateEffect(RowOf(id), parent != nullptr);
  if (!effect) return nullptr;
  effect->SetTransform(parent, pos, eulerAngle, scale);
  effect->SetLiveTime(liveTime);
  for (const ParticleSystem* const stream : effect->Object().FindAllBelow<ParticleSystem>()) stream->PreparePictures();
  return effect;
}

EffectController* EffectManager::PlayLockEffect(SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale) {
  // Pooled although it may get a parent. No time is set, so a new marker stays until it is hidden.
  EffectController* const marker = GetEffectCtrl(kLockMarker, /*dependent=*/false);
  if (!marker) return nullptr;
  marker->SetTransform(parent, pos, eulerAngle, scale);
  marker->Play();
  return marker;
}

EffectController* EffectManager::PlayEmojiEffect(int emojiID, SceneObject* parent, Vec3 pos, Vec3 eulerAngle,
                                                 float scale, bool perspective, bool warns) {
  EffectController* const bubble = GetEffectCtrl(warns ? kRedBubble : kPooledBubble, /*dependent=*/false);
  if (!ShowBubble(bubble, emojiID, parent, pos, eulerAngle, scale, perspective)) return nullptr;
  // Has to follow ShowBubble, which sets the layer that LayerOfPooled reads. It matters while
  // bubbles are switched off: the new one then goes to Layer_UI at once.
  bubble->SetLayer(LayerOfPooled(*bubble));
  return bubble;
}

EffectController* EffectManager::CreateEmojiEffect(int emojiID, SceneObject* parent, Vec3 pos, Vec3 eulerAngle,
                                                   float scale, bool perspective) {
  // Kept out of the pool, so it is not reused and ShowBubbles does not touch it.
  EffectController* const bubble = CreateEffect(RowOf(kRedBubble), /*dependent=*/true);
  return ShowBubble(bubble, emojiID, parent, pos, eulerAngle, scale, perspective);
}

int EffectManager::LayerOfPooled(const EffectController& bubble) const {
  // One seen through walls keeps its layer even while the others are switched off.
  if (bubble.Object().layer == Layer_Special) return Layer_Special;
  return showsBubbles ? bubble.entity->layer : Layer_UI;
}

void EffectManager::ShowBubbles(bool show) {
  // Remembered for bubbles that are played later; the loop moves those that exist, hidden ones
  // included.
  showsBubbles = show;
  for (const std::string_view id : {kPooledBubble, kRedBubble}) {
    auto* const bubbles = effectsCtrlPool.Find(RowOf(id));
    if (!bubbles) continue;
    for (const Ref<EffectController>& bubble : *bubbles) {
      if (bubble) bubble->SetLayer(LayerOfPooled(*bubble));
    }
  }
}

EffectController* EffectManager::GetEffectCtrl(std::string_view id, bool dependent) {
  const EffectEntity* const row = RowOf(id);
  if (auto* const pool = effectsCtrlPool.Find(row)) {
    // Effects destroyed meanwhile leave empty references, which the loop below would follow
    // without a check.
    std::erase_if(*pool, [](const Ref<EffectController>& effect) { return !effect; });
    for (const Ref<EffectController>& effect : *pool) {
      if (!effect->Object().IsActive()) return &*effect;
    }
  }
  // `dependent` counts only here, when no pooled effect was free.
  return CreateEffect(row, dependent);
}

EffectController* EffectManager::CreateEffect(const EffectEntity* entity, bool dependent) {
  // An unknown id has no row and ends as null, like a prefab that cannot be cloned, so callers
  // have to check.
  SceneObject* const object = entity ? CloneTemplate("particles/Scene/" + entity->prefab) : nullptr;
  if (!object) return nullptr;
  EffectController& effect = object->FindOrAdd<EffectController>();
  effect.Init(*entity);
  if (!dependent) effectsCtrlPool[entity].emplace_back(&effect);
  return &effect;
}

void EffectManager::SweepDustAway(Vec3 blast, float reach) {
  for (const auto& [entity, effects] : effectsCtrlPool) {
    for (const Ref<EffectController>& effect : effects) {
      if (effect && effect->IsDust() && Distance(effect->Object().Position(), blast) < reach) effect->Hide();
    }
  }
}

std::vector<ParticleSystem*> EffectManager::CurStreams(const SceneObject* stage) const {
  std::vector<ParticleSystem*> streams;
  if (stage) streams = stage->FindAllBelow<ParticleSystem>();
  for (const auto& [entity, effects] : effectsCtrlPool) {
    for (const Ref<EffectController>& effect : effects) {
      // Free effects are passed over. Those made for a parent are not in the pool and turn up only
      // if they hang below `stage`.
      if (!effect || !effect->Object().IsActiveInHierarchy()) continue;
      for (ParticleSystem* const stream : effect->Object().FindAllBelow<ParticleSystem>()) streams.push_back(stream);
    }
  }
  return streams;
}
