#pragma once

#include <string>
#include <string_view>
#include <vector>

class AnimatorParameters;

// When a state is wanted, as a controller's file says it: `state=0 !idle_frame`, `OnDie | StateID=5`.
// Blanks mean "and", bars "or"; a bare name is a flag that is set or a trigger that is pulled. An empty one never
// holds.
class StateCondition {
 public:
  bool Holds(const AnimatorParameters& parameters) const;
  // Whether it holds by a trigger, which also begins the state anew when it is playing already.
  bool IsTriggered(const AnimatorParameters& parameters) const;

  friend bool FromText(std::string_view text, StateCondition& condition);
  friend std::string ToText(const StateCondition& condition) { return condition.text; }

 private:
  struct Test {
    std::string parameter;
    float value = 0;
    bool wantsEqual = true;
  };
  using Alternative = std::vector<Test>;

  static bool Holds(const Alternative& tests, const AnimatorParameters& parameters);

  std::string text;
  std::vector<Alternative> alternatives;
};
