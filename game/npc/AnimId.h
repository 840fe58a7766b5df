#pragma once

#include <string>
#include <string_view>

#include "game/npc/StateID.h"

class Animator;

// An animation id taken apart: "305" is variant 5 of the attacks. The dances, "special_1" and on, are families of their
// own, from 31 on. Other text reads as 0.
struct AnimId {
  // The plain one with which people stand, walk or run; empty for any other state.
  static std::string OfPerson(StateID state);

  // How that person takes fright, always in the same way: ducking, shrinking back, staring, pointing or crouching.
  static std::string OfFright(std::string_view name);
  // Whether one who plays it is seen to be afraid, or at least on his guard.
  bool ShowsFright() const;

  static bool IsOne(std::string_view text);
  explicit AnimId(std::string_view text);

  // Sets the parameters of the controller "animators/Person".
  void PlayOn(Animator& animator) const;

  StateID family;
  int variant;
};
