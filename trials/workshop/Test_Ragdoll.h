#pragma once

#include "engine/scene/SceneObject.h"

class Collider;

// Lets the figure on its object fall, by the `Ragdoll` beside it.
class Test_Ragdoll : public Component {
 public:
  Ref<SceneObject> shooter;   // the blow goes the way that it looks: a camera, for one
  Ref<SceneObject> hitPoint;  // a bone
  float force = 10;           // newton seconds

  void HandleRagdoll(bool limp);
  void RagdollBtn() { HandleRagdoll(true); }
  void SimulationDie() { HandleRagdoll(true); }
  // The event of the shooting clips.
  void DoShoot();

  DESCRIBE(Test_Ragdoll, (Component), shooter, hitPoint, force, HandleRagdoll, RagdollBtn, SimulationDie, DoShoot)
};
