#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/modes/racing/car/CameraRacing.h"
#include "game/progression/modes/RacingObstacleType.h"

class RacingEffectCtrl;
class RacingZombieCtrl;
struct RacingObstacleEntity;

// Something in the car's way. A solid box costs the car speed and hit points, and the obstacle is thrown aside; a
// trigger around it turns walking zombies back and scrapes clinging ones off. The object's name tells its kind.
class RacingObstacleCtrl : public Component {
 public:
  bool apply = true;        // else it never shows
  float HurtValue = 0;      // the row's damage, where the kind has a row
  float SlowDownValue = 0;  // metres a second
  float HitPower = 0;       // how hard the car is knocked back
  // How hard, for each kilogram, and from where it is thrown: see `PushObstacle`.
  float MassForceProportion = 0;
  float MassForceProportionBurst = 0;
  Vec3 ExplosionDirection;
  float hideDuration = 2;  // seconds until it vanishes after a burst has struck it
  Vec3 travel;             // metres a second at which it comes along the road or crosses it, until it is struck
  std::string wreck;       // the model of what the car leaves of it, where that differs
  std::string fire;        // the template of what the blow sets off in it

  void OnCreate() override;
  void OnStep() override;
  void OnTriggerContact(Collider& other) override;

  // Of one that nobody strikes.
  Vec3 PlaceAfter(float seconds) const;
  // The first kind whose name is a part of the object's.
  RacingObstacleType GetObstacleType() const;
  CameraRacing::ShakeLevel GetShakeLevel2Car() const;
  float GetCurMassForceProportion() const;

  // The car calls it, after it has taken its own share of the blow.
  virtual void CollideWithCar();
  void Recycle();

  void RegisterChildEffect(RacingEffectCtrl& effect);
  void ShowChildEffects() const;

 protected:
  virtual void TriggerEnterLogic(Collider& other);

 private:
  void ScrapeOff(RacingZombieCtrl& zombie);
  void Vanish();
  void WhistleBy();

  const RacingObstacleEntity* entity = nullptr;
  bool hasPassed = false;
  std::vector<Ref<RacingEffectCtrl>> childEffectList;
  std::vector<Ref<RacingZombieCtrl>> hitedZombiesPool;

  DESCRIBE(RacingObstacleCtrl, (Component), apply, HurtValue, SlowDownValue, HitPower, MassForceProportion,
           MassForceProportionBurst, ExplosionDirection, hideDuration, travel, wreck, fire)
};
