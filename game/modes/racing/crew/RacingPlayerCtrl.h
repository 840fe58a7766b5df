#pragma once

#include "engine/scene/Component.h"

// The player at the wheel, in the armour that he wears. He leans into turns, and is pressed into his seat by a burst.
class RacingPlayerCtrl : public Component {
 public:
  // The values of the animator's "state".
  enum class State { None, DriveNormal, DriveBurst, TrunLeft, TurnRight };

  // Dresses him; his renderer is then on his own object.
  void Init();
  State CurState() const { return curState; }
  void ChangeState(State state);

 private:
  State curState = State::None;

  DESCRIBE(RacingPlayerCtrl, (Component))
};
