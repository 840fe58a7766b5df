#pragma once

#include <optional>

#include "game/npc/PoseShift.h"

class Animator;
class NpcController;
class NpcPropController;
struct Blow;

// How a duellist bears himself beyond what his clips show, on the object of his `NpcController`.
//
// Clips hold every long gun alike, as if nobody looked through it. While he aims, his cheek lies on the stock, the
// scope of the gun that he really has is before his eye, and his fingers close round the grip. A hit that he survives
// throws him back at once. From then on he limps, and between his shots he holds a wound in his trunk.
class Bearing : public Component {
 public:
  bool aims = false;
  bool fires = false;
  std::optional<Vec3> target;  // what he points his gun at
  bool runs = false;
  bool holdsForeEnd = false;
  bool hasWon = false;  // and forgets his wound

  void Wince(const Blow& blow);
  bool IsWounded() const { return static_cast<bool>(wound); }

  void OnLateFrame() override;

 private:
  void Jolt(const Animator& figure);
  void Limp(const Animator& figure);
  void ClearFace(const Animator& figure, const SceneObject& gun);
  void HoldForeEnd(const Animator& figure, const NpcPropController& held);
  void HoldWound(const Animator& figure);
  void PointAtTarget(const Animator& figure, const SceneObject& gun, float share);
  void LookThroughScope(const Animator& figure, const NpcPropController& held);
  void Point(const Animator& figure, HumanBone bone, HumanBone next, Vec3 wanted, float share);

  PoseShift pose;
  float aiming = 0;  // how far he has the gun at his cheek, 0 to 1
  float lift = 0;    // by how much he points his gun higher than his clip, as a slope
  float gripping = 0;
  float holding = 0;
  Ref<SceneObject> wound;      // a marker on his body, and gone with it
  bool isWithinReach = false;  // of his hand
  Vec3 outOfWound;             // in the axes of his chest
  Vec3 shot;                   // the way of the bullet
  Vec3 twist;
  float secondsSinceHit = kInfinity;
};
