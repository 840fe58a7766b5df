#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/scene/SceneObject.h"

class NpcController;

// On a thing that comes down on the dead in the last picture, before one's eyes: a pigeon settles on him, or a bath
// duck on one who floats. Until then it isn't seen.
class LastTouch : public Component {
 public:
  HumanBone bone = HumanBone::Chest;
  float delay = 0.5f;       // seconds
  float turn = 0;           // degrees, from its right side to the lens
  Ref<SceneObject> flying;  // as which it comes; what has no wings falls

  // `eye`: from where one watches.
  static void Begin(const NpcController& dead, Vec3 eye);

  void OnStart() override;
  void OnFrame() override;

 private:
  Vec3 Perch(Quat rest) const;
  void Measure();
  void Show(bool shown) const;

  Ref<const NpcController> dead;
  Ref<SceneObject> wings;
  Vec3 right;  // in the picture
  Vec3 away;   // from the lens
  // Of what leans back like a card, from its foot to its upper edge.
  float depth = 0;
  float steepness = 0;
  float seconds = 0;
  bool isShown = false;
  bool hasSettled = false;
  Vec3 lastLimb;  // where he lay in the last frame

  DESCRIBE(LastTouch, (Component), bone, delay, turn, flying)
};
