#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

class ParticleSystem;

// An obstacle that blows up when it is told to, and can be used again. The race doesn't know it: whoever sets it on the
// road also calls it.
class RacingObstacleInfo : public Component {
 public:
  NAMED_MEMBER_ENUM(ObstacleEnum, None, Block, Springboard, Complete, Fall, WarningFall);

  ObstacleEnum Type = ObstacleEnum::None;
  Ref<ParticleSystem> ExplosionPartical;
  float MassForceProportion = 0;  // see `PushObstacle`
  Vec3 ExplosionDirection;

  // Hides it once it lies far behind the car, or has fallen off the road.
  void OnStep() override;

  void Activate();
  void Hide() { Object().SetActive(false); }
  void CollideWithCar();
  // Shows its child "YouTongBaoZha" in place of "BossOilDrum".
  void DoBomb();

  DESCRIBE(RacingObstacleInfo, (Component), Type, ExplosionPartical, MassForceProportion, ExplosionDirection)
};
