#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/physics/PhysicsWorld.h"

// What a bullet does to things of one tag.
struct StreetImpact {
  std::string tag;
  Ref<SceneObject> effect;  // a template
  std::shared_ptr<AudioClip> sound;
  Ref<DecalRenderer> marks;  // may be absent
  float markSize = 0.2f;
  bool stopsBullet = true;

  DESCRIBE(StreetImpact, (), tag, effect, sound, marks, markSize, stopsBullet)
};

// The shots of the trial street: rays that fell people, pass through glass and mark what they meet.
class StreetRifle : public Component {
 public:
  LayerMask layers;
  float range = 500;
  float impulse = 0;  // newton seconds
  Ref<AudioSource> report;
  std::vector<StreetImpact> impacts;  // the last serves all tags that have none

  void Fire(const Ray& ray);

 private:
  void Show(const StreetImpact& impact, const RayHit& hit);

  std::vector<RayHit> hits;

  DESCRIBE(StreetRifle, (Component), layers, range, impulse, report, impacts)
};
