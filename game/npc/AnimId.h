#pragma once

#include <string_view>

#include "game/npc/StateID.h"

class Animator;

// An animation id taken apart: "305" is variant 5 of the attacks. Text that is no number reads as 0.
struct AnimId {
  explicit AnimId(std::string_view text);

  // Sets the parameters of the controller "animators/Person".
  void PlayOn(Animator& animator) const;

  StateID family;
  int variant;
};
