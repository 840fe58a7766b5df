#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/npc/HitArea.h"

class NpcController;
struct KillPace;

// The victim's side of a kill under the X-ray: the flesh opens, the organ bursts, the flesh closes. A step that never
// reports its end is given up after a few seconds, so the slow motion always ends.
class XRayEnding : public Component {
 public:
  enum class Step { Waiting, Opening, Open, Bursting, Closing, Over };

  // The victim needs a skeleton with that area.
  void Init(NpcController& npc, HitArea area, const KillPace& pace);
  void OnFrame() override;
  void OnLateFrame() override;

  Step CurStep() const { return step; }
  void Open();
  // The rest follows by itself, until it is over.
  void Burst(Vec3 shot, Vec3 sight);
  // Doesn't wait until all has burst.
  void Close();

 private:
  void Enter(Step next);
  // Goes on to the following step, if `ended` is still the current one.
  std::function<void()> EndOf(Step ended);

  Ref<NpcController> victim;
  Step step = Step::Waiting;
  float secondsInStep = 0;
};
