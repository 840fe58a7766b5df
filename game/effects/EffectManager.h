#pragma once

#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/effects/EffectController.h"

// Plays particle effects by their ids in the Effect table, and reuses those that have ended. Every call gives null for
// an id or a template that is missing. Poses are as in `EffectController::SetTransform`.
class EffectManager : public TSingleton<EffectManager> {
 public:
  // A live time of 0 is endless: the caller hides it.
  EffectController* PlayEffect(std::string_view id, SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale,
                               float liveTime);
  // Always a new one, placed and hidden, for the caller to keep and play.
  EffectController* InitEffect(std::string_view id, SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale,
                               float liveTime);
  EffectController* PlayLockEffect(SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale);
  // A speech bubble with a picture of the Emoji table; with `perspective` it is seen through walls. The first comes
  // from the pool, and is red if it warns; the second is the caller's own.
  EffectController* PlayEmojiEffect(int emojiID, SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale,
                                    bool perspective, bool warns = false);
  EffectController* CreateEmojiEffect(int emojiID, SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale,
                                      bool perspective);

  // Keeps the pooled bubbles out of every picture, also those that come up meanwhile, or brings them back.
  void ShowBubbles(bool show);

  // A hidden one: the first that is free, else a new one. A new one that is `dependent` will live and die with a
  // parent, and doesn't join the pool.
  EffectController* GetEffectCtrl(std::string_view id, bool dependent);
  EffectController* CreateEffect(const EffectEntity* entity, bool dependent);

  // A blast leaves no dust of bullets in the air there: that of the one that caused it would hang before the fire.
  void SweepDustAway(Vec3 blast, float reach);

  // Of all pooled effects that are to be seen now, and of all that belongs to the stage, as on a wreck.
  std::vector<ParticleSystem*> CurStreams(const SceneObject* stage = nullptr) const;

  // Forgets the pooled effects, which are left to their scene.
  void ClearPool() {
    effectsCtrlPool.clear();
    showsBubbles = true;
  }

 private:
  // Those that are seen through walls have a camera of their own.
  int LayerOfPooled(const EffectController& bubble) const;

  bool showsBubbles = true;
  OrderedMap<const EffectEntity*, std::vector<Ref<EffectController>>> effectsCtrlPool;
};
