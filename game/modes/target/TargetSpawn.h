#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"
#include "game/modes/target/TargetBase.h"

// A place of a range at which boards rise, one at a time. Its x points away from the player.
class TargetSpawn : public Component {
 public:
  NAMED_MEMBER_ENUM(TargetMode, Static, Move, Both);

  TargetMode targetMode = TargetMode::Static;
  float moveDuration = 1;  // seconds from side to side
  float moveDis = 0;       // metres from the middle to either side
  Ref<TargetBase> target;  // absent while the place is free

  // In place of the one that it holds. `course` needs only its callbacks. Where some boards slide, a lively one
  // always does.
  void CreateTarget(BoardColor color, std::string name, TargetBase::Course course, bool isLively = false);
  void HideTarget() const;
  void ClearChild() const { Object().DestroyChildren(); }

 private:
  bool CheckTargetMove() const;

  DESCRIBE(TargetSpawn, (Component), targetMode, moveDuration, moveDis)
};
