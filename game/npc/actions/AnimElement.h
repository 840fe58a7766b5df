#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Scalar.h"

class IBehaviorAble;

// A sequence of animations. A level writes each as `id:seconds`, or `id:seconds:once`, and may add `for:seconds` and
// `random`: "110:6 614:7 for:60". Without `for` it lasts as long as all its animations together; an id without seconds
// is held for ever.
struct AnimElement {
  enum class Mode { InOrder, Random };

  struct AnimParam {
    std::string id;
    float duration = kInfinity;
    bool once = false;
    bool Able = true;  // false for good when a `once` animation has been played
  };

  Mode mode = Mode::InOrder;
  float time = 0;
  std::vector<AnimParam> animParams;

  bool IsEmpty() const { return time <= 0 || animParams.empty(); }
  // Which one follows that one; -1 when none is left. Chance doesn't ask whether one has been used up.
  int IndexAfter(int index) const;
};

bool FromText(std::string_view text, AnimElement& sequence);
std::string ToText(const AnimElement& sequence);

// Where an actor stands in a sequence.
class AnimPlayback {
 public:
  explicit AnimPlayback(int firstIndex = 0) : index(firstIndex) {}

  // Plays one frame. False when the sequence is over; it is then back at its start.
  bool Advance(AnimElement& sequence, IBehaviorAble& actor, float seconds);

 private:
  int index;
  float elapsed = 0;
  float hold = 0;  // what is left of the animation that plays
};
