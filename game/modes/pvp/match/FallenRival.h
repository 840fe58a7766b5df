#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Camera;
class NpcController;

// On the camera of the player's own body, which is free while he lives. For a moment it shows from near how he falls
// whom the player has just felled in the midst of a match. The rifle's bolt takes his scope away for as long.
class FallenRival : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override { End(); }

  // From before his face, in a slower world.
  void Watch(NpcController& victim);
  bool IsWatched() const { return bool(rival); }

 private:
  void End();

  Ref<Camera> camera;
  Ref<NpcController> rival;
  Vec3 place;
  Vec3 gaze;
  float seconds = 0;
};
