#pragma once

#include <optional>
#include <vector>

#include "engine/physics/CharacterJoint.h"

// What moves a limp body beside its weight. As he falls, his legs keep him stretched out for a moment, so that he
// topples with the blow instead of folding up. On the ground his limbs sink into one of the ways in which people lie.
class Muscles {
 public:
  void Add(CharacterJoint& joint) { joints.emplace_back(&joint); }

  // Before the first step of one who goes limp in a clip's fall: from here on only his weight lays him down.
  void GiveWay();
  // Likewise for one with bent legs: he sinks to the ground before he stretches out, if he has the room.
  void Collapse(bool hasRoom);
  // Likewise on a seat, where only his trunk sinks.
  void StaySeated() { isSeated = true; }
  bool IsSeated() const { return isSeated; }
  // Of one who is thrown through the air: his limbs stay bent, in one of several ways, until he comes down.
  void Tumble();

  // Whoever comes down flat on his face turns it to that side.
  void ShowFrontTo(Vec3 place) { onlooker = place; }

  // Before each step of the simulation, while he is limp.
  void Pull(Rigidbody& hips, Rigidbody& chest);

 private:
  void Fly();
  void Fall();
  void Settle(bool isOnBack);
  bool IsOnKnees(const Rigidbody& hips) const;
  void RollAside(Rigidbody& hips, Rigidbody& chest) const;

  std::vector<Ref<CharacterJoint>> joints;
  float strength = 1;     // of one who stood
  int flight = -1;        // the way in which he tumbles, while he does
  float secondsLimp = 0;  // less than 0 as long as his legs give way
  float secondsLying = 0;
  bool isSeated = false;
  bool isLeftDrawnUp = false;
  std::optional<Vec3> onlooker;
};
