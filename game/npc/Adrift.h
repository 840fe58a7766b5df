#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/npc/LaidBody.h"

// On one who has died and fallen into water: he comes to float in it to the half, limbs loose and clothes wet, and the
// waves rock him. The surface itself is as solid as the ground, and he would lie on it as on a floor.
class Adrift : public Component {
 public:
  // Once he has come down to the water. Says whether he floats.
  static bool Take(NpcController& person);
  // For the next picture: already at rest there, from however high he was to fall.
  static bool TakeAtOnce(NpcController& person);

  void OnLateFrame() override;

 private:
  static Adrift* Begin(NpcController& person, float highest);
  void SinkArms() const;
  void SplashOnceDown();
  void SoakClothes(float passed);
  void Rock() const;
  Vec3 PlaceAfter(float passed) const;

  BonePlaces from;
  BonePlaces to;
  Vec3 speed;  // with which his hips came down, in metres a second
  float seconds = 0;
  float soaked = 0;             // from 0 to 1
  std::optional<Vec3> surface;  // below him, until he has struck it
  Vec3 chestAfloat;             // where it comes to lie
  bool stoodInWater = false;    // or swam, when he was shot
};
