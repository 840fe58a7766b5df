#pragma once

#include <optional>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/base/Event.h"
#include "engine/physics/Pose.h"
#include "engine/scene/SceneObject.h"

class NpcController;

// On a person who goes into a pool or may fall into the sea: who dies there floats.
class Floats : public Component {
  DESCRIBE(Floats, (Component))
};

// Added to a person as he dies, it sees him to the ground. A clip knows nothing of slopes, things and edges, so he is
// tilted with the ground, and goes limp as soon as his fall meets anything, at last the ground itself. Soft shadows
// gather under him as he comes down, and one hears him land.
class Corpse : public Component {
 public:
  inline static Event<> Landed;  // in the film of a death

  void Init(NpcController& person);
  void OnLateFrame() override;
  void OnDestroy() override;

  // Of what carries him away, in metres a second.
  float Speed() const { return speed; }

  // In a film.
  bool HasBeenSeenLanding() const { return hasBeenSeenLanding; }

  // How deep one who stands in a pool stands in it. Its water is as solid as the ground, and he can't fall there.
  static float DepthInPool(const NpcController& person);
  // Marks the place with rings if his head is under water, and tells it.
  static std::optional<Vec3> SplashIfSunk(const NpcController& person);

 private:
  struct Shade {
    HumanBone from;
    HumanBone to;      // the same for a hand or a foot
    float radius;      // of the limb, in metres
    float beyond = 0;  // likewise, by which it is longer than its bone
    Ref<SceneObject> ground;
  };

  Vec3 PlaceOf(HumanBone bone) const;
  void LieOnSlope();
  void ComeDown();
  void StepUp();
  bool HasMetSomething() const;
  bool IsBeyondEdge() const;
  bool IsCarried();
  void ComeUp();
  void FallFlat() const;
  void HoldUpHead() const;
  void Lay(const Shade& shade) const;
  void ListenForGround(float rise);
  bool IsTrunkDown() const;
  void RaiseDust() const;
  void ShakeThings() const;

  Ref<NpcController> npc;
  std::vector<Shade> shades;
  Vec3 lastChest;
  Pose lastCarrier;
  Quat tilt;
  float secondsStill = 0;
  float speed = 0;
  float sinking = 0;  // metres a second
  float depth = 0;    // from which he still has to come up
  Vec3 wayOut;        // aside, for each metre of it
  float hardest = 0;  // metres a second that he has fallen at
  bool isInPit = false;
  bool isFalling = false;
  bool hasLanded = false;
  bool hasBeenSeenLanding = false;
};
