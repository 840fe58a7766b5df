#pragma once

#include "engine/scene/Component.h"

// The root of what moves in a district without being part of any mission. Nothing below it has a collider. When a
// mission has loaded, all that `GivesWay` and would disturb it is removed; outside the campaign, where nobody can tell
// beforehand where the fight will go, all of it.
class CityLife : public Component {
 public:
  void OnCreate() override;

 private:
  void MakeRoom();

  DESCRIBE(CityLife, (Component))
};
