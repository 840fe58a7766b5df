#pragma once

#include <array>
#include <utility>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/Repose.h"

class Animator;
class NpcController;

// How the bones of a figure are turned, and where its hips are.
struct BonePlaces {
  Ref<SceneObject> hips;
  Vec3 place;
  std::vector<std::pair<Ref<SceneObject>, Quat>> turns;  // on the bone above

  static BonePlaces Of(const Animator& figure);
  void Restore() const;
};

// The bones of one who has died, as they lie in a repose at some place.
class LaidBody {
 public:
  // What of him must not be in a thing: from joint to joint.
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

  // Points of those parts, of him and of all the dead near him.
  static std::vector<Vec3> PlacesOfDeadAbout(const NpcController& person);

  // Water bears nobody's head beyond the edge of a pier.
  static bool HasGroundBelowHead(const NpcController& person);

  explicit LaidBody(const NpcController& person);

  // `top`: of what holds him, over the ground.
  void Lay(const Repose& repose, Vec3 place, Vec3 towardsHead, float top = 0);
  // On the ground, where his bones are.
  void StayAsHeLies();
  // Whether no part of him is in anything, and his trunk lies on something.
  bool Fits() const;
  // From now on neither a clip nor his weight moves his bones.
  static void HoldStill(NpcController& person);

 private:
  using Bones = std::array<HumanBone, 3>;
  using Front = std::array<float, 14>;  // metres from his spine's axis, from its upper end to its lower one

  static Front FrontOf(const NpcController& person);
  SceneObject& Bone(HumanBone bone) const;
  Vec3 At(HumanBone bone) const { return Bone(bone).Position(); }
  void Point(HumanBone bone, Vec3 along, Vec3 front) const;
  void Turn(HumanBone bone, const Repose::Trunk& part) const;
  void LeanBack() const;
  float GroundBelow(Vec3 point) const;
  Vec3 Rest(HumanBone bone, HumanBone end, Vec3 wanted, float thickness) const;
  void LayArm(const Bones& bones, const Repose::Limb& limb) const;
  float SunkInFront(Vec3 place) const;
  void LiftOffFront(const Bones& arm, Vec3 bend) const;
  void LayLeg(const Bones& bones, const Repose::Limb& limb) const;

  const Animator& animator;
  const NpcController* wearer;
  Quat frame;
  Vec3 middle;  // on the ground, below his hips
  float floor = 0;
  Held held = Held::ByGround;
  float highest = 0;  // over it, of what may lie below him
  Front front;
};
