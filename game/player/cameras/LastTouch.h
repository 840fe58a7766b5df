#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/scene/SceneObject.h"

class NpcController;

// On a thing that comes down on the dead in the last picture, before one's eyes, like a bath duck on one who floats. A
// bird sits on him as that picture begins. Until then it isn't seen.
class LastTouch : public Component {
 public:
  HumanBone bone = HumanBone::Chest;
  float delay = 0.5f;    // seconds
  float turn = 0;        // degrees, from its right side to the lens
  bool perches = false;  // as a bird does

  // `eye`: from where one watches. Only after a cut can a bird have come.
  static void Begin(const NpcController& dead, Vec3 eye, bool isCut);

  void OnStart() override;
  void OnFrame() override;

 private:
  Vec3 Perch(Quat rest) const;
  void Measure();
  void Show(bool shown) const;

  Ref<const NpcController> dead;
  Vec3 right;  // in the picture
  // Of what leans back like a card, from its foot to its upper edge.
  float depth = 0;
  float steepness = 0;
  float seconds = 0;
  bool isShown = false;
  bool hasSettled = false;
  Vec3 lastLimb;  // where he lay in the last frame

  DESCRIBE(LastTouch, (Component), bone, delay, turn, perches)
};
