#include "game/npc/props/PropDecorate.h"

#include "game/player/effects/Debris.h"

void PropDecorate::Trigger() {
  constexpr Bursting kShattered{.pieces = 34, .speed = 3.5f, .thickness = 0.012f, .bend = 0, .burns = false};
  const SceneObject* const whole = model && model->Descendant("broken") ? model->Descendant("whole") : nullptr;
  if (whole && !WasHacked()) ThrowPieces(*whole, GetCenterPoint()->Position(), kShattered);
  PropBase::Trigger();
}
