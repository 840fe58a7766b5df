#pragma once

#include "game/npc/actions/ActionBase.h"
#include "game/npc/actions/AnimElement.h"

// Plays a sequence of animations. An entry that was interrupted goes on from where it was, but one that answers a
// fright begins anew with each.
class Anim : public ActionBase {
 public:
  struct AnimAction : ActionEntry {
    AnimElement animElement;
    // For a template that many share. Each actor takes one of these in place of `animElement`, and up to `stagger`
    // seconds more of delay: by his name, so that he does the same at every try.
    std::vector<AnimElement> oneOf;
    float stagger = 0;

    AnimPlayback playback;

    DESCRIBE(AnimAction, (ActionEntry), animElement, oneOf, stagger)
  };

  Anim() : ActionBase("Anim") {}

  std::vector<AnimAction> animActions;

 private:
  std::vector<ActionEntry*> Entries() override { return AllOf(animActions); }
  void Init(ActionEntry& entry) override;
  void LogicDelay() override;
  void BeginWork() override;
  void LogicWork() override;

  void TakeFrightInOwnWay(AnimAction& entry) const;

  DESCRIBE(Anim, (Component), animActions)
};
