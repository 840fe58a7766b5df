#pragma once

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

struct BulletFlight;

// On a bird that sits: a bullet near it sends it up. It circles for a while, and comes back to where it sat.
class Skittish : public Component {
 public:
  inline static Event<const BulletFlight&> Alarmed;

  void OnStart() override;
  void OnDestroy() override;

 private:
  void HearBullet(const BulletFlight& bullet);
  Routine Circle(Vec3 away);

  Ref<SceneObject> flying;

  DESCRIBE(Skittish, (Component))
};
