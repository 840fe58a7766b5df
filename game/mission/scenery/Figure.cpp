/*
 * Starts the figure's one animation if it has an `Animator`, and gives it a `Face` and a `Grasp`.
 */
#include "game/mission/scenery/Figure.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/AnimId.h"
#include "game/npc/Face.h"
#include "game/npc/Grasp.h"

void Figure::OnStart() {
  if (Animator* const animator = Object().Find<Animator>()) AnimId(animId).PlayOn(*animator);
  Object().FindOrAdd<Face>();
  Object().FindOrAdd<Grasp>();
}
