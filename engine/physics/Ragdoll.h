#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Muscles.h"
#include "engine/physics/RagdollRig.h"
#include "engine/physics/Rigidbody.h"

// Gives the skeleton below its object the colliders, bodies and joints of a person, all ordinary components on the
// bones: `<Ragdoll rig="woman"/>`. At first they are triggers that follow the animation and seek no contacts.
class Ragdoll : public Component {
 public:
  std::shared_ptr<RagdollRig> rig;
  Muscles muscles;

  void OnCreate() override;
  void OnStep() override;

  // For one that is added by code. The skeleton must stand in its rest pose, as it does right after cloning.
  void Fit(std::shared_ptr<RagdollRig> build);

  // Limp, the bodies are free and solid, and the colliders without a body of their own are off. Whatever else moves
  // the bones must be switched off by the caller.
  void SetLimp(bool limp);
  // Once a frame, as long as a clip moves the bones: going limp, the bodies keep the speed that it gave them.
  void FollowClip(float seconds);
  // Before the first step of one who goes limp on a seat: hips and legs stay where they are, and the trunk sinks as far
  // as it bends.
  void HoldByHips();
  bool IsLimp() const { return isLimp; }
  bool IsAtRest() const;  // limp, and no longer moving
  // Of hips and chest, in metres a second, while limp.
  float Speed() const;

  // While limp: off the ground as a whole, spinning about its hips with bent limbs, in metres and radians a second.
  void Throw(Vec3 velocity, Vec3 spin);
  // In the air, while limp: he turns over no more, but on his back.
  void FallFlat(float seconds);
  // A blow in newton seconds on one of its colliders, while limp. A light limb takes what it can and passes the rest on
  // towards the hips, so that a hit in the hand doesn't whirl the arm round.
  void Push(const Collider& struck, Vec3 point, Vec3 impulse);

  const std::vector<Ref<Collider>>& Colliders() const { return colliders; }  // in the order of the rig

 private:
  SceneObject* Bone(const std::string& name) const;
  void AddLimb(const RagdollRig::Limb& limb, SceneObject& bone);
  void NoteJoints();
  void SoftenTrunk();
  void FreeCaughtLimbs();

  std::vector<Ref<Collider>> colliders;
  std::vector<Ref<Rigidbody>> bodies;
  std::vector<Pose> followed;  // where the clip had the bodies in the last frame
  std::vector<Vec3> sockets;   // where each is joined to the next, in the space of that one
  std::vector<float> secondsTorn;
  bool isLimp = false;

  DESCRIBE(Ragdoll, (Component), rig)
};
