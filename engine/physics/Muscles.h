#pragma once

#include <optional>
#include <vector>

#include "engine/physics/CharacterJoint.h"

// What moves a limp body beside its weight. Flesh slows its joints, but holds nothing up. First the knees give way,
// then he tips over, and on the ground his legs slide out.
class Muscles {
 public:
  void Add(CharacterJoint& joint) { joints.emplace_back(&joint); }

  // Before the first step of one who goes limp in a clip's fall: his knees have given way already.
  void GiveWay();
  // Likewise on a seat, where only his trunk sinks.
  void StaySeated() { isSeated = true; }
  bool IsSeated() const { return isSeated; }
  // Of one who is thrown through the air: his limbs swing, each about a bent posture, until he strikes something.
  void Tumble();
  bool IsTumbling() const { return flight >= 0; }
  // Of one who falls far, on his back, for as long as he does.
  void Trail();

  // Whoever comes down on his front turns it to that side, if he still can.
  void ShowFrontTo(Vec3 place) { onlooker = place; }

  // Before each step of the simulation, while he is limp.
  void Pull(Rigidbody& hips, Rigidbody& chest);

 private:
  // Balancing on feet, knees or his seat; hanging while he falls, or over a thing.
  enum class Stance { Balancing, Hanging, Lying };

  static void StayDown(Rigidbody& hips, Rigidbody& chest);
  void Fly(const Rigidbody& hips);
  void Slacken(float shareOfLegs);
  void Sink();
  void FlingArms();
  void Settle(bool isFrontDown, Stance stance);
  Stance StanceOf(const Rigidbody& hips, const Rigidbody& chest) const;

  std::vector<Ref<CharacterJoint>> joints;
  int flight = -1;  // the way in which he tumbles, while he does
  float secondsInAir = 0;
  float sinking = 0;  // metres a second, of his hips in the step before
  float secondsLimp = 0;
  float secondsTilted = 0;  // since his back is no longer upright
  bool isSeated = false;
  float whirl = 0;          // the way in which he turns as his knees give way: 1 or -1, or not
  bool isFromClip = false;  // in the first step
  bool hasLain = false;
  bool isComingToRest = false;
  bool isLeftUppermost = false;  // of his sides, as he comes to lie
  int fling = 0;                 // the way in which he throws out his arms
  std::optional<Vec3> onlooker;
};
