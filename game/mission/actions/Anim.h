#pragma once

#include "game/mission/actions/ActionBase.h"
#include "game/mission/actions/AnimElement.h"

// Plays a sequence of animations. An entry that was interrupted goes on from where it was.
class Anim : public ActionBase {
 public:
  struct AnimAction : ActionEntry {
    AnimElement animElement;
    AnimPlayback playback;

    DESCRIBE(AnimAction, (ActionEntry), animElement)
  };

  Anim() : ActionBase("Anim") {}

  std::vector<AnimAction> animActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(animActions); }
  void LogicDelay() override;
  void LogicWork() override;

  DESCRIBE(Anim, (Component), animActions)
};
