#pragma once

#include <utility>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/RagdollState.h"
#include "game/npc/Support.h"

class Animator;
class NpcController;

// On one who has died: lays him out for the last picture, as a film's director would between two shots. Where and how
// he falls chooses the way, and each of his limbs comes to rest on the ground that is below it. At the cut he lands.
class Tableau : public Component {
 public:
  // Who was seen lying stays about as he lay.
  enum class Seen { Falling, Lying };
  // In the picture.
  enum class HeadAt { Left, Right };

  // What of a body must not be in a thing: from joint to joint.
  static constexpr std::pair<HumanBone, HumanBone> kParts[] = {{HumanBone::Hips, HumanBone::Chest},
                                                               {HumanBone::Chest, HumanBone::Head},
                                                               {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg},
                                                               {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg},
                                                               {HumanBone::LeftLowerLeg, HumanBone::LeftFoot},
                                                               {HumanBone::RightLowerLeg, HumanBone::RightFoot},
                                                               {HumanBone::LeftUpperArm, HumanBone::LeftLowerArm},
                                                               {HumanBone::RightUpperArm, HumanBone::RightLowerArm},
                                                               {HumanBone::LeftLowerArm, HumanBone::LeftHand},
                                                               {HumanBone::RightLowerArm, HumanBone::RightHand}};

  // False if he has no room for any; then he stays as he is. He rather lies open to `eye`, from where his head is at
  // `headAt`. Where several ways fit as well, `taste` chooses.
  static bool Arrange(NpcController& person, Seen seen, Vec3 eye, HeadAt headAt, int taste);
  // As if nothing had been done.
  static void Undo(NpcController& person);

  // From where one sees his face and the arm that he has flung out.
  Vec3 OpenSide() const { return openSide; }

  void OnLateFrame() override;

 private:
  struct Bend {
    Ref<SceneObject> bone;
    Quat from;
    Quat to;
  };
  struct Before {
    RagdollState state = RagdollState::Ragdolled;
    Vec3 hips;
    std::vector<std::pair<Ref<SceneObject>, Quat>> bones;

    void Restore(const NpcController& person) const;
  };

  void LetSink(const Animator& figure, Held held, Seen seen);

  Vec3 openSide;
  Before before;
  std::vector<Bend> sinking;
  float seconds = 0;
};
