#pragma once

#include "game/npc/props/PropBase.h"

// Counts as set off, and gives no sign of itself before. A small thing that breaks flies apart.
class PropDecorate : public PropBase {
 public:
  Ref<SceneObject> spares;  // whom it would have cost his life: he is seen next in the film of the shot
  // Who trusts in it, or whom its sound leads to his death: while all of them live, the film of the shot goes on to
  // them.
  std::vector<Ref<SceneObject>> fells;
  bool shatters = false;    // when it breaks, though it is large enough for its pieces to bury somebody
  float spin = 0;           // degrees by which what is left of it turns on its foot, before it stands still
  bool fliesApart = false;  // with all that hangs below it, however large; for what a blast reaches

  const PropBase* Danger() const override;
  void Trigger() override;

 protected:
  bool Pulses() const override { return false; }

 private:
  Routine Spin();

  DESCRIBE(PropDecorate, (PropBase), spares, fells, shatters, spin, fliesApart)
};
