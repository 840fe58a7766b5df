#pragma once

#include "engine/scene/Component.h"

struct BulletFlight;

// The root of what moves in a district without being part of any mission. Nothing below it has a collider, and nobody
// comes to harm. When a mission has loaded, all that `GivesWay` and would disturb it is removed; outside the campaign,
// where nobody can tell beforehand where the fight will go, all of it.
class CityLife : public Component {
 public:
  inline static Ref<CityLife> Instance;

  void OnCreate() override;
  // Frightens the people along its way.
  void TakeFright(const BulletFlight& bullet) const;

 private:
  void MakeRoom();

  DESCRIBE(CityLife, (Component))
};
