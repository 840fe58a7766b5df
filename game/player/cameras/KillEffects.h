#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

class EffectController;
class KillFlight;
class KillLens;
class KillVictim;
class ParticleSystem;
class SceneObject;

// The particles and sounds of the last bullet: its trail, the rings in the air, and what bursts out of the victim. They
// keep their pace while the world all but stands still.
class KillEffects {
 public:
  KillEffects(const KillVictim& victim, const KillFlight& flight, const KillLens& lens, SceneObject& bullet);

  void OnFrame();
  void PlayImpact();
  // As the bullet comes out of him.
  void PlayExit();
  // Out of somebody else, on its way to him.
  void PlayPassage();

 private:
  EffectController* Play(std::string_view id, SceneObject* parent, Vec3 position, Vec3 angles, float scale,
                         float seconds);
  void PlayAtBullet(std::string_view id, Vec3 place, float share = 1);

  const KillVictim& victim;
  const KillFlight& flight;
  const KillLens& lens;
  SceneObject& bullet;
  Ref<EffectController> trail;
  std::vector<Ref<ParticleSystem>> rings;
  std::vector<Ref<ParticleSystem>> streams;
  std::vector<Ref<ParticleSystem>> earlier;  // a blast that stood still would fill the background
};
