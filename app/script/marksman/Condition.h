#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "app/script/Words.h"

class SceneObject;
class Sightings;

// What a marksman waits for, in the words of tests/solutions/README.md: "Lorrimer within 1 of Piano and not Mate plays
// 616". He learns of it as late as a person would.
class Condition {
 public:
  static constexpr float kReactionSeconds = 0.4f;

  // Without words it always holds. Throws the reason when they make no sense.
  Condition(Arguments words, const Sightings& sightings);

  // At this moment. `aimedAt` is whom the word "it" means.
  bool Holds(SceneObject* aimedAt) const;
  // Looks, and says what he saw a reaction ago. Ask in every frame.
  bool HasHeld(SceneObject* aimedAt = nullptr);

 private:
  using Clause = std::function<bool(SceneObject* aimedAt)>;

  struct Look {
    double time;
    bool held;
  };

  static Clause ReadClause(Arguments words, const Sightings& sightings);

  std::vector<Clause> clauses;
  std::deque<Look> looks;
};
