#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class ParticleSystem;
struct EffectEntity;

// On the root of each effect that `EffectManager` makes. While its object is inactive, a pooled one is free for
// anybody.
class EffectController : public Component {
 public:
  const EffectEntity* entity = nullptr;
  float liveTime = 0;  // game seconds after which a play hides itself; 0 for never

  // Leaves it hidden.
  void Init(const EffectEntity& row);
  // From its beginning.
  void Play();
  // It can be played again afterwards, unless it is destroyed.
  void Hide(bool destroy = false);
  bool Loop() const { return liveTime == 0; }

  // With a parent the pose is local to it. Without, it is in the world, and the effect keeps the parent that it has.
  void SetTransform(SceneObject* parent, Vec3 pos, Vec3 eulerAngle, float scale);
  // The local pose of its first child, which holds the particles.
  void SetChildTrans(Vec3 pos, Vec3 euler, float scale);
  void SetLayer(int layer);
  // The colour of its dust and of the bits that fly: what it comes from.
  void Dye(Color color);
  bool IsDust() const { return isDust; }
  void SetLiveTime(float time) { liveTime = time; }

  void OnFrame() override;

 private:
  void PrepareBlast(float reach);

  std::vector<Ref<ParticleSystem>> particleSystems;
  float timer = 0;
  bool isDust = false;

  DESCRIBE(EffectController, (Component), liveTime)
};
