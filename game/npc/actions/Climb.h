#pragma once

#include "game/npc/actions/Movement.h"

// Takes an actor straight from point to point without turning it. It has arrived when the height is right.
class Climb : public Movement {
 public:
  struct ClimbAction : MoveAction {
    Ref<SceneObject> prop;  // the trap, such as a ladder, that takes the climber with it when it goes off

    DESCRIBE(ClimbAction, (MoveAction), prop)
  };

  Climb() : Movement("Climb") {}

  std::vector<ClimbAction> climbActions;

 private:
  enum class Link { Off, On };

  std::vector<ActionEntry*> Entries() override { return AllOf(climbActions); }
  bool Prepare() override;
  void LogicMove() override;
  void DoComplete() override;
  void LinkToProp(Link link);

  const Ref<SceneObject>& Prop() const { return static_cast<ClimbAction*>(current)->prop; }

  DESCRIBE(Climb, (Component), climbActions)
};
