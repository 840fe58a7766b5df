#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/scene/SceneObject.h"

class NpcController;

// Where a part of his body points, of which `axis` was that while he stood upright and looked forward. Zero without the
// part.
Vec3 PointsTo(const NpcController& person, HumanBone part, Vec3 axis);

// On the dead: nobody lies flat on his nose. Turns his head about his neck, as far as it goes, to where one looks at
// him from.
class RestingHead : public Component {
 public:
  static void Turn(NpcController& person, Vec3 towards);
  // Where his face would look then.
  static Vec3 GazeFor(const NpcController& person, Vec3 towards);

  void OnStart() override;
  void OnLateFrame() override;

 private:
  // First his head turns, then it nods a little.
  static Vec3 GazeAboutNeck(const NpcController& person, Vec3 towards);
  static Quat Nod(const NpcController& person, Vec3 gaze, Vec3 towards);
  void LayDown(SceneObject& head) const;

  Ref<NpcController> npc;
  Ref<SceneObject> carrier;  // a ship may turn with him
  Vec3 towards;              // seen from there
  Quat onChest;              // how the head lay there before it was turned
  bool pausesClip = false;   // which would turn it back in the frame of the cut

  DESCRIBE(RestingHead, (Component))
};
