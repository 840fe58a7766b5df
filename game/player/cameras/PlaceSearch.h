#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <optional>
#include <vector>

#include "game/player/cameras/Vantage.h"

// Where a camera had best stand.
namespace PlaceSearch {

struct Candidate {
  Vec3 place;
  float worth = 0;
};

// The candidate that is worth most, if any is worth more than `least`. Each question may only lower a worth, and is
// dearer than the one before: it is asked about those that could still be the best.
template <class Candidate>
std::optional<Candidate> Best(std::vector<Candidate> candidates, float least,
                              std::initializer_list<std::type_identity_t<std::function<void(Candidate&)>>> questions) {
  std::ranges::stable_sort(candidates, std::greater(), &Candidate::worth);
  std::optional<Candidate> best;
  for (Candidate& candidate : candidates) {
    if (candidate.worth <= least) break;
    for (const auto& ask : questions) {
      ask(candidate);
      if (candidate.worth <= least) break;
    }
    if (candidate.worth <= least) continue;
    least = candidate.worth;
    best = candidate;
  }
  return best;
}

enum class Move { Glide, Cut };
// From where to look down on one who lies on the ground, from his head (the first ball) to his feet (the last):
// side-on, `metres` away if there is room, and for a glide on the side of `from`. Where it is known which way his face
// is turned, rather from there. None in a tight spot.
std::optional<Vec3> Above(Framing::Subject body, float metres, Vec3 from, Move move, Vec3 gaze = {});

// From where to look at one who stands and aims, so many metres away: before his face, but past or over the cover that
// he stands behind.
Vec3 Before(const SceneObject& person, float metres);

}  // namespace PlaceSearch
