#pragma once

#include <string>
#include <string_view>
#include <vector>

// The numbers by which code steers an animator. Whole numbers, fractions and flags are all kept as floats; one that was
// never set is 0.
class AnimatorParameters {
 public:
  float Get(std::string_view name) const;
  void Set(std::string_view name, float value);

  // A trigger is 1 until the animator has next chosen its state.
  void Pull(std::string_view trigger);
  bool IsPulled(std::string_view trigger) const;
  void ReleaseTriggers();

  // Grows with every change, so that a reader can tell whether to look again.
  int Revision() const { return revision; }

 private:
  struct Parameter {
    std::string name;
    float value = 0;
    bool pulled = false;
  };

  const Parameter* Find(std::string_view name) const;
  Parameter& FindOrAdd(std::string_view name);

  std::vector<Parameter> parameters;
  int revision = 0;
};
