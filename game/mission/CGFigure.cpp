/*
 * Plays a clip on the body, at creation and at each later call of Perform, which adds the Animator
 * and its controller where they are missing.
 */
#include "game/mission/CGFigure.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "game/npc/AnimId.h"

void CGFigure::OnCreate() { Perform(clip); }

void CGFigure::Perform(const std::string& newClip) {
  clip = newClip;
  Animator& animator = Object().FindOrAdd<Animator>();
  if (!animator.controller) animator.controller = Resources().Load<AnimatorController>("animators/Person");
  AnimId(clip).PlayOn(animator);
}
